/*
 * Keeps track of what a launcher has fired and finds those shots a target. The list holds
 * references that turn null when a shot ends, so readers skip the gaps and a few methods sweep
 * them out. Ending the shots and answering a radar both work on a list of their own, because the
 * launcher may fire again in the meantime.
 */
#include "actions/launch/launch_kit.h"

#include "actors/radar_detecter.h"
#include "engine/collision/queries.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/common_projectile_check.h"

// ---- The launched shots

BasicProjectile* LaunchKit::ShotAt(size_t index) const {
    return static_cast<BasicProjectile*>(m_spawnedProList[index].Get());
}

void LaunchKit::RememberShot(BasicProjectile& shot) {
    m_spawnedPro = &shot;
    m_spawnedProList.push_back(&shot);
}

void LaunchKit::ForgetShots() {
    m_spawnedPro = nullptr;
    m_spawnedProList.clear();
}

void LaunchKit::ForgetEndedShots() { std::erase(m_spawnedProList, nullptr); }

void LaunchKit::AddExtraSpawnedProByOutside(BasicProjectile& pro) {
    const Shots::value_type shot = &pro;
    if (std::ranges::find(m_spawnedProList, shot) == m_spawnedProList.end())
        m_spawnedProList.push_back(shot);
}

void LaunchKit::RemoveSpawnedProByOutside(BasicProjectile& pro) {
    // Sweeps out the gaps of ended shots along with the one that is named.
    std::erase_if(m_spawnedProList, [&](const auto& shot) { return !shot || shot.Get() == &pro; });
}

void LaunchKit::RecycleSpawnedPro() {
    // The end of a shot may set off anything, this launcher included.
    Shots ending = std::exchange(m_spawnedProList, {});
    m_spawnedPro = nullptr;
    for (const auto& shot : ending)
        if (shot) shot->EnterTheEndOfPro(AbstractProjectile::TypeOfProEndLife::Naturally);

    ending.clear();
    // Shots launched during those endings are in the member list by now and have to stay there.
    // Only if it is still empty does it take back the old buffer, whose capacity clear() has kept.
    if (m_spawnedProList.empty()) m_spawnedProList.swap(ending); // to allocate nothing
}

// ---- Walls

bool LaunchKit::CheckProSpawnPosObs(engine::Vec3 place) const {
    return CommonProjectileCheck::CheckProSpawnPosObs(place, m_ObsCheckBoxHalfSize, 0, ObsLayer);
}

bool LaunchKit::IsInTerrainOrBunker(engine::Vec3 place) const {
    return BasicProjectile::IsStoppedAt(engine::Shape::Box(place, m_ObsCheckBoxHalfSize), ObsLayer);
}

// ---- Homing

void LaunchKit::SpawnRadarToSearchTrackObj(engine::Component& launcher) {
    // The newest shot must still live, since the radar is placed on it. TrackRadarPre must hold a
    // radar even where RadarTemplate() names another one.
    if (!IfAutoTrack || !m_spawnedPro || !TrackRadarPre || !TrackRadarPre->Find<RadarDetecter>())
        return;
    const engine::SceneObject* source = RadarTemplate();
    const RadarDetecter* radarTemplate = source ? source->Find<RadarDetecter>() : nullptr;
    if (!radarTemplate) return;

    RadarDetecter& radar = radarTemplate->SpawnInstanceAtPos(m_spawnedPro->Object().Position());
    // The answer takes a moment, in which the launcher may have gone on to its next shots.
    radar.UpdateTargetEvent.Connect(
        &launcher, [this, shots = m_spawnedProList](auto targets, auto) {
            for (const auto& launched : shots) {
                auto* shot = static_cast<BasicProjectile*>(launched.Get());
                // A shot that already has a target keeps it, and one that has ended in the
                // meantime is null here. One target is asked for, so all the shots share
                // targets[0].
                if (shot && !shot->CurTrackObj() && !targets.empty() && targets[0])
                    SendAfter(*shot, *targets[0]);
            }
        });
    radar.OnSearchEndExtraEvent.Connect([](RadarDetecter& done) { done.DespawnSelf(); });
    radar.AssignSearchData({.layers = SearchLayerM, .radius = SearchRadius, .maxTargets = 1});
    radar.StartSearchingTarget();
}

void LaunchKit::SendAfter(BasicProjectile& shot, engine::SceneObject& target) const {
    // A negative delay counts as none: -0.5 becomes 0.
    shot.AssignTrackData(target, TrackRotSpd, std::max(DelayTimeForTrack, 0.0f));
}
