#pragma once

#include "data/tables/framework.h"
#include "engine/content/asset.h"
#include "engine/signal.h"
#include "foundation/collections/serializable_dictionary.h"
#include "foundation/persistence/persistable.h"

#include <optional>

namespace engine {
class AnimationController;
}

namespace ZoDirovu::Data {

class SkinDatabase;

// Other looks for equipment. A skin is a piece of equipment itself: its id differs from that of the
// piece in the last digit, and it has a row, a template and an icon of its own.
class SkinData final : public Data<SkinData>, public Kelvane::IPersistable {
public:
    enum class UNLOCK_CONDITION { Null, HE, DAMINAD, ACHIEVEMENT, PASSPORT_LEVEL = 5 };

    struct Skin {
        UNLOCK_CONDITION UnlockCondition = UNLOCK_CONDITION::Null;
        std::string CondParam; // how much of it
        engine::Ref<engine::AnimationController> RuntimeAnimController;

        static void Describe(engine::Fields<Skin>& fields);
    };
    template <class T> using ById = Kelvane::SerializableDictionary<uint32_t, T>;
    using Skins = ById<ById<Skin>>; // by the id of their equipment, then by their own

    struct SaveData {
        ById<uint32_t> idToCurrentSkin;
        ById<std::vector<uint32_t>> idToUnlockedSkin;
        ById<std::vector<uint32_t>> idToLockedSkin;

        static void Describe(engine::Fields<SaveData>& fields);
    };

    static inline engine::Signal<uint32_t> OnChangedSkin; // the equipment that has another one

    static uint32_t GearOf(uint32_t skinID) { return skinID / 10 * 10; }
    static std::optional<uint32_t> CheckAndGetLastSkinID(uint32_t gearID);
    static engine::AnimationController* GetSkin(uint32_t gearID, uint32_t id); // or nothing
    static std::vector<engine::AnimationController*> GetAllSkin(uint32_t gearID);

    static void UnlockSkin(uint32_t gearID, uint32_t id, bool installSkin);
    static engine::AnimationController* UnlockAndGetSkin(uint32_t gearID, uint32_t id);
    static std::string GetUnlockCondition(uint32_t gearID, uint32_t skinID);
    static int PriceInEmblems(uint32_t skinID); // 0 for what is unlocked, and for the plain look
    static void PutOn(uint32_t skinID);         // equipment is its own plain look

    std::string Key() const override { return "SkinData"; }
    Kelvane::PersistentData Persist() const override { return Kelvane::PersistentData(m_saved); }
    void Restore(const Kelvane::PersistentData& data) override;

    void OnFirstFrame() override;

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    void Attach(engine::AnimationController& controller);

    Skins m_idToSkinData;
    SaveData m_saved;
};

class SkinDatabase : public engine::Asset {
public:
    SkinData::Skins Datas;

    static void Describe(engine::Fields<SkinDatabase>& fields);
};

} // namespace ZoDirovu::Data
