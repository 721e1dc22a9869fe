/*
 * Moves a laser's ground point along a horizontal path, stretches the beam to it and lays
 * projectiles behind it at set distances. ActionFunction() fills a Sweep, switches its effects on
 * and starts a routine that advances it each frame. The laser stays on after the path is done,
 * until StopWork() or OnDespawned() ends the sweep and gives its parts their remaining life. All
 * sweeps lay parts through the same inherited launch, so TheProPre and AssignedLaunchPos are
 * rewritten for each part. The derived actions only prepare lines, a single one or several with
 * random places.
 */
#include "actions/enemies/laser_sweeps.h"

#include "actors/player/player.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

static constexpr float k_shortestSweep = 0.001f;

void LaserSweepAction::LineProperty::Describe(Fields<LineProperty>& fields) {
    using L = LineProperty;
    fields.Add<&L::GroundHitPos, &L::FixedDirection, &L::MoveDirection, &L::HeadSortPart,
               &L::MainSortPart, &L::GroundSortPart, &L::MustInXCoordinateRange>();
}

void LaserSweepAction::Describe(Fields<LaserSweepAction>& fields) {
    using A = LaserSweepAction;
    fields.Base<AbActEnemyLaunchPro>();
    fields.Add<&A::LaserMainPre, &A::LaserHeadPre, &A::LaserGroundEffectPre, &A::LaserWidth,
               &A::LaserEffectStartPos, &A::PathTimeCost, &A::CurveType, &A::GroundProSpawnBreak,
               &A::LeftPartObj, &A::RightPartObj, &A::MainPartObj, &A::EndAction,
               &A::BaseGroundLifeTime, &A::GroundProExplosionBreak>();
}

Vec2 LaserSweepAction::Sweep::At(float distance) const {
    // Distances are never negative; the direction gives the sign. From x = 4, a distance of 3
    // means 7 running right and 1 running left.
    return start + Vec2(RunsRight() ? distance : -distance, 0);
}

bool LaserSweepAction::CheckSpecificExtraCond() {
    // AssignedLaunchPos is required because Lay() moves it for each part.
    return MyEnemy && LaserMainPre && LaserEffectStartPos && AssignedLaunchPos;
}

bool LaserSweepAction::IsSweeping(size_t index) const {
    return index < m_sweeps.size() && m_sweeps[index].moving.IsRunning();
}

// ---- Sweeping

void LaserSweepAction::ActionFunction(size_t index, const LineProperty& line, float length) {
    if (index >= m_sweeps.size()) m_sweeps.resize(index + 1);
    Sweep& sweep = m_sweeps[index];
    SwitchOff(sweep); // what still shines of the last one

    sweep.line = line;
    // Remembered before the routine moves the point: At() measures from here, and the point may be
    // sent back here at the end.
    sweep.start = line.GroundHitPos->Position().XY();
    sweep.length = std::max(length, 0.0f);
    // The edge part laid below takes distance 0, so the first main part is due one break further
    // on.
    sweep.nextPartAt = GroundProSpawnBreak;
    SwitchOn(sweep);
    Lay(sweep, sweep.RunsRight() ? LeftPartObj : RightPartObj, 0);
    sweep.moving = Start(MoveGroundPoint(sweep));
}

static EffectAnimObj* SpawnCovering(const Ref<SceneObject>& effectPre, const SceneObject& place,
                                    const Ref<BasicObj>& covered) {
    if (!effectPre) return nullptr;

    auto* effect = EffectPool().Spawn(*effectPre, place.Position()).Find<EffectAnimObj>();
    if (effect && covered) {
        // The covered part switches its sorting before the effect syncs with it. SwitchOff()
        // switches it back.
        covered->ToggleRenderSort(true);
        effect->SyncRenderSortWithAnObj(*covered);
    }
    return effect;
}

