#pragma once

#include "engine/base/vec.h"
#include "engine/routine.h"

namespace engine {
class SceneObject;
}

class DungeonRoom;

// Takes the player from one place to another, as a variable of the routine that tells the way:
//     if (Carrying::IsUnderWay()) co_return;
//     Carrying carrying(Object(), {.map = true});
//     carrying.Vanish();
//     co_await carrying.LookAhead(place, room);
//     carrying.Appear(place);
//     carrying.Enter(room);
// It bans the player's actions and the camera's following in the name of the carrier, and lifts
// all its bans when the routine ends in any way.
class Carrying {
public:
    struct AlsoBans {
        bool map = false; // which is closed, too
        bool weaponMarker = false;
    };

    // There is one at a time: whoever would begin another one asks first.
    static bool IsUnderWay() { return s_underWay > 0; }
    // The whole way of the map's transport, and of the portal to a boss. The room may be absent.
    static engine::Routine Beam(engine::Ref<engine::SceneObject> carrier, engine::Vec3 place,
                                engine::Ref<DungeonRoom> entered);

    Carrying(engine::SceneObject& carrier, AlsoBans bans);
    ~Carrying() { End(); }
    Carrying(const Carrying&) = delete;

    void Hide(); // below the floor
    void Show(); // at the end at the latest
    // Both with the beam and its sound. Who has appeared is still to be shown.
    void Vanish();
    void Vanish(engine::Vec3 beamPlace);
    void Appear(engine::Vec3 place) const;
    // A second, in the middle of which the camera jumps there.
    engine::Routine LookAhead(engine::Vec3 place, engine::Ref<DungeonRoom> room) const;

    // A player who has died on the way stays where it fell, and enters no room.
    void PutDown(engine::Vec3 place) const;
    void Enter(DungeonRoom* room) const;

    void End(); // before the routine does

private:
    static bool IsAboard();
    void TogglePermits(bool allow) const;

    static inline int s_underWay = 0;

    engine::Ref<engine::SceneObject> m_carrier;
    AlsoBans m_bans;
    bool m_hidesThePlayer = false;
    bool m_hasEnded = false;
};
