/*
 * Turns a room full of enemies into stick movements and button taps, one turn at a time. Fight
 * picks a target, asks WishedWay where to go, and passes that wish to Move, which bends it around
 * dangers and jams before it reaches the hands. Shooting is decided separately, so the mecha can
 * dodge one way and fire another. The time of the last hit steers the distance it keeps through
 * Reach. WalkTo and Break serve the explorer with the same means outside of a fight.
 */
#include "pilot/fighter.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/collision/queries.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "pilot/hands.h"
#include "pilot/ways.h"
#include "ui/controls/player_sticks.h"

namespace pilot {

namespace Layers = Defination::LayerNTagDef;

static Player& Mecha() { return *Player::Current(); }
static Vec2 Muzzle() { return Mecha().WeaponInstallPos->Position().XY(); }
static Vec2 ChestOf(const Enemy& enemy) { return enemy.MyLogicColl->InWorld().center; }

// The collider must be there and active, and centred within 1 of the plane z = 0. ChestOf and
// HasLineOfFire use it unchecked, so an enemy has to pass here first.
static bool CanBeHit(const Enemy& enemy) {
    return enemy.IsAlive() && !enemy.Invincible && !enemy.IgnoreAllPro && enemy.MyLogicColl &&
           enemy.MyLogicColl->ActiveAndEnabled() &&
           std::abs(enemy.MyLogicColl->Bounds().Center().z) < 1;
}

// To its near side, which for one that is built into a wall is all there is.
static bool HasLineOfFire(const Enemy& enemy) {
    // Kept between calls to reuse its memory.
    static std::vector<engine::Hit> hits;
    const Vec2 way = ChestOf(enemy) - Muzzle();
    const float length = Length(enemy.MyLogicColl->ClosestPoint(Muzzle()).XY() - Muzzle());
    engine::RaycastAll(Muzzle(), Normalized(way), length, engine::LayerBits(Layers::IObstacle),
                       hits);
    // Only terrain blocks the line; other obstacles in the layer don't.
    return std::ranges::none_of(
        hits, [](const auto& hit) { return hit.Tag() == Layers::Tag_TerrainObs; });
}

// Damage to any enemy counts as a hit, from whatever source. The handler holds this object's
// address, so the object has to stay where it is for as long as the connection lasts.
Fighter::Fighter(Hands& hands, Ways& ways, const Style& style, engine::Rng& whim)
    : m_hands(hands), m_ways(ways), m_style(style), m_whim(whim),
      m_hearingHits(Enemy::OnTookDamage.Connect(
          [this](const SourceRef&, int) { m_lastHit = m_hands.Played(); })) {}

// The nearest, as a rule. A boss is mostly hurt through its parts, until it is down.
const Enemy* Fighter::ChooseTarget(const DungeonRoom& room) {
    // So it stays with one who steps behind a crate, and doesn't dither between two.
    static constexpr float k_coverCosts = 4, k_loyalty = k_coverCosts + 1;

    // Measured in units of distance. The current target, 6 away and behind cover, needs 6 + 4 - 5
    // = 5: it is kept against a free one at 5.5 and dropped for one at 4.5. A boss part 12 away
    // needs only 2.
    const auto effort = [&](const Enemy& enemy) {
        float effort = Length(ChestOf(enemy) - Here()) + (HasLineOfFire(enemy) ? 0 : k_coverCosts);
        if (&enemy == m_target.Get()) effort -= k_loyalty;
        if (enemy.EnemyTotalClass == Enemy::TotalClassOfEnemy::BossPartEnemy) effort -= 10;
        if (enemy.EnemyTotalClass == Enemy::TotalClassOfEnemy::Boss && enemy.IsShutDown())
            effort -= 40;
        return effort;
    };
    const Enemy* best = nullptr;
    float least = engine::k_endless;
    for (const Enemy& enemy : room.CurRoomAliveEnemyList) {
        if (!CanBeHit(enemy)) continue;
        if (const float needed = effort(enemy); needed < least) {
            best = &enemy;
            least = needed;
        }
    }
    // Null when nobody can be hit, which also ends the loyalty to the former target.
    m_target = best;
    return best;
}

// It goes nearer while it hits nothing, and then away again: some weapons reach past a neighbour.
float Fighter::Reach() const {
    static constexpr float k_close = 1.5f, k_far = 5.5f, k_toAndFro = 12;

    const BasicWeapon* weapon = Mecha().CurrentWeapon();
    if (weapon && weapon->WeaponType() == BasicWeapon::TypeOfWeapon::Melee) return k_close;
    const float inVain = std::fmod(float(m_hands.Played() - m_lastHit), k_toAndFro);
    // For 3 seconds after a hit it is 5.5, then it shrinks by 1 a second: 3.5 after 5 seconds, 1.5
    // from 7 on. At 12 it jumps back to 5.5 and starts over.
    return std::clamp(k_far + 3 - inVain, k_close, k_far);
}

void Fighter::Fight(const DungeonRoom& room) {
    const bool aimsByHand =
        m_style.isDeliberate || room.RoomClass == DungeonRoom::ClassOfRoom::BossRoom;
    // The button toggles, so it is tapped only when the setting is the opposite of what is wanted.
    if (MainLevelScene::Instance()->GetAutoAim() == aimsByHand) m_hands.Tap("ToggleAutoAimButton");

    const Enemy* target = ChooseTarget(room);
    if (!target) {
        const Vec2 middle = FloorOf(room).Center().XY();
        // With nobody to hit it waits near the middle, and stops walking within 5 of it.
        Move(Length(middle - Here()) > 5 ? m_ways.Toward(middle) : Vec2(), &room);
        return Shoot({});
    }
    const bool hasLine = HasLineOfFire(*target);
    const Vec2 nearSide = target->MyLogicColl->ClosestPoint(Muzzle()).XY();
    // The target is shifted by the offset of the muzzle, so that the distance WishedWay measures
    // from the body is the one from muzzle to near side.
    Move(WishedWay(nearSide - (Muzzle() - Here()), hasLine), &room);

    const Vec2 way = ChestOf(*target) - Muzzle();
    // Wider than the distance it tries to keep, so it fires while still coming closer: a reach of
    // 5.5 allows 8.75, one of 1.5 allows 2.75.
    const bool isInRange = hasLine && Length(nearSide - Muzzle()) < Reach() * 1.5f + 0.5f;
    Shoot(isInRange ? std::optional(way) : std::nullopt);
    if (isInRange) UseTheButtons(way);
}

Vec2 Fighter::WishedWay(Vec2 target, bool hasLineOfFire) {
    const Vec2 way = target - Here();
    if (!hasLineOfFire || Length(way) > Reach()) return m_ways.Toward(target);

    const Vec2 around = Rotated(Normalized(way), 90) * m_circling;
    // Turns round now and then, and at once when less than 1 is free on that side.
    if (OnceIn(4) || m_ways.FreeLength(Here(), around, 1) < 1) m_circling = -m_circling;
    // Too near, it backs off at a slant. Otherwise it circles, with a wish of only half the
    // length, which gives way more easily to danger in Move.
    return Length(way) < Reach() * 0.7f ? Normalized(around - Normalized(way)) : around * 0.5f;
}

void Fighter::Break(const engine::Collider& crate) {
    const Vec2 place = crate.InWorld().center;
    const float distance = Length(place - Muzzle());
    if (distance > 2.5f) return WalkTo(place);
    // Between 1.8 and 2.5 it stands and shoots; any closer it backs away. The stick is moved
    // directly, without the dodging in Move.
    m_hands.Walk(distance < 1.8f ? std::optional(Muzzle() - place) : std::nullopt);
    Shoot(place - Muzzle());
}

void Fighter::WalkTo(Vec2 goal) {
    // Counts as a hit, so that the next fight starts at full reach and not somewhere in the cycle.
    m_lastHit = m_hands.Played();
    Shoot({});
    Move(m_ways.Toward(goal), nullptr);
}

// Of all the ways around it, the one that is most like the wish and least dangerous.
void Fighter::Move(Vec2 wish, const DungeonRoom* crowd) {
    static constexpr int k_ways = 12;
    static constexpr float k_stride = 2.5f, k_elbowRoom = 3;

    // Has to come before the first dangerOf, which reads what this look has found.
    m_dangers.Look(m_hands.Played(), m_style.reaction);
    // Drawn anew only now and then, so that it stays watchful or careless for a while. Careless,
    // it sees no danger and follows the wish.
    if (OnceIn(1)) m_isAlert = m_whim.Chance(m_style.alertness);
    // At least 1, because a time is divided by it below.
    const float speed = std::max(Mecha().CurMoveSpeed, 1.0f);
    const auto dangerOf = [&](Vec2 way) {
        if (!m_isAlert) return 0.0f;
        const float free = way == Vec2() ? 0 : m_ways.FreeLength(Here(), way, k_stride);
        // The run is priced only as far as the way is free: with a wall 2 away and a speed of 5 it
        // lasts 0.4 seconds, and the mecha stands there for the rest.
        float danger = m_dangers.Of(way * speed, free / speed);
        // Enemies are shunned only while the reach is beyond 3, or it could never close in with a
        // melee weapon. One that would be 1 away after the step adds 2.
        if (crowd && Reach() > k_elbowRoom)
            for (const Enemy& enemy : crowd->CurRoomAliveEnemyList)
                danger += std::max(0.0f, k_elbowRoom - Length(enemy.Position().XY() - Here() -
                                                              way * std::min(free, 1.0f)));
        return danger;
    };

    Vec2 best = Normalized(wish);
    float danger = dangerOf(best);
    if (danger > 0) {
        // The length of the wish is what the wished direction scores in the product below, so both
        // are on one scale.
        float least = danger - Length(wish);
        // Twelve directions, 30 degrees apart, and standing still as the last choice.
        for (int i = 0; i <= k_ways; i++) {
            const Vec2 way = i == k_ways ? Vec2() : Rotated(Vec2{1, 0}, float(i) * 360 / k_ways);
            // With a wish of length 1 and a danger of 2 straight ahead, going on costs 1; a
            // harmless way at a right angle costs about 0 and wins. The small share of the last
            // way keeps it from wavering between equals.
            const float its = dangerOf(way), cost = its - Dot(way, wish + m_lastWay * 0.2f);
            if (cost >= least) continue;
            best = way;
            danger = its;
            least = cost;
        }
    }
    m_lastWay = best = Unjammed(best);
    m_hands.Walk(best == Vec2() ? std::nullopt : std::optional(best));
    // A skill for which it kneels lets it stand up when it is used again.
    if (best != Vec2() && !Mecha().MoveConditionByGO() && OnceIn(1))
        m_hands.Tap(&Joystick::Get<ArmorSkillStick>().Object());
    // Even the best way is this dangerous, so the engine skill has to help.
    if (danger > 3 && m_style.isDeliberate)
        m_hands.Tap(&Joystick::Get<EngineSkillStick>().Object());
}

// Like anybody who has caught on a corner, it jiggles the stick.
Vec2 Fighter::Unjammed(Vec2 way) {
    static constexpr double k_patience = 1, k_jiggling = 0.5;

    // Standing still on purpose is no jam, and more than 0.6 from the last noted place counts as
    // progress.
    if (way == Vec2() || Length(Here() - m_lastPlace) > 0.6f) {
        m_lastPlace = Here();
        m_lastMoved = m_hands.Played();
    }
    const double stood = m_hands.Played() - m_lastMoved;
    if (stood < k_patience) return way;
    // The first turn or so after the patience runs out draws a random direction. Later turns keep
    // the last one, changed now and then, until the mecha has got away.
    if (stood < k_patience + k_turn * 1.5 || OnceIn(k_jiggling))
        return Normalized(m_whim.InUnitDisc());
    return m_lastWay;
}

void Fighter::Shoot(std::optional<Vec2> way) {
    using Action = BasicWeapon::FIRE_ACTION_TYPE;
    static constexpr double k_charging = 1.3, k_burst = 2.5; // a new one locks a new enemy

    if (const BasicWeapon* weapon = Mecha().CurrentWeapon()) {
        const bool isCharged = weapon->FireActionType() == Action::CHARGE_RELEASE_SEMI;
        const bool isTooHot = m_style.isDeliberate && weapon->CurHeatRate() > 0.9f;
        // Dropping the aim for a single call is enough: the clock below restarts, and the next
        // call may fire again. A charged weapon gets the shorter time, since it fires on release.
        if (isTooHot || m_hands.Played() - m_firingSince > (isCharged ? k_charging : k_burst))
            way.reset();
    }
    if (!way) m_firingSince = m_hands.Played();
    m_hands.Fire(way);
}

void Fighter::UseTheButtons(Vec2 way) {
    const BasicWeapon* weapon = Mecha().CurrentWeapon();
    if (!weapon) return;

    auto& skill = Joystick::Get<ArmorSkillStick>();
    const bool isHot = m_style.isDeliberate && weapon->CurHeatRate() > 0.85f;
    const bool isMelee = weapon->WeaponType() == BasicWeapon::TypeOfWeapon::Melee;
    // When hot it tries to cool first, and if that isn't ready it soon switches weapons. The mark
    // of 0.85 lies below the 0.9 at which Shoot stops, so this comes before the pause. One button
    // at most is used in a call.
    const double keepsTheWeaponFor = isMelee ? 2 : isHot ? 1 : 30;
    if (isHot && Mecha().SpecialKeyReadyIn() <= 0)
        m_hands.Tap("DissHeatButton");
    else if (OnceIn(keepsTheWeaponFor))
        m_hands.Tap("SwitchWeaponButton");
    else if (m_style.isDeliberate &&
             skill.CurrentSkillStatus() == SkillStick::SkillStatus::HasSkillWithUseable &&
             OnceIn(1))
        m_hands.Tap(&skill.Object(), Normalized(way) * skill.FullDrag());
}

} // namespace pilot
