#pragma once

#include "npc/basic_npc.h"

namespace Kelvane::UI {
class Window;
}
namespace ZoDirovu::Scene {
enum class LeaveDungeonReason;
}

// One of the hall's people, whom the player meets again after every run. The first talk after a
// lost or a won one is about that; all others come from DialogGroup, where its first introduces him
// to a new player. None comes again before the others of its kind have had their turn.
class BornPlaceNPC : public BasicNPC {
public:
    static void Describe(engine::Fields<BornPlaceNPC>& fields);
    void OnCreate() override;

protected:
    void ActualInteractFunc() override;
    void ReCheck(); // the player, who may stand in it already, is noticed anew

private:
    void ShuffleTalks();
    void ChooseNextTalk();

    std::vector<Graph> m_afterDefeat, m_afterVictory;

    ZoDirovu::Scene::LeaveDungeonReason m_lastRun{}; // until it has been talked about
    bool m_isShuffled = false;
};

// Holds the player from the first word until its window has closed, or until the talk is over
// without it.
class WindowKeeperNPC : public BornPlaceNPC {
public:
    void OnTalkEnd() override;

protected:
    enum class Camera { Stays, GoesToFocus };

    // For Listen: whoever raises that event opens it.
    void Keep(Kelvane::UI::Window& window, std::string event, Camera camera);

    void ActualInteractFunc() override;
    void SpeakUp(const Graph& graph, const engine::Picture* icon) override;
    virtual void HoldPlayer();
    virtual void ReleasePlayer();

private:
    bool IsOpen() const;
    void Open(Camera camera);
    void HandleOnClosedWindow();

    engine::Ref<Kelvane::UI::Window> m_window;
    bool m_holdsPlayer = false;
    bool m_holdsCamera = false;
};