void LaserSweepAction::SwitchOn(Sweep& sweep) {
    SceneObject& ground = *sweep.line.GroundHitPos;
    sweep.isOn = true;
    sweep.head = SpawnCovering(LaserHeadPre, *LaserEffectStartPos, sweep.line.HeadSortPart);
    sweep.beam = SpawnCovering(LaserMainPre, *LaserEffectStartPos, sweep.line.MainSortPart);
    sweep.spot = SpawnCovering(LaserGroundEffectPre, ground, sweep.line.GroundSortPart);
    // The damage area follows the spot, so without a spot there is none.
    if (!sweep.spot) return;

    sweep.spot->StarttoFollowTrans(ground);
    if (!GroundHitEffectDmgProPre) return;

    sweep.dmgArea =
        ProPool().Spawn(*GroundHitEffectDmgProPre, ground.Position()).Find<BasicProjectile>();
    sweep.dmgArea->InitDataByEnemy(*MyEnemy, *this);
    sweep.dmgArea->StartFollowTargetTrans(sweep.spot->Object());
}

Routine LaserSweepAction::MoveGroundPoint(Sweep& sweep) {
    // Keeps the division below from dividing by zero. A path time of 0 then ends on the next frame
    // that takes at least this long.
    const float seconds = std::max(PathTimeCost, k_shortestSweep);
    for (float passed = 0;; passed += FrameTime()) {
        // Updates before testing for the end, so the last step isn't lost. At 0.2 seconds a frame,
        // a path of 0.5 is updated at 0, 0.2, 0.4 and 0.6; Eased() therefore also gets ratios
        // above 1, here 1.2.
        UpdateSpawnedLaserEffectParam(sweep, sweep.length * Eased(CurveType, passed / seconds));
        if (passed >= seconds) break;
        co_await NextFrame();
    }

    // Cleared before the test below, or this sweep would count as still moving and EndAction would
    // never start. With several lines, only the last to arrive starts it.
    sweep.moving = {};
    const auto moves = [](const Sweep& other) { return other.moving.IsRunning(); };
    if (EndAction && std::ranges::none_of(m_sweeps, moves)) EndAction->ReadyToExeAction();
}

void LaserSweepAction::UpdateSpawnedLaserEffectParam(Sweep& sweep, float distance) {
    SceneObject& ground = *sweep.line.GroundHitPos;
    // Only x follows the path; the height is whatever the point has now. The point moves before
    // the beam is measured, so the beam reaches its new place.
    ground.SetPosition(Vec2(sweep.At(distance).x, ground.Position().y));
    if (sweep.beam) {
        // The beam turns along the ray and takes its length: a ray of (3, -4) gives a beam 5 long.
        const Vec2 ray = (ground.Position() - LaserEffectStartPos->Position()).XY();
        sweep.beam->Object().SetRight(ray);
        sweep.beam->SetMySpriteSize(Length(ray), LaserWidth);
    }

    if (LaysAllDueParts() && GroundProSpawnBreak <= 0) return; // they would never be enough
    // With a break of 2, a jump from distance 1 to 5 lays parts at 2 and 4 if all due parts are
    // wanted. Otherwise it lays the one at 2 and leaves the next for a later update.
    while (sweep.nextPartAt <= distance) {
        Lay(sweep, MainPartObj, sweep.nextPartAt);
        sweep.nextPartAt += GroundProSpawnBreak;
        if (!LaysAllDueParts()) break;
    }
}

void LaserSweepAction::Lay(Sweep& sweep, const Prefab& part, float distance) {
    if (!part) return;

    TheProPre = part;
    AssignedLaunchPos->SetPosition(sweep.At(distance));
    // Named with its class on purpose: the derived actions override ExecuteAction() to start
    // sweeps, and a virtual call would end up there instead of firing the part.
    AbActEnemyLaunchPro::ExecuteAction();
    if (!SpawnedPro()) return;

    SpawnedPro()->LifeTimeType = AbstractProjectile::TypeOfLifeTime::ByMechanical;
    // Kept in laying order, which EndThisAction() uses to stagger their ends.
    sweep.parts.emplace_back(SpawnedPro());
}

// ---- The end

