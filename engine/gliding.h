#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

namespace engine {

// Physics steps and pictures keep different time: what moves in steps alone stands still in one
// picture and jumps in the next. An object with this component is seen on the way between its last
// two steps. It stands there from the late hooks to the end of the frame; everybody else finds it
// where the steps have left it.
class Gliding : public Component {
public:
    static void Describe(Fields<Gliding>&) {}

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Glides;

    Vec2 Place() const;
    Vec2 Put(Vec2 place); // tells where it then is, to the last digit
    void StepIsOver();
    void Show();
    void PutBack();

    Vec2 m_before, m_after; // the last step
    Vec2 m_shown;
};

} // namespace engine
