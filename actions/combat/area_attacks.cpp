/*
 * Runs actions that work on whatever a radar finds around them. Initialising connects the radar's
 * event, executing starts the search, and each answer replaces TargetObjList, from which the hits
 * and arcs are made. The first answer with somebody in it, after none, sets off the attack: one
 * round of hits, or a routine that repeats them. The arcs are refreshed on every answer and
 * followed each frame between answers. Undo takes all of it back, and may be reached from inside a
 * hit.
 */
#include "actions/combat/area_attacks.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

void AbActAutoEffectObjInArea::Describe(engine::Fields<AbActAutoEffectObjInArea>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActAutoEffectObjInArea::SearchHelper>();
}

void AbActAutoEffectObjInArea::InitAbActionProperty() {
    if (!SearchHelper) return;

    SearchHelper->ClearMyEvent();
    SearchHelper->UpdateTargetEvent.Connect(this, [this](RadarDetecter::Targets targets, auto) {
        // A single search cannot be stopped, and may answer after the failure.
        if (HasSomethingToUndo()) WhenUpdateTargetListFromHelper(targets);
    });
}

void AbActAutoEffectObjInArea::ExecuteAction() {
    // Undo leaves the count alone. Carried over from a run that stopped at 4, it would go on to 5,
    // and the attack wouldn't start until an empty answer came.
    GetTargetListTimes = 0;
    SearchHelper->StartSearchingTarget();
}

void AbActAutoEffectObjInArea::WhenUpdateTargetListFromHelper(RadarDetecter::Targets targets) {
    // The list is filled before the hook is called, since the hook hits what is in it.
    TargetObjList.assign(targets.begin(), targets.end());
    // Answers with 2, 3, 0 and 1 targets give counts of 1, 2, 0 and 1, so the hook runs on the
    // first and the fourth.
    GetTargetListTimes = targets.empty() ? 0 : GetTargetListTimes + 1;
    if (GetTargetListTimes == 1) WhenFirstTimeGetTargetList();
}

void AbActAutoEffectObjInArea::Undo() {
    SearchHelper->StopSearchingTarget();
    TargetObjList.clear();
}

// ---- Hurting

void AbActP2PAtkEnermyInArea::Describe(engine::Fields<AbActP2PAtkEnermyInArea>& fields) {
    using A = AbActP2PAtkEnermyInArea;
    fields.Base<AbActAutoEffectObjInArea>();
    fields
        .Add<&A::DmgPerHit, &A::DmgValueType, &A::AtkType, &A::AtkBreakTime, &A::m_DmgTriggerPAb>();
}

void AbActP2PAtkEnermyInArea::InitAbActionProperty() {
    AbActAutoEffectObjInArea::InitAbActionProperty();
    if (!MyAvaOwner) return;
    for (const auto& passive : m_DmgTriggerPAb) passive->InitAsLocPAbByPrefab(*MyAvaOwner);
}

void AbActP2PAtkEnermyInArea::WhenFirstTimeGetTargetList() {
    if (AtkType == TypeOfAtk::OnceAtk) return EffectElementOfTargetList();

    // The loop of an earlier find goes on through empty answers; left running, it would double the
    // hits.
    m_attacking.Stop();
    m_attacking = Start(AttackAfterEachBreak());
}

engine::Routine AbActP2PAtkEnermyInArea::AttackAfterEachBreak() {
    // The first hit waits a frame, so it falls after the radar's answer has been handled.
    co_await engine::NextFrame();
    while (true) {
        // Reads the list anew each round: enemies found later are hit without a restart, and an
        // empty list costs nothing. Only Undo's Stop ends the loop.
        EffectElementOfTargetList();
        co_await engine::Seconds(double(AtkBreakTime));
    }
}

// Null for a target that is gone, is no enemy or is dead, as targets may die or despawn between
// two answers.
Enemy* AbActP2PAtkEnermyInArea::LivingEnemy(const engine::SpawnRef<engine::SceneObject>& target) {
    Enemy* enemy = target ? target->Find<Enemy>() : nullptr;
    return enemy && enemy->IsAlive() ? enemy : nullptr;
}

void AbActP2PAtkEnermyInArea::EffectElementOfTargetList() {
    // Worked out once, so a whole round deals the same damage.
    const int damage = UpdatePerDmg();
    // A hit may end this action, and its list with it.
    for (size_t i = 0; i < TargetObjList.size(); i++) {
        Enemy* enemy = LivingEnemy(TargetObjList[i]);
        if (!enemy) continue;

        TriggerLoacalDmgPAb(*enemy);
        enemy->GetHittedJudgement(MyAvaOwner ? SourceRef(*MyAvaOwner) : SourceRef(),
                                  {DmgValueType, damage, enemy->Position()});
    }
}

void AbActP2PAtkEnermyInArea::TriggerLoacalDmgPAb(Enemy& enemy) {
    for (const auto& passive : m_DmgTriggerPAb) {
        // The same passives serve each enemy in turn, so they are given this one before they fire.
        passive->GetParaByProHitAva(&enemy, nullptr, enemy.Position());
        passive->PAbReadyToWork();
    }
}

void AbActP2PAtkEnermyInArea::Undo() {
    // When a hit in the round leads here, the emptied list ends that round; stopping the routine
    // prevents the next.
    AbActAutoEffectObjInArea::Undo();
    m_attacking.Stop();
}

// ---- Arcs