void LaserSweepAction::StopWork() {
    AbActEnemyLaunchPro::StopWork();
    for (Sweep& sweep : m_sweeps) {
        if (!sweep.isOn) continue;

        // The closing edge goes where the next main part would have been, so it also fits a sweep
        // cut short. With a break of 2 and parts laid at 2 and 4, it lies at 6. It must be laid
        // before EndThisAction() empties the list.
        Lay(sweep, sweep.RunsRight() ? RightPartObj : LeftPartObj, sweep.nextPartAt);
        EndThisAction(sweep);
    }
}

void LaserSweepAction::OnDespawned() {
    // Ends the sweeps without laying a closing edge, and does so before the base cleans up.
    for (Sweep& sweep : m_sweeps)
        if (sweep.isOn) EndThisAction(sweep);
    AbActEnemyLaunchPro::OnDespawned();
}

void LaserSweepAction::SwitchOff(Sweep& sweep) {
    // Runs once per switching on, since both a new sweep and the end of the old one come through
    // here.
    if (!std::exchange(sweep.isOn, false)) return;

    const LineProperty& line = sweep.line;
    sweep.moving.Stop();
    for (const auto& covered : {line.HeadSortPart, line.MainSortPart, line.GroundSortPart})
        if (covered) covered->ToggleRenderSort(false);
    if (sweep.dmgArea) Despawn(sweep.dmgArea->Object());
    if (sweep.head) sweep.head->DisappearSelf();
    if (sweep.beam) sweep.beam->TriggerRecycleOutside();
    if (sweep.spot) sweep.spot->DisappearSelf();
}

void LaserSweepAction::EndThisAction(Sweep& sweep) {
    SwitchOff(sweep);
    // The routine has stopped by now, so it can't move the point away again.
    if (m_returnsToStart) sweep.line.GroundHitPos->SetPosition(sweep.start);

    float life = BaseGroundLifeTime;
    for (const auto& part : sweep.parts) {
        if (part) part->EndIn(life);
        // Counted for missing parts too, so the others keep their rhythm. A base of 1 and a break
        // of 0.2 give lives of 1, 1.2 and 1.4.
        life += GroundProExplosionBreak;
    }
    sweep.parts.clear();
}

// ---- One line

void AbActLinearLaser::Describe(Fields<AbActLinearLaser>& fields) {
    using A = AbActLinearLaser;
    fields.Base<LaserSweepAction>();
    fields.Add<&A::MoveDirection, &A::LaserHitPointOnGround, &A::LaserHeadSortPoint,
               &A::LaserMainSortPoint, &A::LaserGroundSortPoint, &A::Length,
               &A::CalcStartPosWhenExe, &A::XOffsetParam, &A::YOffsetParam>();
    fields.AddAs<&A::m_returnsToStart>("BackToOriPosAfterMove");
}

bool AbActLinearLaser::CheckSpecificExtraCond() {
    return LaserSweepAction::CheckSpecificExtraCond() && LaserHitPointOnGround;
}

void AbActLinearLaser::ExecuteAction() {
    // Has to come before the point is placed, or a running sweep would have its ground point
    // pulled away. Without a player the point stays where it is.
    if (IsSweeping(0)) return;

    if (const Player* player = Player::Current(); player && CalcStartPosWhenExe)
        LaserHitPointOnGround->SetPosition(player->Position().XY() +
                                           Vec2(XOffsetParam, YOffsetParam));
    const LineProperty line{.GroundHitPos = LaserHitPointOnGround,
                            .MoveDirection = MoveDirection,
                            .HeadSortPart = LaserHeadSortPoint,
                            .MainSortPart = LaserMainSortPoint,
                            .GroundSortPart = LaserGroundSortPoint};
    ActionFunction(0, line, Length);
}

// ---- Several lines

AbActMulLinearLaser::AbActMulLinearLaser() {
    PathTimeCost = 0.5f;
    GroundProExplosionBreak = 0.2f;
}

