#pragma once

#include "data/definitions/enums.h"
#include "engine/routine.h"
#include "engine/scene_object.h"

// What the main level needs of a part of the game that a scene may lack or replace: its dungeon is
// the generator's or the range. A part takes its place with BecomeCurrent(); where none has, an
// idle one answers.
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

class LevelDungeon : public Neighbour<LevelDungeon> {
public:
    virtual void Reset() {} // other levels in another order
    virtual engine::Task<> Create() { return engine::Task<>::Done(); } // the next sub-level
    virtual void StageOnStartingRoom() {}
    virtual void ToggleAllTransferActionPermit(bool /*allow*/) {}
    virtual ZoDirovu::DungeonLevel CurrentLevel() const { return ZoDirovu::DungeonLevel::Null; }
};

class LevelDialog : public Neighbour<LevelDialog> {
public:
    virtual bool IsInDialog() const { return false; }
};
