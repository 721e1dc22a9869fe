#pragma once

#include "data/definitions/enums.h"
#include "engine/signal.h"
#include "foundation/objects/singletons.h"
#include "foundation/persistence/persistable.h"
#include "foundation/values/limited.h"

namespace ZoDirovu::Currency {

using ZoDirovu::CurrencyType;

// An amount of one currency. A cost is negative: adding it pays.
struct Price {
    ZoDirovu::CurrencyType CurrencyType{};
    int Value = 0;

    static void Describe(engine::Fields<Price>& fields);
    bool operator==(const Price&) const = default;
};

// What the player owns. SecrectData is found in the dungeon and lost at home; the others stay.
//     if (CurrencyManager::CheckHasEnoughCurrency(price, true))
//     CurrencyManager::AddCurrency(price);
class CurrencyManager final : public Kelvane::SingletonMonoClass<CurrencyManager>,
                              public Kelvane::IPersistable {
public:
    static constexpr int k_secDataMax = 99999;
    static constexpr int k_dizedevEmblemMax = 99999;
    static constexpr int k_diamondMax = 99999;

    struct SaveData {
        int dizedevEmbleNum = 0;
        int diamondNum = 0;

        static void Describe(engine::Fields<SaveData>& fields);
        bool operator==(const SaveData&) const = default;
    };

    engine::Signal<> OnCurrencyChanged;

    static Kelvane::LimitedInt GetCurrencyNum(CurrencyType type) { return Counter(type); }

    // With autoAbs a negative price is a cost; without, whoever gains something can afford it.
    static bool CheckHasEnoughCurrency(Price price, bool autoAbs);
    static bool CheckHasEnoughCurrency(CurrencyType type, int value, bool autoAbs) {
        return CheckHasEnoughCurrency({type, value}, autoAbs);
    }

    // Beyond their bounds amounts are cut off: nobody is refused here.
    static void AddCurrency(Price price);
    static void AddCurrency(CurrencyType type, int value) { AddCurrency({type, value}); }
    static void SetCurrency(Price price);
    static void SetCurrency(CurrencyType type, int value) { SetCurrency({type, value}); }

    int SecDataNum() const { return m_secDataNum; }
    int DizedevEmblemNum() const { return m_dizedevEmblemNum; }
    int DiamondNum() const { return m_diamondNum; }

    std::string Key() const override { return "CurrencyManager"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnFirstFrame() override;

private:
    static Kelvane::LimitedInt& Counter(CurrencyType type);

    Kelvane::LimitedInt m_secDataNum{0, 0, k_secDataMax};
    Kelvane::LimitedInt m_dizedevEmblemNum{0, 0, k_dizedevEmblemMax};
    Kelvane::LimitedInt m_diamondNum{0, 0, k_diamondMax};
};

} // namespace ZoDirovu::Currency

using ZoDirovu::Currency::CurrencyManager;
using ZoDirovu::Currency::Price;
