#pragma once

#include "enemies/actor/behav_avatar.h"
#include "engine/animation/animator.h"

// A second base for an enemy whose parts have animators of their own, which its abilities address
// by number. It describes the list itself: `fields.AddAs<&Kind::m_partAnimators>("WPartAnimList")`.
class PartAnimators : public IIndexAnimPlayer {
public:
    // A number beyond the list is ignored.
    void PlayTargetAnim(int index, std::string_view clip) final {
        if (engine::Animator* animator = PartAnimator(index)) animator->Play(clip);
    }
    engine::Animator* PartAnimator(int index) const final {
        return size_t(index) < m_partAnimators.size() ? m_partAnimators[size_t(index)].Get()
                                                      : nullptr;
    }

protected:
    ~PartAnimators() = default;

    void PlayOnAllParts(std::string_view clip) {
        for (const auto& animator : m_partAnimators) animator->Play(clip);
    }

    std::vector<engine::Ref<engine::Animator>> m_partAnimators;
};
