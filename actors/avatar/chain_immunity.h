#pragma once

// Keeps a chain of stuns or knock-backs from holding an actor for ever: one too many, each soon
// after the one before, makes it immune for a while.
class ChainImmunity {
public:
    struct Rule {
        int allowedInChain;
        float window;     // seconds within which the next one prolongs the chain
        float immuneTime; // seconds
    };
    Rule rule;

    explicit ChainImmunity(Rule rule) : rule(rule) {}

    bool IsImmune() const { return m_immuneLeft > 0; }

    void Count() {
        if (IsImmune()) return;
        m_inChain = m_windowLeft > 0 ? m_inChain + 1 : 1;
        if (m_inChain <= rule.allowedInChain)
            m_windowLeft = rule.window;
        else {
            m_windowLeft = 0;
            m_immuneLeft = rule.immuneTime;
        }
    }
    void Pass(float seconds) {
        m_windowLeft -= seconds;
        m_immuneLeft -= seconds;
    }
    void Reset() { m_windowLeft = m_immuneLeft = 0; }

private:
    int m_inChain = 0;
    float m_windowLeft = 0;
    float m_immuneLeft = 0;
};
