#pragma once

#include "actors/avatar/avatar_types.h"
#include "data/definitions/enums.h"
#include "world/interactive/interactive_obj.h"

// Heals a share of the mecha's points and is gone. It has to be spawned, not placed.
class RepairPackage : public InteractiveObj {
public:
    static void Describe(engine::Fields<RepairPackage>& fields);

    TypeOfDmgOrHeal PackageHealType = TypeOfDmgOrHeal::Normal; // chooses among the rates
    float TotalHealRate = 0, StructHealRate = 0, ShieldHealRate = 0;

    void UpdateSpriteRenderSort(int) override; // it lies on the floor

protected:
    void ActualInteractFunc() override;

private:
    int HealValueFor(const Player& player) const;

    engine::Ref<engine::SceneObject> HealEffectPre;
    engine::Ref<engine::SpriteRenderer> EffectSprite; // its glow
};

// Pays at every use.
class CurrencyHeapLoot : public InteractiveObj {
public:
    static void Describe(engine::Fields<CurrencyHeapLoot>& fields);

    void InitCurrencyHeap(ZoDirovu::CurrencyType type, int num);

protected:
    void ActualInteractFunc() override;

private:
    ZoDirovu::CurrencyType CurrencyType{};
    int CurrencyNum = 0;
    engine::Ref<engine::SceneObject> SynMetalSprite, SecDataSprite;
};
