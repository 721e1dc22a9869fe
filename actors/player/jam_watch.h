#pragma once

class Player;

// Notices that the mecha stands in a wall or on no ground, says so, and puts it back into its room.
class JamWatch {
public:
    void Step(const Player& player); // while it is free to walk in the dungeon
    void Reset() { *this = {}; }

private:
    static bool IfJammed(const Player& player);
    static void JamRescue(const Player& player);

    float m_LastJammedTime = 0;
    bool m_ShowToast = false; // it has been said
};
