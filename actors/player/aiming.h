#pragma once

#include "engine/base/vec.h"
#include "engine/ref.h"

#include <memory>
#include <optional>

namespace engine {
class Line;
class SceneObject;
} // namespace engine

class Enemy;
class Joystick;
class Player;

// Tells in which direction the player aims now. Without an answer the last aim stays.
class AimStrategy {
public:
    virtual ~AimStrategy() = default;
    virtual std::optional<engine::Vec2> GetAimDirection() = 0;

    Player& Owner() const { return *m_owner; }
    void SetOwner(Player& owner) { m_owner = &owner; }

    template <class T> T* As() { return dynamic_cast<T*>(this); }

private:
    Player* m_owner = nullptr; // who holds this
};

// ---- By hand: the direction of a stick; while it rests, that of the mouse, or zero

class StickAimStrategy : public AimStrategy {
public:
    std::optional<engine::Vec2> GetAimDirection() final;

private:
    virtual const Joystick& Stick() const = 0;
    virtual engine::Vec2 AimAlong(engine::Vec2 way) const { return way; }
};

class FiringStickAimStrategy final : public StickAimStrategy {
    const Joystick& Stick() const override;
};

class ArmorSkillStickAimStrategy final : public StickAimStrategy {
    const Joystick& Stick() const override;
};

// Between fights, the weapon is lowered at a crate that stands ahead: shots would fly over it.
class PeaceModeStickAimStrategy : public StickAimStrategy {
    engine::Vec2 AimAlong(engine::Vec2 way) const final;
};

class MovementStickAimStrategy final : public PeaceModeStickAimStrategy {
    const Joystick& Stick() const override;
};

// The firing stick while it is dragged, else the way that the mecha walks.
class PeaceModeAimManuallyStrategy final : public PeaceModeStickAimStrategy {
    const Joystick& Stick() const override;
};

// ---- By itself: the whole way from the weapon's mount to an enemy

class AimAutomaticallyStrategy : public AimStrategy {
public:
    Enemy* LockedEnemy() const { return m_lockedEnemy.Get(); }
    void SetLockedEnemy(Enemy* enemy);
    virtual Enemy* SearchLockableEnemy() = 0;

protected:
    std::optional<engine::Vec2> WayToLockedEnemy() const;

private:
    engine::SpawnRef<Enemy> m_lockedEnemy;
};

class AimNearestEnemyStrategy final : public AimAutomaticallyStrategy {
public:
    std::optional<engine::Vec2> GetAimDirection() override;
    Enemy* SearchLockableEnemy() override;
};

// Locks the nearest enemy in view, and keeps it until it is lost or somebody searches again.
class ScreenViewAimLockStrategy final : public AimAutomaticallyStrategy {
public:
    static bool ValidTarget(const Enemy* enemy);

    std::optional<engine::Vec2> GetAimDirection() override;
    Enemy* SearchLockableEnemy() override;
};

// ---- Which strategy is asked

class AimControlComponent {
public:
    explicit AimControlComponent(Player& owner) : m_owner(owner) {}
    virtual ~AimControlComponent() = default;

    virtual AimStrategy& CurrentStrategy() = 0;

protected:
    Player& m_owner;
};

// The weapons aim in one way while enemies are in the room, and in another between fights.
class WeaponAimComponent final : public AimControlComponent {
public:
    explicit WeaponAimComponent(Player& owner);

    AimStrategy& CurrentStrategy() override;

    void SetAutoAim(bool isAuto); // chooses both strategies
    template <class T> void SetFightModeAimStrategy() { m_fightModeAimStrategy = Make<T>(); }
    template <class T> void SetPeaceModeAimStrategy() { m_peaceModeAimStrategy = Make<T>(); }

private:
    template <class T> std::unique_ptr<AimStrategy> Make() const {
        auto strategy = std::make_unique<T>();
        strategy->SetOwner(m_owner);
        return strategy;
    }

    std::unique_ptr<AimStrategy> m_fightModeAimStrategy;
    std::unique_ptr<AimStrategy> m_peaceModeAimStrategy;
};

// The armor's skill aims along its stick or at the mouse, else at the nearest enemy.
class ArmorSkillAimComponent final : public AimControlComponent {
public:
    explicit ArmorSkillAimComponent(Player& owner);

    AimStrategy& CurrentStrategy() override;

private:
    ArmorSkillStickAimStrategy m_manuallyAimStrategy;
    AimNearestEnemyStrategy m_autoAimStrategy;
};

// Outlines the part of the view in which enemies are locked.
class AutoAimAreaDrawer {
public:
    explicit AutoAimAreaDrawer(engine::SceneObject& rendererParent);

    bool Enable() const;
    void SetEnable(bool isShown);
    void Refresh();

private:
    engine::Ref<engine::Line> m_renderer;
};