void AbActElecWrath::Describe(engine::Fields<AbActElecWrath>& fields) {
    using A = AbActElecWrath;
    fields.Base<AbActP2PAtkEnermyInArea>();
    fields.Add<&A::CycleCurrentPre, &A::CurrentHitEffectPre, &A::m_SFXWhenElecExist,
               &A::EffectAttachType, &A::NeedAtMaxElec, &A::m_EffectByPlayerHighVoltageDmgRate>();
}

int AbActElecWrath::UpdatePerDmg() const {
    const Player* player = Player::Current();
    if (!m_EffectByPlayerHighVoltageDmgRate || !player) return DmgPerHit;
    // Rounds up: 5 points at a rate of 1.25 are 6.25, dealt as 7.
    return engine::CeilToInt(player->CurHightVoltageDmgRate * float(DmgPerHit));
}

void AbActElecWrath::WhenUpdateTargetListFromHelper(RadarDetecter::Targets targets) {
    // Comes first, as the arcs are built from its list. A single attack strikes inside this call
    // and may end the action; the list is then empty and the arcs are cleared.
    AbActP2PAtkEnermyInArea::WhenUpdateTargetListFromHelper(targets);
    if (TargetObjList.empty()) return ClearAllCurrentEffect();

    // Lost power only holds back new arcs and changes; arcs already drawn stay with their targets.
    const bool lacksPower = NeedAtMaxElec && MyPlayer && MyPlayer->CurLostElecV() > 0;
    if (!lacksPower) SpawnCurrentEffect();
}

// Arcs and sound that are there already go on.
void AbActElecWrath::SpawnCurrentEffect() {
    // With four arcs and two targets, the last two are ended before resize drops them, because an
    // Arc has no destructor to do it. The others keep their effects and take the target at their
    // index.
    for (size_t i = TargetObjList.size(); i < m_arcs.size(); i++) m_arcs[i].End();
    m_arcs.resize(TargetObjList.size());
    for (size_t i = 0; i < m_arcs.size(); i++) {
        m_arcs[i].target = TargetObjList[i];
        ShowArc(m_arcs[i]);
    }

    if (!m_following.IsRunning()) m_following = Start(FollowTargets());
    if (!m_SpawnedElecObj) m_SpawnedElecObj = PlaySound(m_SFXWhenElecExist, Object().Position());
}

void AbActElecWrath::ShowArc(Arc& arc) {
    using enum TypeOfEffectRenderSort;
    const engine::Vec3 here = Object().Position();
    if (!arc.current && CycleCurrentPre)
        arc.current = EffectAttachType == EFFECT_ATTACH_TYPE::PLAYER && MyAvaOwner
                          ? &SpawnEffectAttachtoAvaPos(*CycleCurrentPre, *MyAvaOwner,
                                                       Anchor::Center, CoverOwner)
                          : &SpawnEffectAtSpecPos(*CycleCurrentPre, here, CoverCoverOwner);
    if (!arc.hit && CurrentHitEffectPre)
        arc.hit = &SpawnEffectAtSpecPos(*CurrentHitEffectPre, here, CoverOwner, nullptr);
    if (arc.current && EffectAttachType == EFFECT_ATTACH_TYPE::TRANSFORM)
        arc.current->StarttoFollowTrans(Object());
    // Fitted at once, since FollowTargets waits a frame before it stretches anything.
    arc.Stretch();
}

engine::Routine AbActElecWrath::FollowTargets() {
    while (!m_arcs.empty()) {
        co_await engine::NextFrame();
        // Ends the arc of a dead or vanished enemy on the next frame, without waiting for the
        // radar.
        std::erase_if(m_arcs, [](const Arc& arc) {
            const bool isOver = !LivingEnemy(arc.target);
            isOver ? arc.End() : arc.Stretch();
            return isOver;
        });
    }
    // With the last arc gone, this stops the sound.
    ClearAllCurrentEffect();
}

void AbActElecWrath::Arc::Stretch() const {
    if (!current || !target) return;

    const auto* actor = target->Find<BasicAvatar>();
    const engine::Vec3 start = current->Object().Position();
    const engine::Vec3 end =
        actor ? AnchorOf(*actor, Anchor::Center).Position() : target->Position();
    // The way (3, 4) is 5 long: the sprite gets 4.25 and the hit effect sits at start + (2.7,
    // 3.6). The 90 degrees are taken off because the effect points along its y: a way along +x has
    // angle 0, and a turn of -90 brings y onto it.
    const engine::Vec2 way = (end - start).XY();
    current->Object().SetAngle(AngleOf(way) - 90);
    current->SetMySpriteSize(0.85f * Length(way), 1);
    if (hit) hit->Object().SetPlace(start.XY() + 0.9f * way);
}

void AbActElecWrath::Arc::End() const {
    if (current) current->DisappearSelf();
    if (hit) hit->DisappearSelf();
}

void AbActElecWrath::ClearAllCurrentEffect() {
    if (m_SpawnedElecObj) m_SpawnedElecObj->StopAndDespawnDirectly();
    for (const Arc& arc : m_arcs) arc.End();
    m_arcs.clear();
}

void AbActElecWrath::Undo() {
    AbActP2PAtkEnermyInArea::Undo();
    ClearAllCurrentEffect();
}

void AbActElecWrath::OnDespawned() {
    // Arcs and sound are spawned objects of their own and would outlast this one.
    ClearAllCurrentEffect();
    AbActP2PAtkEnermyInArea::OnDespawned();
}
