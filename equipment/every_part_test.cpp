/*
 * Puts every piece of equipment but the weapons on the mecha in turn, uses it hard, takes it off
 * and expects the mecha's condition to be what it was before. The condition is one string, so a
 * single comparison covers all its values and a failure shows which one differs. Two more tests
 * check that an armor in a skin keeps its own id, and that a saved skin belonging to something
 * else is not put on.
 */
#include "abilities/buffs/buff.h"
#include "data/tables/equipment_data.h"
#include "data/tables/skin_data.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/sprite_renderer.h"
#include "equipment/testing/mecha_test.h"

using ZoDirovu::Data::EquipmentData;
using ZoDirovu::Data::SkinData;

struct EveryPart : MechaTest {
    // All that a part may change on the mecha, but for the points.
    static std::string Condition() {
        Player& p = Mecha();
        int buffs = 0;
        for (const BuffList* list : p.ListsOfAllKinds()) buffs += list->Count();
        return fmt::format(
            "speed {} mass {} most {} {} void {} damage {} {} power {} {} recovery {} key {} "
            "permits {} {} {} buffs {} passives {} {} free {} time {}",
            p.CurMoveSpeed, p.TotalMass(), p.MaxShieldValue, p.MaxStructValue, p.CurDamageVoidRate,
            float(p.GlobalDamageRate), p.CurDmgRateToDotObj, p.CurElecMaxLim, p.CurElecRecover,
            Weapon().CurrentHeatRecoveringTime(), int(p.GetCurrentSpecialFuncType()),
            p.ProBouncePAbList.Count(), p.AbleWeaponAimLaser(), p.SpdUpAfterClear, buffs,
            p.AllTPAbList.Count(), p.AllLTWPAbList.Count(), IsFree(), engine::TimeScale());
    }
    // Setting the value alone isn't enough here: EffectOnAAbStrength is called after it to let the
    // new strength take effect.
    static void SetStrength(float strength) {
        Mecha().GlobalAAbStrengthDeltaV.SetInitial(strength);
        Mecha().EffectOnAAbStrength();
    }

    void UseEverything() {
        // Each round starts from the same place and in full health. The damage, the walk and the
        // heat then give the part something to react to before its skill is used.
        Mecha().AssignNewPosition({});
        Mecha().RecoverToBestState(true);
        Hurt(5, TypeOfDmgOrHeal::OnlyStruct);
        Walk({1, 0}, 0.1);
        Weapon().IncreaseHeat(60);
        Mecha().ClickSpecialKeyFunc();
        for (BodyEquipment* part : std::initializer_list<BodyEquipment*>{&Legs(), &Armor()}) {
            // The loop comes round three times for each part, sooner than a cooldown may end, so
            // the cooldown is finished by hand.
            if (auto* skill = part->SkillOfStick()) skill->FinishCoolDown();
            part->KeyFunc_PressSkillKey();
            // The key is held for 0.3 seconds before it is let go, so that skills which work on
            // holding and those which work on release both get their chance.
            game.Run(0.3);
            part->KeyFunc_SkillKeyUp();
            game.Run(0.8);
        }
    }
};

TEST_F(EveryPart, LeavesTheMechaAsItFoundIt) {
    const std::string before = Condition();
    for (const auto& [id, row] : EquipmentData::Instance().Fixed()) {
        if (EquipmentData::GetEquipmentType(id) == ZoDirovu::EquipmentType::Weapon) continue;
        SCOPED_TRACE(id);

        Wear(id);
        Mecha().ReactiveAllSpeicalInitAction(); // as each launch does
        for (const float strength : {0.0f, 100.0f, 200.0f}) {
            SetStrength(strength);
            UseEverything();
        }
        SetStrength(0);
        Mecha().UninstallEquipment({id});
        // The hits and the heat of the last round are the test's doing and not the part's, so they
        // are made good before the comparison.
        Mecha().RecoverToBestState(true);
        game.Run(5); // for what it has given for a time
        EXPECT_EQ(Condition(), before);
    }
}

TEST_F(EveryPart, WearsItsSkinUnderItsOwnId) {
    const auto* plain = Armor().MySpriteRender().Picture();
    // Create hands back the armor that is already worn. That is why, below, another one is put on
    // and the idle one destroyed: only then is 2000210 built anew and given its skin.
    EXPECT_EQ(&Equipment::Create(2000210), &Armor());

    SkinData::UnlockSkin(2000210, 2000211, true);
    Wear(2000610);
    Equipment::DestoryAllNotInstalled();
    Wear(2000210);
    EXPECT_NE(Armor().MySpriteRender().Picture(), plain);
    EXPECT_EQ(Armor().EquipmentID(), 2000210u);
}

TEST_F(EveryPart, WearsNoSkinOfAnotherThatADamagedSaveNames) {
    // The save pairs armor 2000210 with 1000211, while its own skin in the test above is 2000211.
    const SkinData::SaveData saved{.idToCurrentSkin = {{2000210, 1000211}}};
    SkinData::Instance().Restore(Kelvane::PersistentData(saved));
    Wear(2000610);
    Equipment::DestoryAllNotInstalled();
    Wear(2000210);
    EXPECT_EQ(Armor().EquipmentID(), 2000210u);
}
