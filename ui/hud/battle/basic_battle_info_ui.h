#pragma once

#include "ui/widgets/basic_single_button.h"

// A pooled piece of the HUD that belongs to something in the world.
class BasicBattleInfoUI : public BasicUI {
public:
    void InitBattleInfoUI(float scale) { Object().SetLocalScale({scale, scale, scale}); }
    void FollowAWorldPos(const engine::SceneObject* anchor) {
        if (anchor) Object().SetPlace(anchor->Position().XY());
    }
};
