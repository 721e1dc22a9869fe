#pragma once

#include "foundation/objects/scene_base.h"

namespace Kelvane {

namespace UI {

// What the interface asks of the scene in which the game is played. The script of that scene has
// this among its bases; in other scenes there is no main level.
class IMainLevel {
public:
    static inline engine::Signal<> OnEnterBornPlace; // before it is staged
    static inline engine::Signal<> OnEnteredBornPlace;
    static inline engine::Signal<> OnEnterDungeon;

    static IMainLevel* Current() { return SceneBase::GetCurrent<IMainLevel>(); }

    virtual ~IMainLevel() = default;
    // Full-screen windows hide it, so it needs not be drawn behind them.
    virtual void ToggleMainView(bool isShown) = 0;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
