#pragma once

#include "engine/routine.h"
#include "world/interactive/box_lock.h"
#include "world/interactive/interactive_obj.h"
#include "world/interactive/loot_data.h"

class Buff;

// Hands out a room's reward, once. The loot manager makes and recycles it; its clips tell when it
// has appeared, when it is open and when it is gone. While it opens, the player can't act or be
// hurt.
class RoomLootBox : public InteractiveObj, public BoxLock {
public:
    struct RoomLootBoxSaveData {
        ZoDirovu::LootType LootClass{};
        std::vector<float> Pos;
        int RelativeRoomId = 0;
        std::vector<float> RelativeRoomPos;
        std::vector<int> ExtraData;

        static void Describe(engine::Fields<RoomLootBoxSaveData>& fields);
    };

    RoomLootBox() : BoxLock(this) {}
    static void Describe(engine::Fields<RoomLootBox>& fields);

    bool CanInteractAfterAppear = true; // else it keeps the ban that it placed on itself

    const ::LootData& LootData() const { return m_lootData; }
    ::LootData& LootData() { return m_lootData; }
    virtual ZoDirovu::LootType LootBoxClass() const { return ZoDirovu::LootType::Equipment; }

    virtual void InitLootBox(DungeonRoom& room, ::LootData data);
    void DespawnBoxByEffect(); // it is stolen

    // For its clips
    virtual void OnAppearEnd();
    virtual void OnBoxOpened();
    void OnRecycled();

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    virtual std::vector<int> PackExtraData() const { return {0}; }
    virtual void EffectExtrData(const std::vector<int>& /*extrInfor*/,
                                const RoomLootBoxSaveData& /*boxData*/) {}

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

protected:
    void ActualInteractFunc() override;
    virtual void EffectWhenOpenBox();
    virtual void CallBackTheBox(); // frees the player, and begins to disappear

    void SetTriggerInReach(bool isInReach);
    void Pay(CurrencyLootData loot) const;
    static void Offer(EquipmentLootData loot);

    std::string OpenBoxAnimName = "OpenBox";
    std::string DisappearAnimName = "Disappear";
    ::LootData m_lootData;

private:
    void HoldThePlayer();
    void LetThePlayerGo();

    bool IfPlayerInvincibleDuringOpen = true;
    engine::Ref<engine::SceneObject> RecycleTransportEffect;

    bool m_holdsThePlayer = false;
    engine::SpawnRef<Buff> InviBuff, IgnoreFMBuff;
};

// Frees the player at once, and pays while it disappears.
class CurrencyLootBox : public RoomLootBox {
public:
    engine::Signal<> OnActInterFunEvent; // once, when it has paid

    ZoDirovu::LootType LootBoxClass() const override { return ZoDirovu::LootType::Currency; }
    void OnAppearEnd() override;
    void OnBoxOpened() override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

protected:
    void ActualInteractFunc() override;
    void EffectWhenOpenBox() override;

private:
    engine::Routine AppearInAnyCase();

    engine::RoutineHandle m_appearing;
};

// Offers its piece in a window when the lid is open.
class EquipmentLootBox : public RoomLootBox {
public:
    bool CheckInteractCondition() const override;
    void OnAppearEnd() override;
    void OnBoxOpened() override;

    void OnSpawned(engine::Pool& pool) override;
};

// Holds either, and hands it out at the touch.
class RandomLootBox : public RoomLootBox {
public:
    static void Describe(engine::Fields<RandomLootBox>& fields);

    void InitLootBox(DungeonRoom& room, ::LootData data) override;
    void InitBox(ZoDirovu::CurrencyType type, int num) { m_lootData = CurrencyLootData{num, type}; }
    void InitBox(uint32_t id) { m_lootData = EquipmentLootData{id}; }

    void OnDespawned() override;

protected:
    void ActualInteractFunc() override;
    void CallBackTheBox() override;

private:
    engine::Routine ShowCurrencyEffect();

    engine::Ref<engine::Animator> m_CurrencyEffect;
};

// Knows some passive abilities, and keeps them to itself.
class PAbLootBox : public RoomLootBox {
public:
    std::vector<int> PAbIDList;

    void OnBeInteracted() override;
    void OnBoxOpened() override;

    std::vector<int> PackExtraData() const override { return PAbIDList; }
    void EffectExtrData(const std::vector<int>& extrInfor, const RoomLootBoxSaveData&) override {
        PAbIDList = extrInfor;
    }

    void OnDespawned() override;
};

// Stands beside the animator of a box.
class LootBoxAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<LootBoxAnimEvent>& fields);

    void OnAppearEnd() { RelativeBox->OnAppearEnd(); }
    void OnExactlyOpened() { RelativeBox->OnBoxOpened(); }
    void RecycleBox() { RelativeBox->OnRecycled(); }
    void PlaySEOpen();
    void PlaySEBoxRecycle();

private:
    engine::Ref<RoomLootBox> RelativeBox;
};
