#pragma once

#include "engine/ref.h"

#include <optional>

class InquisitorHand_PunchHand;

// How the Inquisitor's two fists agree on a clap. One asks and waits, the other answers when it is
// free; both go to their marks, and when both are there they are told to start.
class FistPairing {
public:
    using Fist = InquisitorHand_PunchHand;

    bool SendSyncRequestToOther(Fist& source); // when refused, the fist goes on alone
    void ReadyWait();                          // once by each fist
    void HandMoveToDefPosComplete();           // likewise
    void Cancel();

    std::optional<float> TakeCenterAtk(); // the height at which they meet, once for each clap

private:
    bool IsSecondToReport();
    template <class Call> void ForBoth(Call call) const;

    engine::SpawnRef<Fist> _askHand, _anotherHand;
    int m_ReadyHand = 0;
    bool m_AtkThisTime = false;
};
