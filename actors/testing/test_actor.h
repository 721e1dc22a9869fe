/*
 * A bare actor for tests, with plain rules for damage, healing and death in place of a full
 * character. Initialising derives its current maxima and fills its points; a hit is scaled, split
 * between shield and structure, and then leads either to death or to the passives for being hurt.
 */
#pragma once

#include "actors/avatar/basic_avatar.h"

// An actor with nothing but points: no tree, no parts, no looks. It stays where it has died.
class TestActor : public BasicAvatar {
public:
    // Counts the deaths that really took place.
    int deaths = 0;

    void InitAvatar() override {
        BasicAvatar::InitAvatar();
        EffectOnMoveSpeed();
        EffectOnDmgVoidRate();
        EffectOnMaxShieldV();
        EffectOnMaxStructV();
        // The points are filled from the current maxima, so the effects above have to be worked
        // out first.
        SetShieldValue(CurMaxShieldV);
        SetStructValue(CurMaxStructV);
        CalculateHPRate();
        CharacterInitCompleted = true;
    }

    void Hurt(const SourceRef& source, const HitInfo& hit) override {
        if (IsDying()) return;
        BasicAvatar::Hurt(source, hit);
        const int damage = CheckHurtRateBySpecificPAb(hit.damage);
        // A void rate of 0.2 turns 10 damage into 8.
        FinalHurtVThisTime = engine::RoundToInt((1 - CurDamageVoidRate) * float(damage));
        // With 8 damage and a shield of 3, the shield takes 3 and the structure 5. OnlyStruct
        // passes the shield by, and with OnlyShield the remaining 5 are lost.
        const int onShield = hit.type == TypeOfDmgOrHeal::OnlyStruct
                                 ? 0
                                 : std::min(FinalHurtVThisTime, ShieldValue());
        SetShieldValue(ShieldValue() - onShield);
        if (hit.type != TypeOfDmgOrHeal::OnlyShield)
            SetStructValue(StructValue() - (FinalHurtVThisTime - onShield));
        CalculateHPRate();

        if (hit.triggersPassives && AvaHurtMeThisTime)
            AvaHurtMeThisTime->TriggerOnDmgAvaPAb(*this, FinalHurtVThisTime, hit.position);
        // A fatal hit does not trigger the passives for being hurt; those of the attacker have had
        // their turn already.
        if (StructValue() < 1)
            Death();
        else if (hit.triggersPassives)
            TriggerOnHurtPAb(source, FinalHurtVThisTime);
    }

    void BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value) override {
        BasicAvatar::BeHealed(source, healType, value);
        // Healing stops at the current maximum, and what exceeds it does not spill over to the
        // other kind of points.
        if (healType == TypeOfDmgOrHeal::OnlyShield)
            SetShieldValue(std::min(ShieldValue() + value, CurMaxShieldV));
        else
            SetStructValue(std::min(StructValue() + value, CurMaxStructV));
    }

    void Death() override {
        // Checked first, so a refused death neither counts nor triggers passives.
        if (!CanDie()) return;
        BasicAvatar::Death();
        deaths++;
        TriggerOnDeathPAb();
        EnterDyingInLogic();
    }
};
