#pragma once

#include "engine/drawing/picture.h"
#include "engine/routine.h"
#include "engine/signal.h"

#include <optional>

namespace engine {
class Animator;
class Image;
class Label;
} // namespace engine

namespace Kelvane::Utility {

namespace UiExtensions {

// These actions and no others, in this order.
void OverrideListener(engine::Signal<>& click, const std::vector<std::function<void()>>& actions);

// When it is there; at once, as a rule.
void SetSprite(engine::Image& image, engine::Ref<const engine::Picture> sprite);
void SetSprite(engine::Image& image, engine::Task<const engine::Picture*> sprite);

} // namespace UiExtensions

namespace RichTextExtensions {

// When the text is there.
void SetText(engine::Label& label, engine::Task<std::string> text);

} // namespace RichTextExtensions

namespace AnimatorExtensions {

// In seconds, of the first clip whose name ends like this.
std::optional<float> GetClipLength(const engine::Animator& animator, std::string_view clipName);

} // namespace AnimatorExtensions

namespace AndroidUtil {

// A few words that vanish by themselves.
void ShowToast(std::string_view text);

} // namespace AndroidUtil

} // namespace Kelvane::Utility

namespace Kelvane {
using namespace Utility;
}
