#pragma once

#include <vector>

class DungeonRoom;

// Somebody who lives in a room, as the room sees them. Rooms skip those who are absent.
class RoomNPC {
public:
    virtual void InitTheNPC(DungeonRoom& home) = 0; // in each life of the room
    virtual void ActiveNPC() = 0;                   // the player is there
    virtual void InactiveNPC() = 0;
    virtual void HideNPC() = 0; // for the rest of this life

protected:
    ~RoomNPC() = default;
};

// ... and sells equipment.
class RoomMerchant : public RoomNPC {
public:
    virtual std::vector<int> LastTimeRemainedEIDList() const = 0;
    virtual void RestoreStock(const std::vector<int>& ids) = 0; // as if it had been visited

protected:
    ~RoomMerchant() = default;
};
