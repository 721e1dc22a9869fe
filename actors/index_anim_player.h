#pragma once

#include <string_view>

namespace engine {
class Animator;
}

// An owner with several animators, which abilities and actions address by number.
class IIndexAnimPlayer {
public:
    virtual engine::Animator* PartAnimator(int index) const = 0; // absent beyond its list
    virtual void PlayTargetAnim(int index, std::string_view clip) = 0;

protected:
    ~IIndexAnimPlayer() = default;
};
