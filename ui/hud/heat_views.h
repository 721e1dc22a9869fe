#pragma once

#include "actors/player/player_types.h"
#include "ui/framework/views.h"

namespace engine {
class Image;
} // namespace engine
namespace Kelvane::UI {
class Gauge;
}

class BasicWeapon;
enum class StateOfHeat;

// Shows something of the weapon in the player's hand. It looks in every frame: heat changes in
// nearly all of them, and so nothing is missed while it is hidden.
class IWeaponStateDataView : public Kelvane::DataView<engine::Ref<BasicWeapon>> {
public:
    BasicWeapon* RelativeWeapon() const { return ViewData().Get(); }
    bool ValidateData(const engine::Ref<BasicWeapon>& weapon) const override {
        return bool(weapon);
    }

    void OnLateFrame() override;

protected:
    bool IsWeapon(StateOfHeat state) const;
};

// Fills with the heat and grows ever more urgent; runs down while the weapon recovers.
class WeaponHeatGauge : public IWeaponStateDataView {
public:
    static void Describe(engine::Fields<WeaponHeatGauge>& fields);

    void RefreshView() override;
    void ShowHeat(StateOfHeat state, float rate);

private:
    engine::Ref<Kelvane::UI::Gauge> m_overHeatGauge;
};

// The picture of the weapon itself, no wider than its rectangle was made. On a stick that is held
// in vain it turns grey, until a new press.
class WeaponInHandIcon : public IWeaponStateDataView {
public:
    static void Show(engine::Image& icon, const BasicWeapon* weapon);

    void RefreshView() override;
};

// Seen while the special key has its function, but not over the countdown of an overheat.
class SpecialKeyIcon : public IWeaponStateDataView {
public:
    static void Describe(engine::Fields<SpecialKeyIcon>& fields);

    bool CanEnableIcon() const;
    void RefreshView() override;

private:
    SPECIAL_KEY_FUNC_TYPE m_relativeType = SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL;
};

// A fan, which spins while the weapon recovers.
class DissHeatIcon : public SpecialKeyIcon {
public:
    static void Describe(engine::Fields<DissHeatIcon>& fields);

    void RefreshView() override;

private:
    float m_fanRotRate = 1; // seconds for half a turn
};

// For how many seconds an overheated weapon fires on.
class SuperHeatCoolDownText : public IWeaponStateDataView {
public:
    void RefreshView() override;
};

// Blinks beside the mecha.
class WorldSpaceHeatStatusMark : public IWeaponStateDataView {
public:
    static void Describe(engine::Fields<WorldSpaceHeatStatusMark>& fields);

    void RefreshView() override;

private:
    virtual bool IsDue() const = 0;

    float m_blinkInterval = 0.2f; // 0 for none
    float m_shownFor = 0;
};

class HeatWarningMark final : public WorldSpaceHeatStatusMark {
public:
    static void Describe(engine::Fields<HeatWarningMark>& fields);

private:
    bool IsDue() const override;

    float m_displayOverHeatWarningThreshold = 0.85f;
};

class HeatRecoveringMark final : public WorldSpaceHeatStatusMark {
    bool IsDue() const override;
};
