#pragma once

#include "projectiles/basic_projectile.h"

// A shot that neither moves nor is sorted, and is gone the moment it ends.
class NonSpritePro : public BasicProjectile {
public:
    void ChangeRenderSortIndex(int) override {}
    void EnterTheEndOfPro(TypeOfProEndLife endLifeType) override;

protected:
    void ProjectileMovement() override {}
    void AssignRenderSortIndex() override {}
};

// A standing zone that hurts all who are inside at intervals, and stops hostile bullets. Its
// collider belongs on the layer EffectObjArea, or ray shots won't see it.
class FixedMeleeRange : public NonSpritePro {
public:
    static void Describe(engine::Fields<FixedMeleeRange>& fields);

    void Hide();
    bool StopsBullets() const override { return IsWorking(); }

    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override;
    void OnTriggerExit(engine::Collider& other) override;

    float DamageBreak = 0.5f; // seconds in which somebody is inside

protected:
    bool LooksForShots() const override { return true; }
    void Touch(engine::Collider& other) override;

private:
    float m_breakTimer = 0;
    std::vector<engine::SpawnRef<BasicAvatar>> m_targetList;
};

// A blow of the gorilla. The rocks that it hits fly by its kind.
class RobGorillaMeleePro : public NonSpritePro {
public:
    enum class TypeOfGorillaMelee { Swoop, Swing01, Swing02, RotateDash };

    static void Describe(engine::Fields<RobGorillaMeleePro>& fields);

    TypeOfGorillaMelee GorillaMeleeType{};
};

// A shot of the mecha's shoulder gun.
class CrossFirePro : public BasicProjectile {};
