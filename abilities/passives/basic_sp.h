#pragma once

#include "engine/component.h"

namespace Spell {

// A readiness flag with a clock, apart from all abilities. The clock runs only once the skill has
// been started and somebody has said that its cooldown is not over.
class BasicSP : public engine::Component {
public:
    static void Describe(engine::Fields<BasicSP>& fields);

    bool IsSkillReady() const { return m_isSkillReady; }
    bool IsCdTimeOver() const { return m_isCDEnd; }
    void SetIsCdTimeOver(bool isOver) { m_isCDEnd = isOver; }

    void StartSkill() { m_isSkillReady = false; }
    virtual void Reset() { m_isSkillReady = true; }

    void OnSpawned(engine::Pool&) override { m_isSkillReady = true; }
    void OnFrame() override;

    float CDTime = 0;

private:
    bool m_isSkillReady = true;
    bool m_isCDEnd = true;
    float m_cdTimer = 0;
};

} // namespace Spell
