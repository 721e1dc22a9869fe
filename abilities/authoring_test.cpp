// What the classes allow, but no author can have meant: all templates of the game are searched.

#include "abilities/buffs/property_buff.h"
#include "abilities/passives/long_term.h"
#include "abilities/passives/variants.h"
#include "actions/buffs/add_buff.h"
#include "actions/combat/effect_damage.h"
#include "actions/combat/heat_actions.h"
#include "actions/control/control_actions.h"
#include "actions/control/value_actions.h"
#include "actions/launch/single_launch.h"
#include "actions/looks/effect_actions.h"
#include "actors/testing/actor_test.h"

#include <gmock/gmock.h>

namespace {

using enum TypeOfTriggerAction;

// Building one runs the whole search: the constructor walks the passives and control actions under
// a root and leaves a line in found for each check that fails. The root is only referred to, so it
// has to outlive the object.
class Traps {
public:
    explicit Traps(const engine::SceneObject& root) : m_root(root) {
        for (auto* passive : root.FindAllBelow<BasicPassiveAbility>()) Check(*passive);
        // Control actions get a search of their own because Check follows only usable targets and
        // says nothing of the others.
        for (auto* control : root.FindAllBelow<ControlAction>())
            Need(control->HasUsableTarget(), *control,
                 "its target is missing or shares an object with a control action");
    }

    std::vector<std::string> found;

private:
    void Need(bool holds, const engine::Component& where, std::string_view reason) {
        if (!holds)
            found.push_back(
                fmt::format("{}, {}: {}", m_root.Name(), where.Object().Name(), reason));
    }

    static std::vector<BasicAbAction*> ActionsOf(const BasicPassiveAbility& passive) {
        std::vector<BasicAbAction*> actions{passive.MainAction.Get()};
        for (const auto* list : {&passive.AddiActionList, &passive.m_Lv2AdditActionList,
                                 &passive.m_Lv3AdditActionList})
            for (const auto& action : *list) actions.push_back(action.Get());
        // With the gaps gone, the checks may dereference each entry. A warning or launch that a
        // bomber leaves unset is counted 0 times and so reported.
        std::erase(actions, nullptr);
        return actions;
    }

    void Check(BasicPassiveAbility& passive) {
        // These two kinds leave before the action checks, so a missing main action is no trap for
        // them.
        if (auto* keeper = passive.As<LTWPropertyPAb>()) return CheckValues(*keeper);
        if (passive.As<LTWReducePAbCDPAb>()) return;

        Need(bool(passive.MainAction), passive, "no main action");
        if (!passive.LvEffectList.empty()) {
            const PAbLvEffect& first = *passive.LvEffectList[0];
            // Level 1 has to repeat the passive's own actions: whoever adds one here must add it
            // there.
            Need(first.MainAction == passive.MainAction &&
                     first.AddiActionList == passive.AddiActionList,
                 passive, "level 1 names other actions, and comes after the first work");
        }
        const auto actions = ActionsOf(passive);
        if (auto* bomber = passive.As<PAb_RandomBombInRoom>())
            Need(std::ranges::count(actions, bomber->Act_ShowWarnArea.Get()) &&
                     std::ranges::count(actions, bomber->Act_LaunchPro.Get()),
                 passive, "nobody binds its warning or its launch");
        for (BasicAbAction* action : actions) Check(*action, passive, false);
    }

    // isSteered is true for the target of a control action and false for what the passive runs
    // itself. Trigger and work style are the passive's in both cases.
    void Check(BasicAbAction& action, const BasicPassiveAbility& passive, bool isSteered) {
        const TypeOfTriggerAction trigger = passive.TriggerActionType;
        // The condition also ends the recursion: a control action that targets itself is not
        // followed, only reported by the constructor.
        if (auto* control = action.As<ControlAction>(); control && control->HasUsableTarget())
            Check(*control->ActToBeExe, passive, true);

        if (auto* buff = action.As<AbActAddTimelessBuff>())
            Need(buff->IfRemoveBuffOnSuspend && buff->IsSingleton, action,
                 "its buff is never taken back");
        // It takes all three to fail: a steered action, a death as trigger and the need for a
        // living owner.
        Need(!isSteered || trigger != OnOwnerDeath || !action.IfNeedOwnerAlive, action,
             "it runs after a death, but needs its owner alive");
        Need(!action.As<AbActDissHeat>() || trigger != OnPlayerActiveDissHeat, action,
             "it would fire its own passive");
        Need(!action.As<AbActSpawnEffectToDmg>() || trigger != OnOwnerDmgAva, action,
             "it would fire its own passive");
        CheckOverride<bool>(action, passive, isSteered);
        CheckOverride<float>(action, passive, isSteered);
    }

