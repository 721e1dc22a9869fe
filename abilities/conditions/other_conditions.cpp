/*
 * Answers questions about global values, other conditions and two boss fights for the actions that
 * hold these conditions. Describe lists the fields of a condition for the engine, and
 * CheckCondition gives the answer from them. Some answers also change something: the two spider
 * checks raise a counter in the room, and LaunchActRandomChangePro sets the next projectile of a
 * launch action. Asking one of those twice is therefore not the same as asking it once.
 */
#include "abilities/conditions/other_conditions.h"

#include "actions/launch/launch_action.h"
#include "dungeon/boss_rooms/spider_room.h"
#include "enemies/bosses/inquisitor/punch.h"
#include "engine/base/random.h"
#include "engine/fields.h"

namespace AbActCondt {

// The caller names the counter by a pointer to member, so both spider checks share this code. With
// slots at 3 and a count of 2 the call passes and leaves 3, and the next call fails without
// counting.
static bool TakeSpiderSlot(int BossRoom_Spider::* taken, int slots) {
    BossRoom_Spider* room = BossRoom_Spider::OfThePlayer();
    if (!room || room->*taken >= slots) return false;

    ++(room->*taken);
    return true;
}

void AbActCondGlobalBoolChecker::Describe(engine::Fields<AbActCondGlobalBoolChecker>& fields) {
    using C = AbActCondGlobalBoolChecker;
    fields.Add<&C::m_locator, &C::m_revertRslt>();
}

bool AbActCondGlobalBoolChecker::CheckCondition() {
    return m_locator.GetValueOrDefault() != m_revertRslt;
}

void AbActCondCombiner::Describe(engine::Fields<AbActCondCombiner>& fields) {
    using C = AbActCondCombiner;
    fields.Add<&C::Conditions, &C::m_RevertRes>();
}

void AbActCondCombiner::Init(BasicAbAction& action) {
    AbActCondition::Init(action);
    for (const auto& condition : Conditions) condition->Init(action);
}

bool AbActCondCombiner::CheckCondition() {
    bool anyPasses = false;
    // The |= does not stop at the first pass, so conditions that count or choose something while
    // being asked all get their turn.
    for (const auto& condition : Conditions) anyPasses |= condition->CheckCondition();
    // An empty list leaves anyPasses false, so it passes only with m_RevertRes set.
    return anyPasses != m_RevertRes;
}

void LaunchActRandomChangePro::Describe(engine::Fields<LaunchActRandomChangePro>& fields) {
    using C = LaunchActRandomChangePro;
    fields.Add<&C::LaunchAct, &C::RandomProList>();
}

bool LaunchActRandomChangePro::CheckCondition() {
    LaunchAction* launch = LaunchAct ? LaunchAct->As<LaunchAction>() : nullptr;
    // The empty list has to be ruled out before the draw below, which needs at least one entry to
    // index.
    if (!launch || RandomProList.empty()) return false;

    launch->TheProPre = RandomProList[engine::Draws().IntBelow(0, int(RandomProList.size()))];
    return true;
}

void CheckSmallSpiderNum::Describe(engine::Fields<CheckSmallSpiderNum>& fields) {
    fields.Add<&CheckSmallSpiderNum::MaxNum>();
}

bool CheckSmallSpiderNum::CheckCondition() {
    return TakeSpiderSlot(&BossRoom_Spider::CurSmallSpiderNum, MaxNum);
}

void CheckSpawnerNum::Describe(engine::Fields<CheckSpawnerNum>& fields) {
    fields.Add<&CheckSpawnerNum::MaxNum>();
}

bool CheckSpawnerNum::CheckCondition() {
    return TakeSpiderSlot(&BossRoom_Spider::CurSpiderSpawnerNum, MaxNum);
}

void InquisitorHandNotHitDrill::Describe(engine::Fields<InquisitorHandNotHitDrill>& fields) {
    fields.Add<&InquisitorHandNotHitDrill::RelHand>();
}

bool InquisitorHandNotHitDrill::CheckCondition() { return RelHand && RelHand->AbleToSpawnDmg(); }

} // namespace AbActCondt
