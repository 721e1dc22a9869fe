#pragma once

#include "data/definitions/enums.h"
#include "engine/routine.h"
#include "engine/scene_object.h"

class DungeonRoom;

// What the main level needs of the parts of the game that other folders build, and nothing more.
// A part takes its place with BecomeCurrent(); until then an idle one answers, so that the road
// from the title to the born place and back is whole without it.
template <class T> class Neighbour {
public:
    static T& Current() {
        static T idle;
        return s_current ? *s_current : idle;
    }
    static T* Find() { return s_current.Get(); } // absent when there is only the idle one
    virtual ~Neighbour() = default;

protected:
    void BecomeCurrent() { s_current = static_cast<T*>(this); } // from the component's OnCreate

private:
    static inline engine::Ref<T> s_current;
};

enum class PartOfGame { AtBornPlace, InDungeon };

// Carries the player between cleared rooms.
class LevelTransportMachine {
public:
    virtual ~LevelTransportMachine() = default;
    virtual DungeonRoom* Room() const = 0;
    virtual engine::Vec3 TransportPoint() const = 0;
    virtual void RecordLastPosAndRoom(engine::Vec3 position, DungeonRoom* room) = 0;
};

class LevelDungeon : public Neighbour<LevelDungeon> {
public:
    virtual void Reset() {} // other levels in another order
    virtual engine::Task<> Create() { return engine::Task<>::Done(); } // the next sub-level
    virtual void StageOnStartingRoom() {}
    virtual void ToggleAllTransferActionPermit(bool /*allow*/) {}
    virtual ZoDirovu::DungeonLevel CurrentLevel() const { return ZoDirovu::DungeonLevel::Null; }
};

class LevelMap : public Neighbour<LevelMap> {
public:
    virtual void RecreateElements() {}
    virtual void Close() {}
    virtual void ShowWholeMap() {}
    virtual void HideUnexploredRoom() {}
    virtual void ClearShowBans() {}
    virtual void ToggleShowPermit(bool /*allow*/, engine::SceneObject& /*requester*/) {}
};

class LevelMenus : public Neighbour<LevelMenus> {
public:
    virtual void ShowContinueMenu() {}
};

// Something that the player can stand by and use.
class LevelInteractiveObj {
public:
    virtual ~LevelInteractiveObj() = default;
    virtual void OnBeInteracted() = 0;
    virtual void ExitInteract() = 0;
    virtual void MeetThePlayerAnew() = 0; // switches its trigger off and on
};

class LevelDialog : public Neighbour<LevelDialog> {
public:
    virtual bool IsInDialog() const { return false; }
};

// The window in which the player works on the mecha.
class LevelModifier : public Neighbour<LevelModifier> {
public:
    virtual void Enter() {}
};

class LevelLoot : public Neighbour<LevelLoot> {
public:
    virtual void ForgetLootBoxes() {}
    virtual void RecycleLootBoxes() {}
};

enum class InformationRecorderStatus { Idle, Recording, Pause, End };

// What happened in one run.
class RoundRecorder {
public:
    virtual ~RoundRecorder() = default;
    virtual InformationRecorderStatus Status() const = 0;
    virtual void StartRecord() = 0;
    virtual void EndRecord(bool isGameClear) = 0;
};

// Makes what there is anew in each run.
class LevelWorkshop : public Neighbour<LevelWorkshop> {
public:
    virtual std::unique_ptr<RoundRecorder> CreateRecorder() { return nullptr; }
};
