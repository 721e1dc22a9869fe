#pragma once

#include "engine/tween/tween.h"
#include "npc/hall/born_place_npc.h"

class ArmsDealerNPC final : public WindowKeeperNPC {
    void Listen() override;
};

// Has the mecha walk into his court, and back out of it when the business is done. He also paints.
class MechaSellerNPC final : public WindowKeeperNPC {
public:
    static constexpr float k_playerMoveTime = 0.6f;
    static constexpr float k_camReturnToPlayerTime = 0.2f;

    static void Describe(engine::Fields<MechaSellerNPC>& fields);

private:
    void Listen() override;
    void OnPlayerStandBy() override;
    void OnPlayerWalkAway() override;
    void HoldPlayer() override;
    void ReleasePlayer() override;
    static void Paint(uint32_t skin);

    Graph m_paints;
    engine::Ref<engine::SceneObject> m_PlayerInCourtPosition, m_PlayerOutCourtPosition;
    engine::Tween m_walkingOut;
};

// These two keep the one window of the modules.
class PeripheralModuleNPC : public WindowKeeperNPC {
    void Listen() override;
};
class UnlockTalentNPC final : public PeripheralModuleNPC {};

class MissionCenterNPC final : public BornPlaceNPC {
    void Listen() override;
    void OnPlayerStandBy() override;
    void OnPlayerWalkAway() override;
};

// These two have no panel to open, and only talk.
class UnlockGearNPC final : public BornPlaceNPC {
public:
    static void Describe(engine::Fields<UnlockGearNPC>& fields);

private:
    void Listen() override;
};

class TechgradeNPC final : public BornPlaceNPC {
public:
    static void Describe(engine::Fields<TechgradeNPC>& fields);
    void OpenPanel() {}

private:
    void Listen() override;
    void Recheck() { ReCheck(); }
};
