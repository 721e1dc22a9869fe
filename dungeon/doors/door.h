#pragma once

#include "actors/basic_obj.h"
#include "dungeon/dungeon_types.h"
#include "world/transport/off_screen_tip.h"

namespace engine {
class Animator;
}

class SoundEffectObj;

// Shuts a doorway for as long as its room is fought for. The animator stands on the object of its
// sprite, and knows the triggers "Open" and "Close" and the state "Opened".
class Door : public BasicObj {
public:
    enum class TypeOfDoor { NormalDoor, BossDoor };
    using DirOfDoor = ::DirOfDoor;

    static void Describe(engine::Fields<Door>& fields);

    TypeOfDoor DoorType = TypeOfDoor::NormalDoor;
    DirOfDoor DoorDirectionType = DirOfDoor::Up;

    bool IsOpened() const { return m_isOpened; }
    void OpenDoor();
    void CloseDoor();
    void ForceSetOpen(); // at once and without a sound

    // A cleared room points to the doors that are out of sight.
    void CheckIfShowPosTip();
    void CloseDoorPosTip() { m_PosTip.Close(Object()); }

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

private:
    engine::Animator& DoorAnim() const;
    void SetOpened(bool isOpened);

    engine::Ref<engine::SceneObject> MyColl;
    float m_LiftDis = 20; // so far out of the plane it stands while the door is open
    engine::Ref<SoundEffectObj> OpenSingleSFXPre, CloseSingleSFXPre;

    bool m_isOpened = false;
    OffScreenTip m_PosTip;
};
