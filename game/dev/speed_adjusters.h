#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {
class Label;
class Slider;
} // namespace engine

class Buff;
class Enemy;

// Two sliders of the test panel. The value of each is that of a buff, which is given anew whenever
// it changes. Of each class the one that woke up last is the Adjuster.

// How fast the player fires.
class PlayerAtkSpdAdjuster : public engine::Component {
public:
    static inline engine::Ref<PlayerAtkSpdAdjuster> Adjuster;

    static void Describe(engine::Fields<PlayerAtkSpdAdjuster>& fields);

    static void AddBuff(); // tries again every second while there is no adjuster or no player
    static void RemoveBuff(Buff&, Enemy&) {} // no enemy has this one

    void OnCreate() override;
    void OnDestroy() override { TakeBuffBack(); }

private:
    void FollowSlider();
    void TakeBuffBack();

    engine::Ref<engine::Slider> AtkSpdSlider;
    engine::Ref<engine::SceneObject> AtkSpdBuff;
    engine::Ref<engine::Label> Lab_CurValue;

    engine::SpawnRef<Buff> m_SpawnedBuff;
};

// How fast all enemies walk.
class SpdAdjuster : public engine::Component {
public:
    static inline engine::Ref<SpdAdjuster> Adjuster;

    static void Describe(engine::Fields<SpdAdjuster>& fields);

    // Every enemy calls these as it comes and goes. Without an adjuster they do nothing.
    static void AddBuff(Enemy& enemy);
    static void RemoveBuff(const Enemy& enemy);

    void OnCreate() override;

private:
    struct Tracked {
        engine::SpawnRef<Enemy> enemy;
        engine::SpawnRef<Buff> buff;
    };

    void FollowSlider();

    engine::Ref<engine::Slider> SpdSlider;
    engine::Ref<engine::SceneObject> SpdBuff;

    std::vector<Tracked> m_tracked;
};
