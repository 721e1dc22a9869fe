#pragma once

#include "data/tables/mecha_surroundings.h"
#include "game/audio/audio_surroundings.h"

// The game as the sound hears it.
class GameAroundAudio final : public AudioSurroundings {
public:
    GameAroundAudio();

    Volumes StoredVolumes() const override;
    bool IsInMainLevel() const override;
    bool IsOngoing() const override;
    bool IsAtBornPlace() const override;
    ZoDirovu::DungeonLevel CurrentLevel() const override;
    engine::SceneObject* Player() const override;
    engine::SceneObject* MainCamera() const override;

private:
    engine::ScopedConnection m_changedTimeScale;
    engine::ScopedConnection m_leaveDungeon;
};

// The game as the mechas know it.
class GameAroundMechas final : public ZoDirovu::Data::MechaSurroundings {
public:
    GameAroundMechas();

    ZoDirovu::Data::IMechaOwner* Player() const override;
    bool HasEnoughEmblems(int cost) const override;
    void AddEmblems(int count) override;

private:
    engine::ScopedConnection m_createdNewPlayer;
};
