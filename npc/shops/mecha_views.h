#pragma once

#include "ui/framework/choice_buttons.h"
#include "ui/framework/panel.h"
#include "ui/screens/trade_button.h"

namespace Kelvane::UI {
class Gauge;
}

// A line of the mecha seller's list. To be sold is to be unlocked.
class MechaChoiceButton final : public SaleItemChoiceButton<MechaChoiceButton> {
public:
    static void Describe(engine::Fields<MechaChoiceButton>& fields);

    static bool IsOnlyAnnounced(uint32_t mechaId); // it is shown, but can't be had yet

    bool ValidateData(const SaleItem& item) const override;
    void RefreshView() override;
    void ToggleValidState(bool isValid) override;

private:
    engine::Ref<engine::Label> m_name, m_cost;
    engine::Ref<engine::Image> m_thumbnail, m_lockingImg, m_unlockedImg;
    engine::Ref<engine::SceneObject> m_selectMark;      // on the one that the player pilots
    engine::Ref<engine::SceneObject> m_UnlockInforNode; // holds the cost
    engine::Ref<engine::SceneObject> m_announcedMark;   // across its picture
};

class MechaDataPanel
    : public Kelvane::DataView<std::optional<uint32_t>, Kelvane::Panel, IMechaDataView> {};

// Name, story and level.
class MechaSummaryPanel final : public MechaDataPanel {
public:
    static void Describe(engine::Fields<MechaSummaryPanel>& fields);
    void RefreshView() override;

private:
    engine::Ref<engine::Label> m_name, m_desc, m_levelNum;
    engine::Ref<engine::SceneObject> m_levelInfoRoot; // the first mecha has no levels
    engine::Ref<Kelvane::Gauge> m_expGuage;
};

// What a mecha is good at: now, and at its top level.
class MechaAbilityDataPanel final : public MechaDataPanel {
public:
    static void Describe(engine::Fields<MechaAbilityDataPanel>& fields);
    void RefreshView() override;

private:
    using Entries = std::vector<engine::Ref<engine::Label>>;

    void Fill(Entries& entries, engine::SceneObject& root, std::string_view description);

    engine::Ref<engine::SceneObject> m_currentMechaLvInfoRoot, m_maxMechaLvInfoRoot;
    engine::Ref<engine::SceneObject> m_mechaAbilityEntryPrefab; // one line
    engine::Ref<engine::SceneObject> m_talents, m_noTalentHint; // one of them is shown

    Entries m_curLvDescEntry, m_maxLvDescEntry;
};
