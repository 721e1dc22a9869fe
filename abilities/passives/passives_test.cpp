/*
 * Plays passives in a small world and checks what the owner or the scene shows afterwards. Some
 * passives come from the tables by their id, others are put together by hand to reach a single
 * rule. The cases cover a counter that changes its own count, actions tied to a skill level,
 * scaled cooldowns, and bombs that outlive their salvo.
 */
#include "abilities/gear_skill.h"
#include "abilities/passives/long_term.h"
#include "abilities/passives/variants.h"
#include "abilities/testing/ability_range.h"
#include "actions/launch/single_launch.h"
#include "actions/looks/effect_actions.h"
#include "data/tables/ability_data.h"
#include "projectiles/basic_projectile.h"

namespace {

using PassiveKindTest = AbilityRangeTest;

// A strength of 100 makes 100 / 10 = 10 layers, worth 10 * 3 = 30, hence 130. If the raised
// strength were counted again, 13 layers would give 39 and the value would keep climbing.
TEST_F(PassiveKindTest, CounterThatFeedsWhatItCountsDoesNotCallItself) {
    Give(231201);
    auto& pattern = engine::SceneObject::CreateTemplate("Feedback").Add<LTWPropByCountLayers>();
    pattern.LTWPropWorkType = TypeOfLTWPropWork::LayersByAbilityLv;
    pattern.NumOfPerLayer = 10;
    pattern.RelativeBuffPreList = {&Template("AbilityGroup/Buffs/SkillStrength")};
    pattern.PerLayerValueList = {3};

    BasicPassiveAbility& counter = pattern.InstallOn(mecha);
    EXPECT_EQ(mecha.CurAAbStrength, 130);
    counter.Uninstall();
    EXPECT_EQ(mecha.CurAAbStrength, 100);
}

// Each round ends with a dot and 100 more strength, which lifts the level for the next round.
// Level 1 adds only its dot, level 2 adds "2." and level 3 adds "3.".
TEST_F(PassiveKindTest, ActionsOfASkillLevelRunAtThatLevelAlone) {
    BasicPassiveAbility& passive = *AddAction<BasicAbAction>().RelativePAb;
    std::string ran;
    for (auto [list, name] :
         {std::pair{&passive.m_Lv2AdditActionList, '2'}, {&passive.m_Lv3AdditActionList, '3'}}) {
        auto& action = AddAction<BasicAbAction>();
        action.OnActExeEvent.Connect([&ran, name] { ran += name; });
        list->push_back(&action);
    }

    for (int level = 1; level <= 3; level++) {
        passive.PAbReadyToWork();
        ran += '.';
        mecha.GlobalAAbStrengthDeltaV += 100;
        mecha.EffectOnAAbStrength();
    }
    EXPECT_EQ(ran, ".2.3.");
}

// One ability is there before 211103 and one comes after it, and both must be scaled by 0.7. A
// cooldown of 2 becomes 1.4, and returns to 2 once 211103 is taken away.
TEST_F(PassiveKindTest, ShortNoticeReachesAbilitiesThatCameBeforeAndAfterIt) {
    for (uint32_t id : {241106, 211103, 241107}) Give(id);
    const auto cooldownOn = [&](TypeOfTriggerAction trigger) {
        return mecha.Hooks[trigger].First()->CurCDTime;
    };
    EXPECT_FLOAT_EQ(cooldownOn(TypeOfTriggerAction::OnOwnerTakeDeadlyDmg), 42);
    EXPECT_FLOAT_EQ(cooldownOn(TypeOfTriggerAction::OnOwnerAtk), 1.4f);
    Order("take 211103");
    EXPECT_EQ(cooldownOn(TypeOfTriggerAction::OnOwnerAtk), 2);
}

TEST_F(PassiveKindTest, EveryAbilityThatIsTakenAfterShortNoticeIsReadySooner) {
    Give(211103);
    for (const auto& [id, row] : ZoDirovu::Data::AbilityData::Instance().Fixed()) {
        Order(fmt::format("give {}", id));
        for (const BasicPassiveAbility& passive : mecha.AllTPAbList)
            EXPECT_FLOAT_EQ(passive.CurCDTime, passive.OriCDTime * 0.7f) << id;
        // Each ability leaves before the next one comes, except 211103, whose scaling is what the
        // loop checks.
        if (id != 211103) Order(fmt::format("take {}", id));
    }
}

TEST_F(PassiveKindTest, BomberStrikesWhereItHasWarnedAlsoWhenTheFightEndsMeanwhile) {
    auto& bomber = Add<PAb_RandomBombInRoom>();
    auto& warn = Add<AbActShowWarnAreaEffect>(&bomber.Object());
    auto& launch = Add<AbActLaunchSinglePro>(&bomber.Object());
    warn.EffectObjPre = &Template("EffectGroup/AreaCircle");
    warn.SpawnPosType = AbActSpawnEffectObj::TypeOfSpawnPos::DefaultAtOwnerPos;
    launch.TheProPre = &Template("Projectiles/Base/PlayerBlast");
    bomber.TriggerArea = AreaOfTrigger::GlobalTrigger;
    bomber.MainAction = bomber.Act_ShowWarnArea = &warn;
    bomber.AddiActionList = {bomber.Act_LaunchPro = &launch};
    bomber.RandomRadius = 4;
    bomber.InitAsBehavAvaOriginPAb(mecha);
    bomber.AttachToOwner();

    // Each is moved to its place right after its action has run.
    std::vector<engine::Vec3> warned, struck;
    warn.OnActExeEvent.Connect([&] {
        world.OnNextFrame([&] { warned.push_back(warn.SpawnedEffect->Object().Position()); });
    });
    launch.OnActExeEvent.Connect([&] {
        world.OnNextFrame([&] { struck.push_back(launch.SpawnedPro()->Object().Position()); });
    });
    Order("fight");
    // A pause lasts 0.25 * 0.8 to 0.25 * 1.2, so 0.2 to 0.3 seconds. The second warning therefore
    // comes by 0.3 and the third not before 0.4, which leaves exactly two at 0.36.
    Run(0.36);
    Order("clear");
    // Long enough for the two announced strikes to land after the fight is over.
    Run(3);
    ASSERT_EQ(warned.size(), 2u);
    EXPECT_NE(warned[0], warned[1]);
    EXPECT_EQ(struck, warned);
}

} // namespace
