#pragma once

#include "engine/ref.h"

namespace engine {
class SceneObject;
}

class BasicObj;

// What things on the stage and the cameras ask of the level around them. The one that was created
// last counts; without any, nothing is sorted and no camera follows.
class StageLevel {
public:
    static StageLevel* Current() { return s_current.Get(); }

    virtual void AddToRenderSortList(BasicObj& obj) = 0;
    virtual void RemoveFromRenderSortList(BasicObj& obj) = 0;
    virtual int ShadowRenderSort() const { return -1; }

    virtual bool IsOngoing() const = 0;
    virtual bool IsOnPause() const = 0;     // the player is dying
    virtual bool IsScreenShake() const = 0; // a setting
    virtual engine::SceneObject* PlayerObj() const = 0;

    // Bans count: each requester lifts as many as it has placed.
    virtual void TogglePlayerActionPermit(bool allow, engine::SceneObject& requester) = 0;
    virtual void ToggleWeaponRotHUDByGo(bool allow, engine::SceneObject& requester) = 0;

protected:
    ~StageLevel() = default;
    void BecomeCurrent() { s_current = this; } // from the component's OnCreate

private:
    static inline engine::Ref<StageLevel> s_current;
};
