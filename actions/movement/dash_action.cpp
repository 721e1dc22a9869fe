/*
 * Dashes its owner in one direction, in two stages: from full speed down to a slide, then down to
 * rest. The condition check chooses the direction and ExecuteAction starts the dash. From then on
 * a routine changes only the speed, while the physics step turns speed and direction into the
 * body's velocity. For that time the owner's own movement is banned, and ReleaseOwner lifts the
 * ban, the buff and the trail again, whether the dash runs out or is stopped.
 */
#include "actions/movement/dash_action.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "equipment/basic_engine.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

static constexpr float k_leastSlideSpeed = 3;

void AbActDashOnce::Describe(Fields<AbActDashOnce>& fields) {
    using A = AbActDashOnce;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DashVecType, &A::TheDashVec, &A::CustomDashVec, &A::RelatedDashAct,
               &A::IfOppositeDashVec, &A::HasOffsetAngle, &A::OffsetAngle, &A::m_ResetDirBeforeExe,
               &A::DashV1, &A::DashTime1, &A::DashV2, &A::DashStage2Time, &A::IsUnstoppable,
               &A::NeedFaceToDashVec, &A::TrailEffectPre, &A::SpawnTrailType, &A::AttachPosType,
               &A::AssignedTrailPos, &A::IfTrailTowardDashVec, &A::DashSFXPre>();
}

void AbActDashOnce::InitAbActionProperty() {
    IfNeedAvaOwner = true;
    if (DashVecType == VecTypeOfDash::CursorVec) IfNeedPlayerOwner = true;
    SetEnabled(BeingDashFlag()); // steps are for while it dashes
}

bool AbActDashOnce::CheckSpecificExtraCond() {
    using enum VecTypeOfDash;
    if (DashVecType == CursorVec && !MyPlayer) return false;
    if (DashVecType == SameWithRelateDashAct && !RelatedDashAct) return false;

    // The enemy turns to its target first, because AssignDirection then reads its aim.
    if (DashVecType == OwnerCurAimVec && MyEnemy && RelativeEnemyAb &&
        RelativeEnemyAb->IfForceFaceToTarget)
        MyEnemy->FaceToMyTargetVec();
    AssignDirection();
    if (IfOppositeDashVec) TheDashVec = -TheDashVec;
    if (HasOffsetAngle)
        TheDashVec = Rotated(TheDashVec.XY(), Draws().Float(-OffsetAngle, OffsetAngle));
    return true;
}

// Where there is nobody to ask, the direction stays as it was.
void AbActDashOnce::AssignDirection() {
    const BasicEngine* legs = MyPlayer ? MyPlayer->EngineMode() : nullptr;
    switch (DashVecType) {
    case VecTypeOfDash::OwnerCurAimVec:
    case VecTypeOfDash::AntiOwnerCurAnimVec:
        if (!MyPlayer && !MyEnemy) break;
        // A player's aim goes before an enemy's where the action has both.
        TheDashVec = MyPlayer ? MyPlayer->WeaponAimDir : MyEnemy->CurAimVec;
        if (DashVecType == VecTypeOfDash::AntiOwnerCurAnimVec) TheDashVec = -TheDashVec;
        break;
    case VecTypeOfDash::AlignMovementVector:
        if (legs && legs->InputMoveVec() != Vec2{}) {
            TheDashVec = legs->InputMoveVec();
            break;
        }
        // Without movement input the dash goes where the player aims.
        [[fallthrough]];
    case VecTypeOfDash::CursorVec:
        if (MyPlayer) TheDashVec = MyPlayer->AimTargetDir;
        break;
    case VecTypeOfDash::AlignNotZeroMovementVector:
        if (legs) TheDashVec = legs->LastNotZeroInputMoveVec();
        break;
    case VecTypeOfDash::CustomAssigned:
        TheDashVec = CustomDashVec;
        break;
    case VecTypeOfDash::SameWithRelateDashAct:
        // Takes the other dash's direction as it stands now, with any reversal or offset already
        // in it, so that one has to be chosen earlier.
        if (RelatedDashAct) TheDashVec = RelatedDashAct->TheDashVec;
        break;
    case VecTypeOfDash::ByOutside:
        break;
    }
}

void AbActDashOnce::ExecuteAction() {
    // The owner may have turned since the check. What is read here is the plain direction, without
    // the reversal and the random offset that the check adds.
    if (m_ResetDirBeforeExe) AssignDirection();
    MyAvaOwner->StopMoving();
    // Only x decides, so a dash straight up or down faces left.
    if (NeedFaceToDashVec)
        MyAvaOwner->AssignAvaToward(TheDashVec.x > 0 ? CharacterToward::Right
                                                     : CharacterToward::Left);

    StartDashDisplace(TheDashVec.XY(), DashV1, DashTime1, DashV2, IsUnstoppable);
    // The trail has to come after the start of the dash, which dismisses the trail of a dash still
    // running and sets the DashVec that this one is turned to.
    if (TrailEffectPre) SpawnTrail();
    PlaySound(DashSFXPre, MyAvaOwner->Position());
}

