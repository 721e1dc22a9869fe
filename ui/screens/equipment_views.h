#pragma once

#include "data/definitions/enums.h"
#include "ui/framework/choice_buttons.h"
#include "ui/framework/panel.h"
#include "ui/screens/gear_data_view.h"

// Views of one piece of equipment. None of them changes anything in the game.

// A weapon is turned: lying flat, it would be a sliver in its square.
void ShowGearIcon(engine::Image& image, uint32_t id);

// A line of a card: what it is about, and how much of it.
class GearDataPropertyView : public engine::Component, public Kelvane::IToggleVisible {
public:
    static void Describe(engine::Fields<GearDataPropertyView>& fields);

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Name, Value;

    void Show() { ToggleVisible(true); }
    void Hide() { ToggleVisible(false); }
    void ToggleVisible(bool isVisible) override { Object().SetActive(isVisible); }
    void Clear();
    void SetValue(std::string_view text) { Value->SetText(text); }
    void SetValue(float number);
    void SetChance(float chance); // from 0 to 1, in per cent
};

// A frame in the colour of a piece's quality, and a pip for each grade for those who can't tell the
// colours.
class QualityMark : public GearDataView<> {
public:
    static void Describe(engine::Fields<QualityMark>& fields);
    void RefreshView() override;

private:
    engine::Ref<engine::Image> m_frame, m_pips;
};

class EquipmentDataThumbnail : public GearDataView<>, public Kelvane::IToggleValidState {
public:
    static void Describe(engine::Fields<EquipmentDataThumbnail>& fields);

    void RefreshView() override;
    void ToggleValidState(bool isValid) override;

private:
    engine::Ref<engine::Image> m_thumbnail;
    engine::Ref<engine::Label> m_name;
    engine::Ref<QualityMark> m_qualityMark;
};

// A cell of the inventory, or a slot of the mecha. One of them all is the chosen one.
class EquipmentChoiceButton : public GearDataView<MultipleChoiceButton<EquipmentChoiceButton>>,
                              public Kelvane::IToggleValidState {
public:
    static void Describe(engine::Fields<EquipmentChoiceButton>& fields);

    static std::optional<uint32_t> ChosenId(); // absent also when an empty one is chosen

    ZoDirovu::EquipmentType EquipmentType() const;

    void UpdateViewData(const std::optional<uint32_t>& id) override; // an unknown one is none
    void RefreshView() override;
    void ToggleValidState(bool isValid) override;

    void OnDeselect() override;

private:
    engine::Ref<engine::Image> m_thumbnail;
    engine::Ref<QualityMark> m_qualityMark;
};

// ---- The card of a piece, and what it is made of

class EquipmentPerformanceEntryPanel : public GearDataView<Kelvane::Panel> {
public:
    static void Describe(engine::Fields<EquipmentPerformanceEntryPanel>& fields);

    void RefreshView() final;
    void ToggleVisible(bool isVisible) override;

protected:
    using Row = engine::Ref<GearDataPropertyView>;

    virtual void ShowRows(uint32_t id) = 0;

private:
    Row m_mass; // may be absent
};

class EquipmentSummaryPanel final : public EquipmentPerformanceEntryPanel {
public:
    static void Describe(engine::Fields<EquipmentSummaryPanel>& fields);

private:
    void ShowRows(uint32_t id) override;

    engine::Ref<engine::Image> m_icon;
    engine::Ref<QualityMark> m_qualityMark;
    engine::Ref<engine::Label> m_name, m_type, m_quality, m_desc;
};

class WeaponPerformanceEntryPanel final : public EquipmentPerformanceEntryPanel {
public:
    static void Describe(engine::Fields<WeaponPerformanceEntryPanel>& fields);

private:
    void ShowRows(uint32_t id) override;

    Row m_fireActionType, m_dmg, m_atkSpd, m_critChance, m_heatIncr, m_heatTime;
};

class ArmorPerformanceEntryPanel final : public EquipmentPerformanceEntryPanel {
public:
    static void Describe(engine::Fields<ArmorPerformanceEntryPanel>& fields);

private:
    void ShowRows(uint32_t id) override;

    Row m_avoidDmgRate, m_maxShieldVal, m_maxStructVal;
};

class EnginePerformanceEntryPanel final : public EquipmentPerformanceEntryPanel {
public:
    static void Describe(engine::Fields<EnginePerformanceEntryPanel>& fields);

private:
    void ShowRows(uint32_t id) override;

    Row m_carryWeight, m_maxSpeed, m_minSpeed;
};

class CorePerformanceEntryPanel final : public EquipmentPerformanceEntryPanel {
public:
    static void Describe(engine::Fields<CorePerformanceEntryPanel>& fields);

private:
    void ShowRows(uint32_t id) override;

    Row m_elecLimDelta, m_ElecRecover;
};

// Shows one of its children: those for weapon, armor, engine and core, in that order.
class EquipmentPerformancePanel final : public GearDataView<Kelvane::Panel> {
public:
    void RefreshView() override;
};

// The skill of a piece, and what it gains with each level.
class EquipmentAbilityDataPanel final : public GearDataView<Kelvane::Panel> {
public:
    static void Describe(engine::Fields<EquipmentAbilityDataPanel>& fields);
    void RefreshView() override;

private:
    engine::Ref<GearDataPropertyView> m_desc, m_lvUp1, m_lvUp2, m_cost, m_perpoint;
};

class EquipmentDetailPanel final : public GearDataView<Kelvane::Panel> {
public:
    static void Describe(engine::Fields<EquipmentDetailPanel>& fields);

    void ShowOrLeave(std::optional<uint32_t> id); // there is no card of nothing
    void RefreshView() override;

    void OnFrame() override;

private:
    void EnterImpl() override;

    engine::Ref<EquipmentSummaryPanel> m_summrayPanel;
    engine::Ref<EquipmentPerformancePanel> m_performancePanel;
    engine::Ref<EquipmentAbilityDataPanel> m_abilityPanel;
    engine::Ref<engine::Label> m_installStateText;
    bool m_isAnyKeyClose = false; // by any touch that begins while it is open

    double m_enteredAt = 0;
};
