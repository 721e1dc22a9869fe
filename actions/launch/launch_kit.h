#pragma once

#include "data/definitions/definitions.h"
#include "engine/base/vec.h"
#include "engine/class_info.h"
#include "engine/ref.h"

#include <vector>

namespace engine {
class Component;
class SceneObject;
} // namespace engine

class AbstractProjectile;
class BasicProjectile;

// What every launcher has, whatever it derives from: a template, the shots that it has launched,
// the test for a muzzle that sticks in a wall, and the search for something to home on.
class LaunchKit {
public:
    using Shots = std::vector<engine::SpawnRef<AbstractProjectile>>;

    engine::Ref<engine::SceneObject> TheProPre;

    BasicProjectile* SpawnedPro() const { return m_spawnedPro.Get(); } // the newest, if it lives
    const Shots& SpawnedProList() const { return m_spawnedProList; }   // ended ones are absent

    // Beams that grow and lose rays on their way keep the list up to date.
    void AddExtraSpawnedProByOutside(BasicProjectile& pro);
    void RemoveSpawnedProByOutside(BasicProjectile& pro);
    void RecycleSpawnedPro(); // ends them all

    // Those that still live. The call may end shots and launch others.
    template <class Call> void ForEachShot(Call call) const {
        for (size_t i = 0; i < m_spawnedProList.size(); i++)
            if (BasicProjectile* shot = ShotAt(i)) call(*shot);
    }

protected:
    ~LaunchKit() = default;

    template <class Launcher> static void DescribeKit(engine::Fields<Launcher>& fields) {
        using K = LaunchKit;
        fields.template Add<&K::TheProPre, &K::ObsLayer, &K::m_ObsCheckBoxHalfSize, &K::IfAutoTrack,
                            &K::TrackRotSpd, &K::TrackRadarPre, &K::SearchRadius, &K::SearchLayerM,
                            &K::DelayTimeForTrack>();
    }

    void RememberShot(BasicProjectile& shot);
    void ForgetShots(); // they fly on
    void ForgetEndedShots();

    // By default only terrain counts: a muzzle may reach into a bunker.
    virtual bool CheckProSpawnPosObs(engine::Vec3 place) const;
    bool IsInTerrainOrBunker(engine::Vec3 place) const;

    // With IfAutoTrack: looks around the newest shot, and sends all that have no target yet after
    // the nearest one.
    void SpawnRadarToSearchTrackObj(engine::Component& launcher);
    virtual const engine::SceneObject* RadarTemplate() const { return TrackRadarPre.Get(); }
    virtual void SendAfter(BasicProjectile& shot, engine::SceneObject& target) const;

    uint32_t ObsLayer = 1 << Defination::LayerNTagDef::IObstacle;
    engine::Vec3 m_ObsCheckBoxHalfSize{0.1f, 0.1f, 1};
    bool IfAutoTrack = false;
    float TrackRotSpd = 120;
    engine::Ref<engine::SceneObject> TrackRadarPre;
    float SearchRadius = 10;
    uint32_t SearchLayerM = 0;
    float DelayTimeForTrack = 0.1f;

private:
    BasicProjectile* ShotAt(size_t index) const;

    engine::SpawnRef<BasicProjectile> m_spawnedPro;
    Shots m_spawnedProList;
};
