#pragma once

#include "engine/routine.h"
#include "engine/tween/tween.h"
#include "ui/framework/widget.h"

namespace engine {
class Image;
class Label;
} // namespace engine
namespace Kelvane::UI {
class Gauge;
}

class Player;

// How the player's mecha is, in the corner of the screen and at the mecha itself.

// The portrait of the mecha, and the way to work on it.
class AvatarWidget final : public Kelvane::DataView<uint32_t, Kelvane::Widget> {
public:
    static void Describe(engine::Fields<AvatarWidget>& fields);

    bool ValidateData(const uint32_t& mechaId) const override;
    void UpdateViewData(const uint32_t& mechaId) override; // an unknown one is ignored
    void RefreshView() override;

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    static void OpenModifier();

    engine::Ref<engine::Image> m_mechaIcon;
};

// A gauge of points, with their figure. What was just lost stays for a moment.
class PointsBar : public engine::Component {
public:
    static void Describe(engine::Fields<PointsBar>& fields);

    void Show(int points, int most);

private:
    engine::Ref<Kelvane::Gauge> m_gauge;
    engine::Ref<engine::Image> m_loss;
    engine::Ref<engine::Label> m_figure; // may be absent

    int m_points = -1, m_most = -1;
    engine::Tween m_draining;
};

class PlayerPropertyWidget final : public Kelvane::Widget {
public:
    static void Describe(engine::Fields<PlayerPropertyWidget>& fields);

    void OnLateFrame() override;

private:
    engine::Ref<PointsBar> m_shieldGauge, m_structGauge;
};

class BuffStatusWidget final : public Kelvane::Widget {
public:
    static void Describe(engine::Fields<BuffStatusWidget>& fields);

    engine::SceneObject& BuffIconRoot() const { return *m_buffIconRoot; }
    engine::SceneObject& DebuffIconRoot() const { return *m_debuffIconRoot; }

    void OnLateFrame() override;

private:
    engine::Ref<engine::SceneObject> m_buffIconRoot, m_debuffIconRoot;
    std::vector<engine::SpawnRef<engine::SceneObject>> m_countedDebuffs;
};

// What the mecha carries, of what it can carry.
class WeightGaugeWidget final : public Kelvane::Widget {
public:
    static void Describe(engine::Fields<WeightGaugeWidget>& fields);

    void UpdateCarryWeightBar();
    void ShowLoad(int mass, int limit); // kilograms
    // Marks the way from the present load to that of a planned change.
    void MovePlayloadChanger(float expectedWeight, float expectedMaxPayload);
    void ClosePayloadChanger();

    void OnLateFrame() override { UpdateCarryWeightBar(); } // the limit changes without a word

private:
    engine::Ref<engine::Image> m_barFront, m_WeightChangeImg;
    engine::Ref<engine::Label> m_text;

    int m_mass = -1, m_limit = -1;
    engine::Tween m_filling;
};

// The canvas that goes with the mecha.
class MechaHud : public engine::Component {
public:
    void OnFirstFrame() override;
};

// Shield and structure at the mecha, for a while after they have changed.
class WorldSpaceStatusBar : public engine::Component {
public:
    static void Describe(engine::Fields<WorldSpaceStatusBar>& fields);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void ShowPointsOf(const Player& player);
    void ShowForAWhile();
    engine::Routine HideLater();

    engine::Ref<PointsBar> m_shieldValueGauge, m_StructValueGauge;
    float m_statusBarAutoHideTime = 3.5f;
    engine::RoutineHandle m_statusBarAutoHideTimer;
};
