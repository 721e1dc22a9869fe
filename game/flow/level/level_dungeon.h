#pragma once

#include "data/definitions/enums.h"
#include "engine/ref.h"
#include "engine/routine.h"

// Where a launch leads: through the generator's sub-levels, or onto the practice range.
class LevelDungeon {
public:
    static LevelDungeon* Current() { return s_current.Get(); } // absent outside of the main level

    virtual ZoDirovu::DungeonLevel CurrentLevel() const = 0; // Null before the first one

    virtual engine::Task<> Create() = 0;    // the next sub-level
    virtual void StageOnStartingRoom() = 0; // and lifts the curtain when it is ready
    virtual void Reset() = 0;               // the run is over

protected:
    ~LevelDungeon() = default;
    void BecomeCurrent() { s_current = this; }

private:
    static inline engine::Ref<LevelDungeon> s_current;
};
