/*
 * Adds up frame time while neither flag is set, and at CDTime clears the clock and calls Reset.
 */
#include "abilities/passives/basic_sp.h"

#include "engine/fields.h"

void Spell::BasicSP::Describe(engine::Fields<BasicSP>& fields) { fields.Add<&BasicSP::CDTime>(); }

void Spell::BasicSP::OnFrame() {
    if (m_isSkillReady || m_isCDEnd) return;

    if (m_cdTimer < CDTime) {
        m_cdTimer += FrameTime();
    } else {
        m_cdTimer = 0;
        m_isCDEnd = true;
        Reset();
    }
}
