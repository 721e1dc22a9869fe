#pragma once

#include "world/basic_gizmos.h"

// A piece of scenery that is taller than the mecha, and lets it and its enemies shine through. The
// sprites below its base sprite are its moving parts, and lie just in front of it wherever the sort
// puts it.
class Landmark : public BasicGizmos {
public:
    void OnCreate() override;
    void UpdateSpriteRenderSort(int orderinlayer) override;

private:
    bool HidesSomebody() const;

    std::vector<engine::Ref<engine::SpriteRenderer>> m_parts;
};
