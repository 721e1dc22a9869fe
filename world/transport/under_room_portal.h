#pragma once

#include "engine/routine.h"
#include "world/interactive/interactive_obj.h"
#include "world/transport/off_screen_tip.h"

// One of the two portals that join a room with its under-room. The rooms link, open and close them.
class UnderRoomPortal : public InteractiveObj {
public:
    enum class OwnerOfPortal { NormalRoom, UnderRoom };

    static void Describe(engine::Fields<UnderRoomPortal>& fields);

    OwnerOfPortal PortalOwnerType = OwnerOfPortal::NormalRoom;
    bool IfSetInUse = false;                      // it leads down to an under-room
    engine::Ref<engine::SceneObject> ArriveTrans; // for who comes through the other one

    bool IsOpened() const { return m_isOpened; }
    DungeonRoom* LinkedRoom() const { return m_linkedRoom.Get(); }
    UnderRoomPortal* LinkedPortal() const { return m_linkedPortal.Get(); }
    bool CheckInteractCondition() const override; // open and linked, whatever is banned

    void AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) override;
    virtual void BuildLinkWithRelativeRoom(DungeonRoom& linkedRoom);
    void SetPortalInactive();
    void OpenThePortal();
    void ClosePortal();
    void ChangeToCompletePortal() { Tint(0.5f); }
    void ChangeToIncompletePortal() { Tint(1); }
    virtual void ClosePosTip() {}

    // For its clips
    void EnterIdleState();
    void EnterClosedState();

    void UpdateSpriteRenderSort(int orderinlayer) override;
    void OnDespawned() override;

protected:
    void ActualInteractFunc() override;

private:
    void SetSubPartBool(std::string_view parameter, bool value);
    void Tint(float light);
    engine::Routine DelayTransportPlayer();
    void SpawnTPEffect() const;

    bool UseGenEffect = true; // the common one, in place of its own
    engine::Ref<engine::SceneObject> TransportEffectPre;
    engine::Ref<engine::SpriteRenderer> m_PortalSubPartSprite;
    engine::Ref<engine::Animator> m_PortalSubPartAnim;

    bool m_isOpened = false;
    engine::SpawnRef<DungeonRoom> m_linkedRoom;
    engine::SpawnRef<UnderRoomPortal> m_linkedPortal;
};

// In the upper room. It may want to see money, and takes none.
class URPortal_Up : public UnderRoomPortal {
public:
    enum class ConditionForUsing { Free, Currency };

    static void Describe(engine::Fields<URPortal_Up>& fields);

    ConditionForUsing UsingCondition = ConditionForUsing::Free;
    ZoDirovu::CurrencyType CostCurrencyType{};
    int CostCurrencyNum = 0;

    bool CheckInteractCondition() const override;
    void BuildLinkWithRelativeRoom(DungeonRoom& linkedRoom) override;
    void ClosePosTip() override { MyPosTip.Close(Object()); }

    void OnFrame() override;

private:
    OffScreenTip MyPosTip;
};

// In the under-room.
class URPortal_Down : public UnderRoomPortal {};

// Stands beside the animator of a portal.
class URPortalAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<URPortalAnimEvent>& fields);

    void EnterIdleState();
    void EnterCloseState();

private:
    bool HasPortal() const;

    engine::Ref<UnderRoomPortal> MyPortal;
};
