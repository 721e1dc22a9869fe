/*
 * Registers the five scene classes of the range with the engine.
 */
#include "game/register.h"

#include "engine/fields.h"
#include "game/range/range.h"
#include "game/range/range_desk.h"
#include "game/range/range_room.h"

void RegisterRange() {
    engine::RegisterClasses<Range, RangeRoom, RangeTarget, RangeDesk, RangeDeskButton>();
}
