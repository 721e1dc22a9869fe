/*
 * Loads the database of skins, ties its rows to animation controllers, and keeps which skins the
 * player has unlocked and wears. InitializeAsyncImpl fills m_idToSkinData, which the getters then
 * read by equipment and skin id. The player's side lives in m_saved: UnlockSkin and PutOn write
 * it, and Restore replaces it. Changes of look go out through OnChangedSkin, which carries the id
 * of the equipment and not of the skin.
 */
#include "data/tables/skin_data.h"

#include "data/definitions/asset_keys.h"
#include "engine/animation/animation_controller.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "foundation/flow/asset_util.h"
#include "foundation/persistence/archive.h"

namespace ZoDirovu::Data {

// The database gives the condition and its parameter; the controller is set by Attach once the
// rows are there.
void SkinData::Skin::Describe(engine::Fields<Skin>& fields) {
    fields.Add<&Skin::UnlockCondition, &Skin::CondParam, &Skin::RuntimeAnimController>();
}

void SkinData::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields
        .Add<&SaveData::idToCurrentSkin, &SaveData::idToUnlockedSkin, &SaveData::idToLockedSkin>();
}

void SkinDatabase::Describe(engine::Fields<SkinDatabase>& fields) {
    fields.Base<engine::Asset>();
    fields.Add<&SkinDatabase::Datas>();
}

engine::Task<> SkinData::InitializeAsyncImpl() {
    Report(0);
    auto& catalogue = engine::Catalogue::Get();
    const engine::Ref database = &catalogue.Load<SkinDatabase>(ResourceKey::SkinGroup::Database);
    // The rows have to be in place before the loop below, because Attach looks up each
    // controller's skin in them.
    m_idToSkinData = (co_await Kelvane::AAExtensions::GetAssetAsync(database))->Datas;
    for (auto* controller : catalogue.WithLabels<engine::AnimationController>(
             ResourceKey::SkinGroup::AnimControllerGroup))
        Attach(*controller);
    Report(1);
}

// It is named after its skin. Equipment without skins in the database has none, whatever is drawn.
void SkinData::Attach(engine::AnimationController& controller) {
    // The name has to begin with the id in digits, or std::stoul throws. "2000211" gives skin
    // 2000211, which is looked up below equipment 2000210.
    const std::string name = controller.Name();
    const auto skin = uint32_t(std::stoul(name));
    if (auto* skins = m_idToSkinData.TryGetValue(GearOf(skin)))
        skins->At(skin).RuntimeAnimController = &controller;
}

// What was made before wears the plain look, and so does what would wear another piece's skin.
void SkinData::Restore(const Kelvane::PersistentData& data) {
    const auto saved = data.Unbox<SaveData>();
    m_saved = saved;
    // The loop walks the copy, since entries are removed from m_saved on the way. Skin 1000211
    // saved for 2000210 belongs to 1000210 and is dropped. The signal follows the removal, so a
    // listener that asks for the skin gets the corrected answer.
    for (const auto& [gear, skin] : saved.idToCurrentSkin) {
        if (GearOf(skin) != gear) m_saved.idToCurrentSkin.Remove(gear);
        OnChangedSkin.Raise(gear);
    }
}

void SkinData::OnFirstFrame() { SaveManager::Instance().PersistentSave().RegisterService(*this); }

std::optional<uint32_t> SkinData::CheckAndGetLastSkinID(uint32_t gearID) {
    const uint32_t* skin = Instance().m_saved.idToCurrentSkin.TryGetValue(gearID);
    return skin ? std::optional(*skin) : std::nullopt;
}

engine::AnimationController* SkinData::GetSkin(uint32_t gearID, uint32_t id) {
    const auto* skins = Instance().m_idToSkinData.TryGetValue(gearID);
    const Skin* skin = skins ? skins->TryGetValue(id) : nullptr;
    return skin ? skin->RuntimeAnimController.Get() : nullptr;
}

std::vector<engine::AnimationController*> SkinData::GetAllSkin(uint32_t gearID) {
    std::vector<engine::AnimationController*> controllers;
    if (const auto* skins = Instance().m_idToSkinData.TryGetValue(gearID))
        for (const auto& [id, skin] : *skins)
            controllers.push_back(skin.RuntimeAnimController.Get());
    return controllers;
}

// PutOn works out the equipment from the skin's id, so gearID has to be GearOf(id) for both
// records to agree.
void SkinData::UnlockSkin(uint32_t gearID, uint32_t id, bool installSkin) {
    Instance().m_saved.idToUnlockedSkin[gearID].push_back(id);
    if (installSkin) PutOn(id);
}

void SkinData::PutOn(uint32_t skinID) {
    const uint32_t gear = GearOf(skinID);
    // The choice is stored before the signal, so that listeners already read the new one.
    Instance().m_saved.idToCurrentSkin[gear] = skinID;
    OnChangedSkin.Raise(gear);
}

int SkinData::PriceInEmblems(uint32_t skinID) {
    const uint32_t gear = GearOf(skinID);
    const auto* unlocked = Instance().m_saved.idToUnlockedSkin.TryGetValue(gear);
    // The plain look is tested first because it needs no row in the database. For 2000211 with the
    // parameter "60" the price is 60 until it is unlocked, then 0.
    if (skinID == gear || (unlocked && std::ranges::count(*unlocked, skinID))) return 0;
    return std::stoi(Instance().m_idToSkinData.At(gear).At(skinID).CondParam);
}

engine::AnimationController* SkinData::UnlockAndGetSkin(uint32_t gearID, uint32_t id) {
    // Unlocking and wearing don't depend on the controller: a skin without one is still put on,
    // and null comes back.
    UnlockSkin(gearID, id, true);
    return GetSkin(gearID, id);
}

std::string SkinData::GetUnlockCondition(uint32_t gearID, uint32_t skinID) {
    const Skin& skin = Instance().m_idToSkinData.At(gearID).At(skinID);
    const auto with = [&](std::string_view text) {
        return engine::FillText(text, {skin.CondParam});
    };
    switch (skin.UnlockCondition) {
    case UNLOCK_CONDITION::HE:
        return with("是否消耗 {0} 红币解锁？");
    case UNLOCK_CONDITION::DAMINAD:
        return with("是否消耗 {0} 钻石解锁？");
    case UNLOCK_CONDITION::ACHIEVEMENT:
        return with("完成成就 {0} 后解锁。");
    case UNLOCK_CONDITION::PASSPORT_LEVEL:
        return with("通行证到达等级 {0} 后解锁。");
    case UNLOCK_CONDITION::Null:
        return "";
    }
    // Reached by a number that has no enumerator, such as 4, which lies in the gap before
    // PASSPORT_LEVEL.
    return "";
}

} // namespace ZoDirovu::Data
