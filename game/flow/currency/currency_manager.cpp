/*
 * Keeps three bounded amounts of currency and raises OnCurrencyChanged when one of them changes.
 * The static calls go through Counter to the one manager, so they need it to exist. Two of the
 * amounts go into the archive; SecrectData is left out and is set to 0 on entering the born place.
 */
#include "game/flow/currency/currency_manager.h"

#include "engine/fields.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/main_level_scene.h"

#include <cstdlib>

namespace ZoDirovu::Currency {

void Price::Describe(engine::Fields<Price>& fields) {
    fields.Add<&Price::CurrencyType, &Price::Value>();
}

void CurrencyManager::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::dizedevEmbleNum, &SaveData::diamondNum>();
}

void CurrencyManager::OnFirstFrame() {
    Scene::MainLevelScene::OnEnterBornPlace.Connect(
        this, [] { SetCurrency(CurrencyType::SecrectData, 0); });
    SaveManager::Instance().PersistentSave().RegisterService(*this);
}

Kelvane::LimitedInt& CurrencyManager::Counter(CurrencyType type) {
    switch (type) {
    case CurrencyType::SecrectData:
        return Instance()->m_secDataNum;
    case CurrencyType::DizedevEmblem:
        return Instance()->m_dizedevEmblemNum;
    case CurrencyType::DIAMOND:
        return Instance()->m_diamondNum;
    }
    // Reached by a value outside the enumeration, such as a number cast to CurrencyType.
    throw std::invalid_argument("there is no currency " + std::to_string(int(type)));
}

bool CurrencyManager::CheckHasEnoughCurrency(Price price, bool autoAbs) {
    if (price.Value == 0) return true;
    // Widened before abs, because the absolute value of INT_MIN does not fit into an int. Without
    // autoAbs a negative price is below any amount of 0 or more and passes.
    const int64_t wanted = autoAbs ? std::abs(int64_t(price.Value)) : price.Value;
    return Counter(price.CurrencyType).Value() >= wanted;
}

void CurrencyManager::AddCurrency(Price price) {
    if (Counter(price.CurrencyType).Add(price.Value)) Instance()->OnCurrencyChanged.Raise();
}

void CurrencyManager::SetCurrency(Price price) {
    if (Counter(price.CurrencyType).Set(price.Value)) Instance()->OnCurrencyChanged.Raise();
}

Kelvane::PersistentData CurrencyManager::Persist() const {
    return Kelvane::PersistentData(SaveData{DizedevEmblemNum(), DiamondNum()});
}

void CurrencyManager::Restore(const Kelvane::PersistentData& data) {
    const auto saved = data.Unbox<SaveData>();
    // Set cuts saved values to the bounds as well. SecrectData keeps its present amount.
    m_dizedevEmblemNum.Set(saved.dizedevEmbleNum);
    m_diamondNum.Set(saved.diamondNum);
    // Raised even if the amounts are the same as before, unlike in AddCurrency and SetCurrency.
    OnCurrencyChanged.Raise();
}

} // namespace ZoDirovu::Currency
