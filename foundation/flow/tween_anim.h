#pragma once

#include "engine/routine.h"
#include "engine/scene_object.h"
#include "engine/tween/ease.h"

// Routines that move or scale an object to a target and then call back. Whoever starts one can stop
// it, and then nobody is called:
//     Start(TweenAnim::DoScaleX(Object(), 1, 0.1f, engine::Ease::Linear, onOpened, false));
// Axes that a routine leaves alone may be moved by others meanwhile.
namespace TweenAnim {

using Callback = std::function<void()>;

engine::Routine DoMove(engine::SceneObject& tran, engine::Vec3 target, float duration,
                       engine::Ease easeType, Callback onComplete = {});
engine::Routine DoMoveX(engine::SceneObject& tran, float target, float duration,
                        engine::Ease easeType, Callback onComplete = {});
engine::Routine DoMoveY(engine::SceneObject& tran, float target, float duration,
                        engine::Ease easeType, Callback onComplete = {});
engine::Routine DoScale(engine::SceneObject& tran, engine::Vec3 target, float duration,
                        engine::Ease easeType, Callback onComplete = {});
engine::Routine DoScaleX(engine::SceneObject& tran, float target, float duration,
                         engine::Ease easeType, Callback onComplete, bool effectByTimeScale);
engine::Routine DoScaleY(engine::SceneObject& tran, float target, float duration,
                         engine::Ease easeType, Callback onComplete, bool effectByTimeScale);

} // namespace TweenAnim