void AbActMulLinearLaser::Describe(Fields<AbActMulLinearLaser>& fields) {
    using A = AbActMulLinearLaser;
    fields.Base<LaserSweepAction>();
    fields.Add<&A::LinePropertyList, &A::CalcStartPosWhenExe, &A::PlaceInBothSide, &A::LineMinBreak,
               &A::MaxPathFindTime, &A::MaxYPos, &A::MinYPos, &A::MaxXPos, &A::MinXPos,
               &A::MaxLineLength, &A::MinLineLength, &A::GroundHitEffectDmgProPre>();
    fields.AddAs<&A::m_returnsToStart>("BackToOriStartPos");
}

void AbActMulLinearLaser::SetLineBoundary(float topY, float minY, float leftX, float rightX) {
    MaxYPos = topY;
    MinYPos = minY;
    MinXPos = leftX;
    MaxXPos = rightX;
}

bool AbActMulLinearLaser::CheckSpecificExtraCond() {
    // An empty list passes as well; ExecuteAction() then has nothing to start.
    const auto hasPoint = [](const LineProperty& line) { return bool(line.GroundHitPos); };
    return LaserSweepAction::CheckSpecificExtraCond() &&
           std::ranges::all_of(LinePropertyList, hasPoint);
}

void AbActMulLinearLaser::ExecuteAction() {
    // Goes upwards through the list because DrawHeight() reads the heights of the lines before.
    // Lines still sweeping keep their place.
    for (size_t i = 0; i < LinePropertyList.size(); i++) {
        if (IsSweeping(i)) continue;

        LineProperty& line = LinePropertyList[i];
        if (CalcStartPosWhenExe) {
            // Drawn in a statement of its own: C++ leaves the order of evaluating arguments open,
            // and both draws take from the same source.
            const float y = DrawHeight(i);
            line.GroundHitPos->SetPosition(Vec2(DrawX(i), y));
        }
        // Runs towards the farther side. This needs the point in place, and DrawLength() below
        // needs the direction.
        if (!line.FixedDirection)
            line.MoveDirection = line.GroundHitPos->Position().x < MiddleX()
                                     ? MOVE_DIRECTION::LEFT_TO_RIGHT
                                     : MOVE_DIRECTION::RIGHT_TO_LEFT;
        ActionFunction(i, line, DrawLength(line));
    }
}

// Each line has its band, and keeps away from those below it as well as a few draws allow.
float AbActMulLinearLaser::DrawHeight(size_t index) const {
    const auto below = std::span(LinePropertyList).first(index);
    const auto heightOf = [](const LineProperty& line) { return line.GroundHitPos->Position().y; };
    const float band = (MaxYPos - MinYPos) / float(LinePropertyList.size());
    const float from = below.empty() ? MinYPos : heightOf(below.back()) + LineMinBreak;
    const auto draw = [&] {
        return Lerp(from, MinYPos + band * float(index + 1), Draws().Float(0, 1));
    };

    float y = draw();
    const auto isTooNear = [&](auto& line) { return std::abs(heightOf(line) - y) < LineMinBreak; };
    // A tight band can put the lower bound above the upper one, so a draw may still be too near.
    // After MaxPathFindTime further draws the last one is kept regardless.
    for (int i = 0; i < MaxPathFindTime && std::ranges::any_of(below, isTooNear); i++) y = draw();
    return y;
}

float AbActMulLinearLaser::DrawX(size_t index) const {
    if (!PlaceInBothSide) return Draws().Float(MinXPos, MaxXPos);
    // Even indexes start in the left half, odd ones in the right.
    return index % 2 == 1 ? Draws().Float(MiddleX(), MaxXPos) : Draws().Float(MinXPos, MiddleX());
}

float AbActMulLinearLaser::DrawLength(const LineProperty& line) const {
    const float length = Draws().Float(MinLineLength, MaxLineLength);
    const float x = line.GroundHitPos->Position().x;
    const float room =
        line.MoveDirection == MOVE_DIRECTION::LEFT_TO_RIGHT ? MaxXPos - x : x - MinXPos;
    // Ends 1 short of the border: with a room of 5, a drawn 7 becomes 4, while a drawn 3 stays. A
    // room of 0.5 gives -0.5, which ActionFunction() raises to 0.
    return line.MustInXCoordinateRange && length >= room ? std::abs(room) - 1 : length;
}
