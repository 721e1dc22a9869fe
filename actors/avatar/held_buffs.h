#pragma once

#include "engine/clock.h"
#include "foundation/collections/live_list.h"

#include <array>

class Buff;
enum class TotalTypeOfBuff;
enum class TypeOfSpecialState;

using BuffList = Kelvane::LiveList<Buff>;

// The buffs that an actor carries, in the order in which they came, and the states they put it in.
class HeldBuffs {
public:
    // Each buff is in one of these,
    BuffList PropertyBuffList, PropertyDebuffList, HotBuffList, DotDebuffList;
    BuffList BehavLimitDebuffList, SpecialStateBuffList, AdditShieldBuffList;
    // and in these as well for as long as it chills, freezes, shuts down or knocks out.
    BuffList ColdSlowBuffList, FreezeBuffList, ShutDownBuffList, Lv2HitBackDebuffList;

    // A state holds while one of its buffs does.
    bool Invincible = false, UnStoppable = false;
    bool IgnoreForceMovement = false, IgnoreExplosion = false;
    BuffList MyInvincibleBuffList, MyUnstoppableBuffList, MyIgnoreFMBuffList, MyIgnoreEPBuffList;

    std::array<BuffList*, 7> ListsOfAllKinds();
    void SetHeldBy(TypeOfSpecialState state, Buff& buff, bool isHeld);
    // The lists are looked at only when the time of a buff may be up.
    void ExpectBuffToFinishAt(double time) { m_nextFinishTime = std::min(m_nextFinishTime, time); }

protected:
    ~HeldBuffs() = default;

    BuffList* ListOf(TotalTypeOfBuff kind); // absent for Null
    void File(Buff& buff);
    void Unfile(const Buff& buff);

    double m_nextFinishTime = engine::k_never;
};
