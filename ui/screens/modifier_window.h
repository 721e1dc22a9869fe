#pragma once

#include "game/flow/currency/currency_manager.h"
#include "ui/framework/choice_buttons.h"
#include "ui/framework/window.h"
#include "ui/widgets/custom_toggle.h"

class EquipmentPreviewPanel;

// The workshop: a page for the mecha's equipment, one for abilities to buy, one for those found.
class ModifierWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<ModifierWindow>& fields);
    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override { m_defaultToggle->TurnOn(); }

    engine::Ref<engine::Toggle> m_equipmentTab, m_natureAbilityTab, m_acquiredAbilityTab;
    engine::Ref<engine::Toggle> m_defaultToggle;
};

// A tab of the workshop. It steps forward while it is on.
class ModifierWindowChoiceButton final : public CustomToggle {
public:
    static void Describe(engine::Fields<ModifierWindowChoiceButton>& fields);

    void OnCreate() override;
    void OnDisable() override;

private:
    void ShowAs(bool isOn);

    engine::Vec2 m_animaMoveDelta{20, 2};
    engine::Ref<const engine::Picture> m_normalStatePressedImg, m_selectedStatePressedImg;
    engine::Ref<const engine::Picture> m_normalStateFrameImg, m_selectedStateFrameImg;

    engine::Vec2 m_originLocalPos; // seen from its anchor
};

class EquipmentModifierWindow final : public Kelvane::Window {
public:
    static constexpr int k_recycleQualityRate = 10;

    static void Describe(engine::Fields<EquipmentModifierWindow>& fields);

    // What a piece brings that is taken apart or turned down.
    static Price GetDisassemblyEquipmentRecycle(ZoDirovu::EquipmentQuality quality) {
        return {ZoDirovu::CurrencyType::SecrectData, k_recycleQualityRate * int(quality)};
    }

    void OnFirstFrame() override;

private:
    void EnterImpl() override;
    void LeaveImpl() override;

    engine::Ref<EquipmentPreviewPanel> m_equipmentPreviewPanel;
};

// Nothing opens it: Old Gu paints while one talks to him.
class SkinWindow final : public Kelvane::Window {};
class SkinButton final : public MultipleChoiceButton<SkinButton> {};
