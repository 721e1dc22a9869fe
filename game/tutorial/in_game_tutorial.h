#pragma once

#include "engine/routine.h"
#include "foundation/objects/singletons.h"
#include "foundation/persistence/persistable.h"

#include <set>

class InGameTutCombatUIMask;
namespace engine {
class Button;
}
namespace ZoDirovu::Scene {
enum class LeaveDungeonReason;
}

// Leads a new player through the first run. It watches for five first times, and at each of them
// stops the game behind a page until its button is pressed. It is over for good when all were
// shown, or when the player leaves the dungeon.
class InGameTutorial final : public Kelvane::SingletonMonoClass<InGameTutorial>,
                             public Kelvane::IPersistable {
public:
    enum class TARGET_GEAR { ARMOR, ENGINE, CORE, WEAPON };

    static void Describe(engine::Fields<InGameTutorial>& fields);

    // For ways into the game that are no first run, before the first frame: it neither shows nor
    // saves anything then.
    static void LeaveOut() {
        if (auto* tutorial = Find()) tutorial->SetEnabled(false);
    }

    bool HasCompletedTutorial() const { return m_hasCompletedTutorial; }
    bool IsPageOpen() const;
    const std::set<TARGET_GEAR>& TargetGearSet() const { return m_targetGearSet; } // first found

    std::string Key() const override { return "InGameTutorial"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    using Check = bool (InGameTutorial::*)(); // true once it has shown its page

    bool CheckEnterCombat();
    bool CheckClearRoom();
    bool CheckGetNewGear();
    bool CheckOpenNatureAbilityPanel();
    bool CheckGetAcquiredAbility();
    void ResetAllCheck(ZoDirovu::Scene::LeaveDungeonReason reason);

    void Show(void (InGameTutCombatUIMask::*page)());
    void SpawnPages();
    void PlaceButton();
    engine::Routine CommonActiveContinueBtn();
    void CommonResetTimeScale();

    // Templates
    engine::Ref<engine::SceneObject> BackgroundMask; // dims the world, but not the controls
    engine::Ref<engine::SceneObject> CombatUITipGroup;
    engine::Ref<engine::SceneObject> m_continueBtnPrefab;

    engine::Ref<engine::SceneObject> m_spawnedMask;
    engine::Ref<engine::Button> m_spawnedContinueBtn;
    engine::Ref<InGameTutCombatUIMask> m_SpawnedCombatUITipGroup;
    bool m_hasCompletedTutorial = false;
    std::vector<Check> m_actionCheck;
    std::set<TARGET_GEAR> m_targetGearSet;
};
