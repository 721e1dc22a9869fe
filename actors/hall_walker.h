#pragma once

#include "actors/basic_obj.h"
#include "foundation/objects/ban_list.h"
#include "game/flow/level/neighbours.h"

// The mecha on foot in the hall of the born place, until the whole player takes its place: it
// arrives, walks where the movement stick leads it, and carries its weapons without firing them.
class HallWalker final : public BasicObj, public LevelPlayer {
public:
    static void Describe(engine::Fields<HallWalker>& fields);

    // What the camera follows: a little ahead, but never far out of the hall.
    engine::SceneObject& Sight() const { return *m_sight; }

    engine::SceneObject* PlayerObj() const override { return &Object(); }
    engine::Vec3 Position() const override { return Object().Position(); }
    engine::Vec3 EffectCenter() const override { return m_weapons->Position(); }

    void Move(engine::Vec2 direction) override;
    void TogglePlayerActionPermit(bool allow, engine::SceneObject& requester) override;
    void AssignNewPosition(engine::Vec3 position) override;
    void FaceRight() override { Face(1); }

    void HideCharacter() override { m_figure->SetActive(false); }
    void MoveInRenderSort() override { ToggleRenderSort(true); }
    void MoveOutRenderSort() override { ToggleRenderSort(false); }
    void ActionBeforeRespawn() override { HideCharacter(); }
    void OnStageComplete(PartOfGame, bool) override;

    void UpdateSpriteRenderSort(int order) override;
    void Step(); // a foot comes down

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    void Face(float side);
    void LookAhead();
    void SwingWeapons(engine::Vec2 push);

    float m_speed = 1;                         // units in a second, to the side or straight ahead
    engine::Ref<engine::SceneObject> m_figure; // all that is seen of it
    engine::Ref<engine::SceneObject> m_hull;   // mirrored when it walks to the left
    engine::Ref<engine::SceneObject> m_weapons;
    engine::Ref<engine::SceneObject> m_sight;
    engine::Vec2 m_leastSight;
    engine::Vec2 m_mostSight;
    std::vector<engine::Ref<engine::SpriteRenderer>> m_parts; // from the back to the front
    engine::Ref<engine::SceneObject> m_dust;
    engine::Ref<engine::SceneObject> m_stepSound;

    Kelvane::BanList m_bans;
    engine::Vec2 m_place;    // before the last step
    engine::Vec2 m_velocity; // in that step, whatever was in the way
    engine::Vec2 m_swing;    // of the weapons, away from where they hang
    engine::Vec2 m_swingVelocity;
};

// Brings it into the level.
class HallWorkshop final : public engine::Component, public LevelWorkshop {
public:
    static void Describe(engine::Fields<HallWorkshop>&) {}

    void CreatePlayer(const engine::SceneObject* robotFrame, engine::Vec3 position) override;
    void OnCreate() override { BecomeCurrent(); }
};
