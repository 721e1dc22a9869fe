#pragma once

#include "engine/component.h"
#include "game/flow/level/level_dungeon.h"

namespace engine {
struct Grading;
struct SceneSource;
} // namespace engine

class RangeRoom;

// The practice range: a dungeon of one room, in which anything can be tried out against anybody.
class Range : public engine::Component, public LevelDungeon {
public:
    static void Describe(engine::Fields<Range>& fields);

    static RangeRoom* Room(); // absent while the player is at home

    void Reset() override;
    engine::Task<> Create() override;
    void StageOnStartingRoom() override;
    ZoDirovu::DungeonLevel CurrentLevel() const override;

    void ReplaceTheDungeon() { BecomeCurrent(); } // every launch leads here from now on

private:
    engine::Routine Arrive();

    engine::Ref<RangeRoom> m_roomTemplate;
    engine::Ref<engine::SceneObject> m_testPanelTemplate;
    engine::Ref<engine::SceneObject> m_desk; // its button, on the player's screen

    engine::Ref<RangeRoom> m_room;
    engine::Ref<engine::SceneObject> m_testPanel;
    engine::Ref<const engine::Grading> m_lightAtHome;
    engine::RoutineHandle m_arrival;
};

// Past title and hall, straight onto the range, where the orders of the command line are obeyed.
engine::SceneSource RangeScene();
engine::SceneSource DungeonScene(); // likewise, into a run