    template <class T>
    void CheckOverride(BasicAbAction& action, const BasicPassiveAbility& passive, bool isSteered) {
        const auto* impose = action.As<AbActChangeGlobalValue<T>>();
        if (!impose) return;

        const TypeOfWorkStyle style = passive.WorkStyleType;
        // OnEquiped excuses only the Once style. A Once passive on OnOwnerAtk counts as repeating,
        // which is how the spoiled OnTheGrid is caught. BreakWork and steered actions repeat
        // whatever the trigger.
        const bool repeats =
            isSteered || style == TypeOfWorkStyle::BreakWork ||
            (style == TypeOfWorkStyle::Once && passive.TriggerActionType != OnEquiped);
        Need(impose->m_ResetOnFail && !repeats, action, "its global value lasts into the next run");
    }

    void CheckValues(LTWPropertyPAb& keeper) {
        auto* counter = keeper.As<LTWPropByCountLayers>();
        const auto hasOneForEach = [&](size_t values) {
            Need(values == keeper.RelativeBuffPreList.size(), keeper,
                 "not one value for each buff");
        };
        for (const auto& level : keeper.LvEffectList)
            hasOneForEach(level->LTWBuffValueThisLv.size());
        // Without levels one number is compared: 2 for IsCoreElecLTW, else the length of a
        // counter's per-layer list or of EffectValueList. Two buffs with two values pass, and a
        // third value fails, as in the spoiled DeepBreath.
        if (keeper.LvEffectList.empty())
            hasOneForEach(
                keeper.IsCoreElecLTW
                    ? 2
                    : (counter ? counter->PerLayerValueList : keeper.EffectValueList).size());
        if (!counter) return;

        Need(&keeper.Object() == &m_root, keeper, "it counts only as a copy, not bound in place");
        for (const auto& buff : keeper.RelativeBuffPreList)
            Need(buff->Find<PropertyBuff>() && LTWPropByCountLayers::CanGrowByLayers(*buff), keeper,
                 "its buff cannot grow by layers");
    }

    const engine::SceneObject& m_root;
};

struct AuthoringTest : ActorTest {};

TEST_F(AuthoringTest, NoTemplateOfTheGameFallsIntoATrap) {
    for (const engine::Template* each : engine::Catalogue::Get().WithLabels<engine::Template>({})) {
        // What is only there to start from is searched where it is finished.
        if (each->Key().find("Parts/") != std::string::npos) continue;
        // The findings name only scene objects, so the key tells which template they belong to.
        EXPECT_THAT(Traps(each->Root()).found, testing::IsEmpty()) << each->Key();
    }
}

TEST_F(AuthoringTest, EachTrapIsFoundInAnAbilityThatWasSpoiled) {
    using Passive = BasicPassiveAbility;
    // Static, so that the lambdas below can use it without a capture. With one they would not
    // convert to the plain function pointers of the table.
    static const auto main = [](Passive& passive) -> BasicAbAction& { return *passive.MainAction; };
    // Each spoiling must break one rule and no other. Draught therefore has to be an ability
    // without levels: a null main action would also differ from that of level 1 and add a second
    // line.
    const struct {
        const char* ability;
        void (*spoil)(Passive&);
        const char* reason;
    } cases[] = {
        {"Cool/Draught", [](Passive& p) { p.MainAction = nullptr; }, "no main action"},
        {"Cool/DeepBreath",
         [](Passive& p) { p.As<LTWPropertyPAb>()->EffectValueList.push_back(1); },
         "one value for each"},
        {"Cool/ShiftChange", [](Passive& p) { p.TriggerActionType = OnPlayerActiveDissHeat; },
         "its own passive"},
        {"Heat/HotHands",
         [](Passive& p) { main(p).As<AbActAddTimelessBuff>()->IsSingleton = false; },
         "never taken back"},
        {"Heat/StirFry", [](Passive& p) { p.LvEffectList[0]->MainAction = nullptr; },
         "level 1 names other"},
        {"Electric/OnTheGrid", [](Passive& p) { p.TriggerActionType = OnOwnerAtk; },
         "into the next run"},
        {"Fortress/KeepOffTheGrass", [](Passive& p) { p.TriggerActionType = OnOwnerDeath; },
         "needs its owner alive"},
        {"Fortress/KeepOffTheGrass",
         [](Passive& p) { main(p).As<ControlAction>()->ActToBeExe = p.MainAction; },
         "shares an object"},
        {"Fortress/Ballast",
         [](Passive& p) {
             // Replacing an entry in place keeps the number of buffs, so the check of one value
             // for each stays quiet.
             p.As<LTWPropertyPAb>()->RelativeBuffPreList[0] =
                 &engine::Catalogue::Get().LoadTemplate("AbilityGroup/Buffs/MaxShield");
         },
         "cannot grow"},
    };
    for (const auto& [ability, spoil, reason] : cases) {
        // A new copy for each case keeps the spoilings apart; KeepOffTheGrass is spoiled in two
        // ways.
        engine::SceneObject& copy = engine::Instantiate(
            Template(std::string("AbilityGroup/") + ability), &engine::SceneObject::Templates());
        spoil(*copy.Find<Passive>());
        // One matcher means exactly one finding, so a side effect of the spoiling fails the test
        // too.
        EXPECT_THAT(Traps(copy).found, testing::ElementsAre(testing::HasSubstr(reason))) << ability;
    }
}

} // namespace