void AbActDashOnce::StartDashDisplace(Vec2 vec, float velocity, float dashTime, float velocity02,
                                      bool ifUnstoppable) {
    // A dash still running gives back its ban and buff first; otherwise its buff handle would be
    // overwritten below.
    StopDashMovingOnce();
    MyAvaOwner->BanCanMoveByGo(Object());
    if (ifUnstoppable)
        m_UnStoppableBuffByDash =
            MyAvaOwner->PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().UnstopableBuff, *this,
                                  {.state = TypeOfSpecialState::UnStoppable});

    DashVec = Normalized(vec);
    DashVelocity = velocity;
    SetEnabled(true);
    // The slide is at least 3 but not faster than the dash itself, so the first stage cannot speed
    // up. With a dash of 20, a slide of 1 becomes 3 and one of 30 becomes 20; with a dash of 2 it
    // is 2.
    const float slideSpeed = std::min(std::max(velocity02, k_leastSlideSpeed), velocity);
    m_DashMoveCoro = Start(DoCurveSpdDisplace(dashTime, slideSpeed));
}

Routine AbActDashOnce::DoCurveSpdDisplace(float time, float slideSpeed) {
    co_await ChangeSpeed(slideSpeed, time);
    co_await ChangeSpeed(0, DashStage2Time);

    DashStage2Time = k_usualSlideTime; // an authored time counts for the first whole dash only
    m_DashMoveCoro = {};
    if (MyAvaOwner) MyAvaOwner->AssignRigiVelocity({}, false);
    ReleaseOwner();
}

Routine AbActDashOnce::ChangeSpeed(float to, float seconds) {
    const float from = DashVelocity;
    for (float elapsed = 0; elapsed < seconds; elapsed += FrameTime()) {
        // The easing holds the speed at first and drops it late: from 20 to 3 it is still about 15
        // at half time, where an even fall would give 11.5. With zero seconds the loop is skipped,
        // and with it the division.
        DashVelocity = Lerp(from, to, Eased(Ease::InSine, elapsed / seconds));
        co_await NextFrame();
    }
    DashVelocity = to;
}

void AbActDashOnce::OnPhysicsStep() {
    if (!BeingDashFlag() || !MyAvaOwner) return;

    // Repeated at each step, so that an agent switched on in mid-dash does not pull against the
    // velocity.
    if (MyEnemy && MyEnemy->MyAgent) MyEnemy->MyAgent->SetEnabled(false);
    MyAvaOwner->AssignRigiVelocity(DashVec * DashVelocity, false);
}

void AbActDashOnce::StopDashMovingOnce() {
    // Without a dash there is nothing to give back, and the owner's present movement is not
    // disturbed.
    if (!BeingDashFlag()) return;

    std::exchange(m_DashMoveCoro, {}).Stop();
    if (MyAvaOwner) MyAvaOwner->StopMoving();
    ReleaseOwner();
}

void AbActDashOnce::ReleaseOwner() {
    SetEnabled(false);
    // The trail goes even if the owner is gone already; the steps after the next check need the
    // owner.
    if (auto trail = std::exchange(TrailEffect, nullptr)) trail->DisappearSelf();
    if (!MyAvaOwner) return;

    MyAvaOwner->RecoverCanMoveByGo(Object());
    EndBuff(m_UnStoppableBuffByDash);
    // A dead enemy keeps its agent off.
    if (MyEnemy && MyEnemy->MyAgent && MyEnemy->IsAlive()) MyEnemy->MyAgent->SetEnabled(true);
}

void AbActDashOnce::SpawnTrail() {
    constexpr auto sort = TypeOfEffectRenderSort::CoverOwner;
    // Without an assigned place the trail goes onto the owner instead.
    if (SpawnTrailType == TypeOfSpawnTrail::AtAssignedPos && AssignedTrailPos) {
        TrailEffect = &SpawnEffectAtSpecPos(*TrailEffectPre, AssignedTrailPos->Position(), sort);
        TrailEffect->Object().SetParent(AssignedTrailPos.Get());
    } else {
        const bool atCenter = AttachPosType == AttachPosOfTrailEffect::AtCenter;
        TrailEffect = &SpawnEffectAttachtoAvaPos(*TrailEffectPre, *MyAvaOwner,
                                                 atCenter ? Anchor::Center : Anchor::Bottom, sort);
    }
    // Remembered and set again after attaching, so that the trail keeps following the anchor
    // chosen above.
    SceneObject* anchor = TrailEffect->Object().Parent();
    TrailEffect->AttachToAvatar(*MyAvaOwner); // so that it goes when its owner does
    TrailEffect->Object().SetParent(anchor);
    TrailEffect->SyncRenderSortWithAnObj(*MyAvaOwner);
    if (IfTrailTowardDashVec) TrailEffect->SetEffectToward(DashVec);
}
