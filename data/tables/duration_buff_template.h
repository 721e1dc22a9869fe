#pragma once

namespace ZoDirovu::Data {

// What can be tuned on a buff that acts again and again for some time.
class IDurationBuffTemplate {
public:
    virtual ~IDurationBuffTemplate() = default;
    virtual void SetValuePerHop(float value) = 0;
    virtual void SetBreakTime(float seconds) = 0; // between two hops
    virtual void SetDurationTime(float seconds) = 0;
    virtual void SetSuperpositionMaxTimes(int layers) = 0;
};

} // namespace ZoDirovu::Data
