#pragma once

#include "world/interactive/interactive_obj.h"

// What all people have in common, whether they talk or not: a body of several sprites, which hang
// below the base sprite and are sorted as one.
class Figure : public InteractiveObj {
public:
    void UpdateSpriteRenderSort(int orderinlayer) override;
    void OnCreate() override;

protected:
    void Retire(); // it can't be used any more in this life

private:
    std::vector<engine::Ref<engine::SpriteRenderer>> m_bodySprites;
};
