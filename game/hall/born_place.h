#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {
class Animator;
}

class BasicObj;

// The hall from which every run starts: where its people stand, and the launch pad.
class BornPlace : public engine::Component {
public:
    static void Describe(engine::Fields<BornPlace>& fields);

    void LaunchRocketAndEnterDungeon(); // the player stands on the pad
    void OnCompleteLaunchAnim();
    void ResetLaunchRocketDoor();

    engine::Ref<engine::SceneObject> PlayerBornTrans;
    engine::Ref<engine::SceneObject> UnlockTalentNPCTrans;
    engine::Ref<engine::SceneObject> UnlockGearNPCTrans;
    engine::Ref<engine::SceneObject> TechNPCTrans;
    engine::Ref<engine::SceneObject> UnlockMechaNPCTrans;
    engine::Ref<engine::SceneObject> ArmsDealerNPCTrans;
    engine::Ref<engine::SceneObject> MissionCenterNPCTrans;
    engine::Ref<engine::SceneObject> PeripheralModuleNPCPlacement;
    std::vector<engine::Ref<BasicObj>> SortGroup; // sorted while the place is in use

private:
    void LetPlayerAct(bool isAllowed);

    engine::Ref<engine::Animator> m_rocketDoorAnim;
};
