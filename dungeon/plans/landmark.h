#pragma once

#include "actors/basic_obj.h"

// A piece of scenery with parts that move: the sprites below its base sprite lie just in front of
// that one, wherever the sort puts it.
class Landmark : public BasicObj {
public:
    void OnCreate() override;
    void UpdateSpriteRenderSort(int orderinlayer) override;

private:
    std::vector<engine::Ref<engine::SpriteRenderer>> m_parts;
};
