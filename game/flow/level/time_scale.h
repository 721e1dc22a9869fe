#pragma once

#include "engine/ref.h"

#include <vector>

enum class ETypeOfTimeChange { BulletTime, Multip };

// How fast the game runs. Of all that want bullet time the slowest wins; factors multiply with it.
// Each requester withdraws what it has asked for.
class TimeScaleRequests {
public:
    void Place(engine::Identity source, float value, ETypeOfTimeChange type);
    void Withdraw(engine::Identity source, float value, ETypeOfTimeChange type);

    // Whatever is requested, until the next request or withdrawal; 0 holds until it is set anew.
    void SetDirectly(float scale);

private:
    struct BulletTime {
        engine::Identity source;
        float value;
    };
    void Apply() const;

    std::vector<BulletTime> m_TimeChangeRequList; // one for each source
    std::vector<float> m_factors;
    bool m_isStopped = false;
};
