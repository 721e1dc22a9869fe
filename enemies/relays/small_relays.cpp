/*
 * Gives animation clips methods to call for sounds, buff and heal abilities, hiding an object and
 * resizing a shadow. Describe registers the references that a component works on and the methods
 * offered as events. The components share no state; the paired methods, such as a start and an
 * end, rely on the clip to call them in order.
 */
#include "enemies/relays/small_relays.h"

#include "actions/combat/health_actions.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"

void AdditSEAnimEvent::Describe(engine::Fields<AdditSEAnimEvent>& fields) {
    fields.Add<&AdditSEAnimEvent::SEPreGroup>();
    fields.Event<&AdditSEAnimEvent::PlaySE, &AdditSEAnimEvent::PlayOverrideSE>();
}

void AdditSEAnimEvent::PlaySE(int index) {
    // A negative index turns into a huge size_t, so one comparison turns away both ends: with
    // three sounds, 3 and -1 play nothing.
    if (size_t(index) < SEPreGroup.size())
        PlaySound(SEPreGroup[size_t(index)], Object().Position());
}

void EnemyAddBuffAnimEvent::Describe(engine::Fields<EnemyAddBuffAnimEvent>& fields) {
    fields.Add<&EnemyAddBuffAnimEvent::AddBuffAbility>();
    fields.Event<&EnemyAddBuffAnimEvent::OnAddBuff, &EnemyAddBuffAnimEvent::OnFinishAdd>();
}

void EnemyAddBuffAnimEvent::OnAddBuff() {
    if (!AddBuffAbility) return;

    for (const auto& action : AddBuffAbility->Actions()) action->ReadyToExeAction();
}

void EnemyAddBuffAnimEvent::OnFinishAdd() {
    if (!AddBuffAbility) return;

    // The ability ends first; its owner may be gone by then, and only a living one has the
    // animation bool cleared.
    AddBuffAbility->EndAbility();
    if (Enemy* owner = AddBuffAbility->MyEnemyOwner.Get())
        owner->SetTargetAnimBool(AddBuffAbility->TargetBodyAnimStateName, false);
}

void EnemyHealAnimEvent::Describe(engine::Fields<EnemyHealAnimEvent>& fields) {
    fields.Add<&EnemyHealAnimEvent::SelfHeal>();
    fields.Event<&EnemyHealAnimEvent::ExecuteHealAct, &EnemyHealAnimEvent::EndHealAct>();
}

void EnemyHealAnimEvent::ExecuteHealAct() {
    if (SelfHeal) SelfHeal->HealFun();
}

void EnemyHealAnimEvent::EndHealAct() {
    if (SelfHeal) SelfHeal->OnEndFun();
}

void EnemyHPBarAnimEvent::Describe(engine::Fields<EnemyHPBarAnimEvent>& fields) {
    fields.Event<&EnemyHPBarAnimEvent::CloseEffect>();
}

void EnemyHPBarAnimEvent::CloseEffect() { Object().SetActive(false); }

void ShadowSizeAdjust::Describe(engine::Fields<ShadowSizeAdjust>& fields) {
    fields.Add<&ShadowSizeAdjust::TargetShadow, &ShadowSizeAdjust::SizeList>();
    fields.Event<&ShadowSizeAdjust::ChangeShadowSize, &ShadowSizeAdjust::ResetShadowSize>();
}

void ShadowSizeAdjust::OnCreate() { DefaultScale = TargetShadow->LocalScale(); }
void ShadowSizeAdjust::ResetShadowSize() { TargetShadow->SetLocalScale(DefaultScale); }

void ShadowSizeAdjust::ChangeShadowSize(int index) {
    // Sizes are whole scales, not factors on the current one, so calls do not add up;
    // ResetShadowSize returns to the scale read at creation.
    if (size_t(index) < SizeList.size()) TargetShadow->SetLocalScale(SizeList[size_t(index)]);
}
