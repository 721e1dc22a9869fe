#pragma once

#include "data/definitions/enums.h"
#include "engine/signal.h"

namespace engine {
class SceneObject;
}

// What the sound asks of the game around it. As it stands it answers for the title, where there is
// neither a level nor a player.
class AudioSurroundings {
public:
    struct Volumes {
        float global = 1;
        float bgm = 1;
        float se = 1;
    };

    engine::Signal<float> OnChangedTimeScale; // direct changes, not held requests
    engine::Signal<> OnLeaveDungeon;

    virtual ~AudioSurroundings() = default;
    virtual Volumes StoredVolumes() const { return {}; }
    virtual bool IsInMainLevel() const { return false; }
    virtual bool IsOngoing() const { return false; } // the level is being played
    virtual bool IsAtBornPlace() const { return false; }
    virtual ZoDirovu::DungeonLevel CurrentLevel() const { return ZoDirovu::DungeonLevel::Null; }
    virtual engine::SceneObject* Player() const { return nullptr; }
    virtual engine::SceneObject* MainCamera() const { return nullptr; }
};
