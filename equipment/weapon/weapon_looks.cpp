/*
 * Keeps what is seen of a weapon in line with its owner and its aim: mirroring, sort order, the
 * aim laser and thrown shells. UpdateAimLaserEnd spawns the laser from a pool when there is none,
 * then fits its length to the first obstacle or living actor and passes that hit to the fire
 * ability. ShowsAimLaser holds the conditions for showing it.
 */
#include "abilities/weapon_fire.h"
#include "actors/avatar/self_coll_detecter.h"
#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/special_effects.h"
#include "game/flow/level/main_level_scene.h"
#include "world/pieces_gizmos.h"

// ---- Facing

void BasicWeapon::WeaponPartSPriteCorrect(int towardIndex) {
    // Zero counts as left. Facing left gives a scale of (-1, 1, 1), or (1, -1, 1) for a weapon
    // that flips by its y axis.
    const float side = towardIndex > 0 ? 1 : -1;
    Object().SetLocalScale(IfFlipByYAxisOnBodyFlip ? engine::Vec3(1, side, 1)
                                                   : engine::Vec3(side, 1, 1));
    FlipFollowers(towardIndex > 0);
}

// It is in the right hand: in front of a mecha that looks right, behind one that looks left.
void BasicWeapon::UpdateERenderSort(int baseSpriteSort) {
    const bool isNear = RelativePlayer()->CharaToward == CharacterToward::Right;
    // With a base of 10 the weapon sorts at 13 and its blend at 14; facing left they are at 9 and
    // 10.
    const int order = baseSpriteSort + (isNear ? 3 : -1);
    MySpriteRender().SetOrder(order);
    if (WeaponBlend) WeaponBlend->SetOrder(order + 1);
}

// ---- The aim laser

namespace Layer = Defination::LayerNTagDef;

static constexpr uint32_t k_stopsAimLaser = engine::LayerBits(Layer::IObstacle, Layer::IEnemy);
static constexpr float k_aimLaserReach = 500;

static bool IsInsideOfSomething(engine::Vec3 place) {
    static std::vector<engine::Collider*> around; // reused, to allocate nothing
    // The box has no width or height, so it tests the point itself.
    Overlaps(engine::Shape::Box(place, {0, 0, 1}, 0), k_stopsAimLaser, around);
    if (around.empty()) return false;
    // The first overlap alone decides, and one without a real tag does not count as being inside.
    const std::string& tag = around.front()->Object().Tag();
    return !tag.empty() && tag != Layer::Tag_Untagged;
}

static std::optional<engine::Hit> FirstInSight(engine::Vec3 from, engine::Vec2 direction) {
    static std::vector<engine::Hit> hits; // reused, to allocate nothing
    RaycastAll(from, direction, k_aimLaserReach, k_stopsAimLaser, hits);
    for (const engine::Hit& hit : hits) {
        const BasicAvatar* actor = AvaSelfCollDetecter::AvatarOf(*hit.collider);
        // Dead actors let the laser through; a collider that belongs to no avatar, such as a wall,
        // stops it. The first match in the list is taken, so this relies on the order of the hits.
        if (!actor || actor->IsAlive()) return hit;
    }
    return {};
}

bool BasicWeapon::ShowsAimLaser() const {
    // The weapon's own conditions come first, so the player is looked up only for a weapon in
    // hand. A default laser needs no passive; any other needs both the weapon's consent and the
    // player's.
    if (m_BeStored || !AimLaserPre || !m_canRotateNaturally || !IsInHand()) return false;
    const Player& player = *RelativePlayer();
    return player.IsAlive() && MySprite().Active() && MySpriteRender().Enabled() &&
           (HasDefaultLaser || (CanLaserAimPassive && player.AbleWeaponAimLaser()));
}

void BasicWeapon::UpdateAimLaserEnd() {
    const engine::Vec3 from = LaserEmissionCenter->Position();
    if (!m_aimLaserEffect) {
        m_aimLaserEffect = &EffectPool().Spawn(*AimLaserPre, from);
        m_aimLaserEffect->Object().SetParent(LaserEmissionCenter.Get(), engine::Keep::Nothing);
        m_aimLaserEffect->SetMySpriteSize(0, AimLaserWidth);
    }
    m_aimLaserEffect->AssignSpriteRenderSort(MySpriteRender().Order() + 1);

    const auto hit =
        IsInsideOfSomething(from) ? std::nullopt : FirstInSight(from, Object().Right());
    if (hit) m_aimLaserEffect->SetMySpriteSize(hit->distance, AimLaserWidth);
    // The ability gets a pointer to a local value, valid only during this call. It is null when
    // nothing is hit or the muzzle is inside something.
    if (m_myFireAb) m_myFireAb->OnUpdateAimLaserEnd(hit ? &*hit : nullptr);
}

void BasicWeapon::DespawnAimLaser() {
    if (m_aimLaserEffect) engine::Despawn(m_aimLaserEffect->Object());
}

// ---- Spent shells

void BasicWeapon::ThrowShell(int shellNum) {
    if (!CanDropBulletShell || ShellParamList.empty()) return;

    // Only the first kind in the list is thrown, however many there are.
    const ShellParam& kind = ShellParamList.front();
    engine::Pool& pool = MainLevelScene::Instance()->GizmosPool();
    for (int i = 0; i < shellNum; i++) {
        engine::SceneObject& shell =
            pool.Spawn(*kind.BulletShellObj, kind.ShellThrower->Position());
        // The size goes to the first child, so a shell without children keeps its own.
        if (!shell.Children().empty()) shell.Children().front()->SetLocalScale(kind.ShellSize);
        shell.Find<PiecesGizmos>()->InitGizmos(*this);
    }
}
