/*
 * Small helpers for the interface: they replace click listeners, fill images and labels once their
 * content has loaded, look up clip lengths and show a short message. Both loading helpers start a
 * coroutine and return without waiting for it.
 */
#include "foundation/objects/ui_extensions.h"

#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/flow/asset_util.h"

namespace Kelvane::Utility {

void UiExtensions::OverrideListener(engine::Signal<>& click,
                                    const std::vector<std::function<void()>>& actions) {
    click.Clear();
    for (const auto& action : actions) click.Connect(action);
}

void UiExtensions::SetSprite(engine::Image& image, engine::Task<const engine::Picture*> sprite) {
    // The lambda captures nothing on purpose: captures would die with the lambda at the end of
    // this statement, while parameters live in the coroutine until it ends.
    [](engine::Ref<engine::Image> shown,
       engine::Task<const engine::Picture*> loading) -> engine::Task<> {
        const engine::Picture* loaded = co_await loading;
        // The image may have been destroyed during the wait; its Ref is then null and the picture
        // is dropped.
        if (shown) shown->SetPicture(loaded);
    }(&image, std::move(sprite));
}
void UiExtensions::SetSprite(engine::Image& image, engine::Ref<const engine::Picture> sprite) {
    SetSprite(image, AAExtensions::GetAssetAsync(std::move(sprite)));
}

void RichTextExtensions::SetText(engine::Label& label, engine::Task<std::string> text) {
    [](engine::Ref<engine::Label> shown, engine::Task<std::string> loading) -> engine::Task<> {
        const std::string loaded = co_await loading;
        if (shown) shown->SetText(loaded);
    }(&label, std::move(text));
}

std::optional<float> AnimatorExtensions::GetClipLength(const engine::Animator& animator,
                                                       std::string_view clipName) {
    // Without a controller, or without a matching clip, the result is empty.
    if (const auto* controller = animator.Controller())
        for (const engine::AnimationClip* clip : controller->Clips())
            if (clip->Name().ends_with(clipName)) return clip->Length();
    return {};
}

void AndroidUtil::ShowToast(std::string_view text) {
    engine::World::Current().Get<engine::Application>().ShowMessage(text);
}

} // namespace Kelvane::Utility
