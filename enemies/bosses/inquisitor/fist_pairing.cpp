/*
 * Brings two fists into step through the states it writes into them and one counter they share. A
 * request names the pair and decides who waits; reports then come in twos, and the second of each
 * two moves both fists on. Cancel returns both to normal and clears the counter.
 */
#include "enemies/bosses/inquisitor/fist_pairing.h"

#include "enemies/bosses/inquisitor/punch.h"
#include "engine/navigation/navigation.h"

using SyncState = InquisitorHand_PunchHand::SYNC_STATE;

template <class Call> void FistPairing::ForBoth(Call call) const {
    for (const auto& fist : {_askHand, _anotherHand})
        if (fist) call(*fist);
}

static bool IsFreeToPair(const InquisitorHand_PunchHand* fist) {
    return fist && fist->IsAlive() && !fist->SyncIsInCD() &&
           fist->SyncState != SyncState::MOVE_TO_START_POS &&
           fist->SyncState != SyncState::READY_TO_SYNC_ATK;
}

bool FistPairing::SendSyncRequestToOther(Fist& source) {
    const bool isFirstToAsk = m_ReadyHand == 0;
    if (isFirstToAsk) {
        _askHand = &source;
        _anotherHand = source.OtherFist();
    }
    if (!_anotherHand || (isFirstToAsk && !IsFreeToPair(_anotherHand.Get()))) {
        source.SyncState = SyncState::NORMAL;
        return false;
    }

    if (_anotherHand->SyncState == SyncState::WAITING_SYNC)
        _anotherHand->SyncState = source.SyncState = SyncState::MOVE_TO_START_POS;
    else
        _anotherHand->SyncState = SyncState::WAITING_SYNC;
    return true;
}

bool FistPairing::IsSecondToReport() {
    // The counter runs 0, 1, 0: the first report gives 1 and false, the second 0 and true. A fist
    // that reported twice would pass for both.
    m_ReadyHand = (m_ReadyHand + 1) % 2;
    return m_ReadyHand == 0;
}

void FistPairing::ReadyWait() {
    if (IsSecondToReport())
        ForBoth([](Fist& fist) { fist.SyncState = SyncState::MOVE_TO_START_POS; });
}

void FistPairing::HandMoveToDefPosComplete() {
    if (!IsSecondToReport()) return;

    ForBoth([](Fist& fist) { fist.SetStartSyncAtk(true); });
    m_AtkThisTime = false;
}

void FistPairing::Cancel() {
    ForBoth([](Fist& fist) {
        fist.SetStartSyncAtk(false);
        fist.SetAbleSyncAtk(false);
        fist.SyncState = SyncState::NORMAL;
        if (fist.IsWorking()) fist.MyAgent->SetEnabled(true);
    });
    // A lone report left from a broken pair would make the next pair's first one count as the
    // second.
    m_ReadyHand = 0;
}

std::optional<float> FistPairing::TakeCenterAtk() {
    const auto& fist = _askHand ? _askHand : _anotherHand;
    // The fist is tested first, so a call without one leaves the clap untaken.
    if (!fist || std::exchange(m_AtkThisTime, true)) return std::nullopt;
    return fist->Position().y;
}
