/*
 * Switches the bomber between ground and air, and runs its drones' countdown and the sounds its
 * clips ask for. One call, ChangeCurSpecStateByIndex, moves the collider, changes the drawing
 * order and starts or ends the bombing, so these stay in agreement. UpdateData hands over the
 * room's floors and marks, which the moves need before they are used. Death goes through the same
 * switch, then shows the damaged floor.
 */
#include "enemies/bosses/bomber/bomber.h"

#include "actions/movement/charge.h"
#include "actions/movement/move_actions.h"
#include "enemies/abilities/attacks.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "game/audio/audio_database.h"
#include "game/audio/audio_manager.h"

using engine::SceneObject;

static constexpr int k_orderInTheAir = 480;

void Boss_Bomber::Describe(engine::Fields<Boss_Bomber>& fields) {
    using B = Boss_Bomber;
    fields.Base<BasicBoss>();
    fields.Add<&B::InTheAirColliderPos, &B::OnGroundColliderPos, &B::FlyCollider, &B::LandCollider,
               &B::AbLaunchDmgPro, &B::ToCenterAct, &B::MoveGroup, &B::m_FloatState>();
    // The list comes from PartAnimators and goes by another name in the data than in the code.
    fields.AddAs<&B::m_partAnimators>("ExAnimGroup");
}

void Boss_Bomber::UpdateData(SceneObject& bossSpawnPos, SceneObject& normalFloor,
                             SceneObject& deadFloor, SceneObject& leftTop,
                             SceneObject& rightBottom) {
    NormalCenter = &normalFloor;
    DamageCenter = &deadFloor;
    ShowFloor(false);
    ToCenterAct->TargetTran = &bossSpawnPos;
    // The two corners bound the area for every charge in the group.
    for (const auto& charge : MoveGroup) charge->UpdatePosInfor(&leftTop, &rightBottom);
}

// Takes the number of a FLOAT_STATE, 1 for the ground and 2 for the air; any other changes
// nothing. Naming the present state again repeats all the steps, the bombing included.
void Boss_Bomber::ChangeCurSpecStateByIndex(int index) {
    const bool flies = index == int(FLOAT_STATE::IN_THE_AIR);
    if (!flies && index != int(FLOAT_STATE::ON_GROUND)) return;

    m_FloatState = FLOAT_STATE(index);
    LogicCollider->SetPosition((flies ? InTheAirColliderPos : OnGroundColliderPos)->Position());
    FlyCollider->SetEnabled(flies);
    LandCollider->SetEnabled(!flies);
    // In the air the sort is off and a fixed order is used; on the ground the sort takes over
    // again.
    ToggleRenderSort(!flies);
    if (flies) {
        UpdateSpriteRenderSort(k_orderInTheAir);
        AbLaunchDmgPro->ReadyToExeAction();
    } else
        AbLaunchDmgPro->FailureAction();
}

void Boss_Bomber::Death() {
    // BasicBoss::Death returns silently if the boss can't die, and the steps after it would still
    // ground the bomber and wreck the floor.
    if (!CanDie()) return;

    BasicBoss::Death();
    // A death in the air must also end the bombing, which the change to the ground does.
    ChangeCurSpecStateByIndex(int(FLOAT_STATE::ON_GROUND));
    ShowFloor(true);
}

void Boss_Bomber::ShowFloor(bool isDamaged) const {
    // Either floor may be unset, as when the bomber dies without UpdateData having been called.
    if (NormalCenter) NormalCenter->SetActive(!isDamaged);
    if (DamageCenter) DamageCenter->SetActive(isDamaged);
}

// ---- BomberUAV01

void BomberUAV01::Describe(engine::Fields<BomberUAV01>& fields) {
    fields.Base<Enemy>();
    fields.Add<&BomberUAV01::TimeDely, &BomberUAV01::SuicideTime, &BomberUAV01::SuicideAbility>();
}

void BomberUAV01::OnSummonComplete() {
    // A clip may report more than once; a countdown that is running is neither restarted nor
    // doubled.
    if (!m_CoroTimer.IsRunning()) m_CoroTimer = Start(CountDown());
}

engine::Routine BomberUAV01::CountDown() {
    // One wait for both times: 61 s with the defaults of 1 and 60.
    co_await engine::Seconds(double(TimeDely + SuicideTime));
    if (IsDead()) co_return;

    // The tree is paused first, so that it doesn't order something else during the burst.
    PauseMyBt();
    SuicideAbility->ReadyToExeAbility();
}

// ---- What their clips call

void BomberAdditSEAnimEvent::Describe(engine::Fields<BomberAdditSEAnimEvent>& fields) {
    using R = BomberAdditSEAnimEvent;
    fields.Event<&R::StartRotorSE>();
    fields.Event<&R::EndRotorSE>();
    fields.Event<&R::StartDropBomb>();
    fields.Event<&R::EndDropBomb>();
    fields.Event<&R::OnDespawn>();
}

void BomberAdditSEAnimEvent::StartRotorSE() {
    Begin(m_SpawnedRotorSE, AudioManager::Instance()->AudioDatabase()->BomberRotor);
}

void BomberAdditSEAnimEvent::StartDropBomb() {
    Begin(m_SpawnedBombDrop, AudioManager::Instance()->AudioDatabase()->BomberDropBomb);
}

void BomberAdditSEAnimEvent::OnDisable() {
    EndRotorSE();
    EndDropBomb();
}

void BomberAdditSEAnimEvent::Begin(Sound& held, const engine::Ref<SoundEffectObj>& soundTemplate) {
    // A start that comes again while the sound is held is ignored, so a repeated clip doesn't pile
    // up sounds.
    if (!held) held = PlaySoundOn(soundTemplate, Object());
}

void BomberAdditSEAnimEvent::End(Sound& held) {
    // The handle is emptied as the sound is taken out, so the next Begin can play anew and a
    // second End does nothing.
    if (auto sound = std::exchange(held, {})) sound->StopAndDespawnDirectly();
}

void BomberUAV01AnimEvent::Describe(engine::Fields<BomberUAV01AnimEvent>& fields) {
    fields.Base<BossAnimEvent>();
    fields.Add<&BomberUAV01AnimEvent::RelUAV>();
    fields.Event<&BomberUAV01AnimEvent::SummonComplete>();
}

void BomberUAV01AnimEvent::SummonComplete() {
    if (RelUAV) RelUAV->OnSummonComplete();
}

void BomberUAV02AnimEvent::Describe(engine::Fields<BomberUAV02AnimEvent>& fields) {
    fields.Base<EnemyAnimEvent>();
    fields.Event<&BomberUAV02AnimEvent::SummonComplete>();
}
