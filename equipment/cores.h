/*
 * Declares the cores as kinds of BasicCore. A core with an effect of its own overrides
 * StartOwnEffect to begin it, SpecialUnloadAction to undo it, or both, and Describe lists the
 * fields that set it up. The rest add no code, so they differ in type and template alone.
 */
#pragma once

#include "equipment/basic_core.h"

class Buff;

// ---- Cores with an effect of their own

// Brings one more passive, which launches a shot.
class CoreTriLaunchSinglePro : public BasicCore {
public:
    static void Describe(engine::Fields<CoreTriLaunchSinglePro>& fields);

private:
    void StartOwnEffect() override;

    // May be empty: StartOwnEffect then activates nothing.
    engine::Ref<engine::SceneObject> TriggerLaunchProPAbPre;
};

// Makes the mecha faster.
class CoreMessager final : public BasicCore {
public:
    static void Describe(engine::Fields<CoreMessager>& fields);

    void SpecialUnloadAction() override;

private:
    void StartOwnEffect() override;

    engine::Ref<engine::SceneObject> SpdBuffPre;
    // Handed to the buff as its effectValue.
    float SpdUpInNormal = 0;
    // Filled by StartOwnEffect and passed to EndBuff on unloading, so that the buff goes with its
    // core.
    engine::SpawnRef<Buff> m_NormalSpdBuff;
};

// Its passive slows the world down, which must not outlast it.
class CoreFocus final : public BasicCore {
public:
    void SpecialUnloadAction() override;
};

// ---- Cores that are all in their template

class CoreJusticeDefend final : public CoreTriLaunchSinglePro {};
// Not final, unlike the plain cores below, because CoreHeatThirst derives from it.
class CoreTriDissHeat : public BasicCore {};
class CoreHeatThirst final : public CoreTriDissHeat {};
class CoreBackflow final : public BasicCore {};
class CoreBlackhole final : public BasicCore {};
class CoreBlueShift final : public BasicCore {};
class CoreBomberbot final : public BasicCore {};
class CoreC2H8N2 final : public BasicCore {};
class CoreCatalyst final : public BasicCore {};
class CoreDefence final : public BasicCore {};
class CoreEmergRes final : public BasicCore {};
class CoreEngineer final : public BasicCore {};
class CoreExtinguisher final : public BasicCore {};
class CoreH2O2 final : public BasicCore {};
class CoreKiller final : public BasicCore {};
class CoreLED final : public BasicCore {};
class CorePWUp final : public BasicCore {};
class CoreRedShift final : public BasicCore {};
class CoreSH final : public BasicCore {};
class CoreSkilledShield final : public BasicCore {};
class CoreSolo final : public BasicCore {};
class CoreSpoils final : public BasicCore {};
class CoreTransPort final : public BasicCore {};
class TestCore02My final : public BasicCore {};
