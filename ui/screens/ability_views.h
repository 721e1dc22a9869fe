#pragma once

#include "data/records/ability_records.h"
#include "ui/framework/choice_buttons.h"
#include "ui/framework/list_view.h"

class TradeButton;

// Shows one ability, or none.
class IAbilityDataView : public Kelvane::IDataView<std::optional<uint32_t>> {
public:
    static constexpr float massDisplayReduceParam = 1000; // kilograms are shown as tons

    std::optional<uint32_t> Id() const { return ViewData(); }

protected:
    // Of the one that it shows.
    const ZoDirovu::Data::AbilityFixedDataRecord& Fixed() const;
    const ZoDirovu::Data::AbilityLocalizedDataRecord& Words() const;
    bool IsInstalled() const;
};

template <class Base = engine::Component>
using AbilityDataView = Kelvane::DataView<std::optional<uint32_t>, Base, IAbilityDataView>;

using AbilityList = Kelvane::ListView<std::optional<uint32_t>>;
using AbilityEntryList = Kelvane::ListView<ZoDirovu::Data::AbilityEntryDescription>;

// An ability on a board of the workshop, grey until it is installed.
class AbilityChoiceButton final
    : public AbilityDataView<MultipleChoiceButton<AbilityChoiceButton>> {
public:
    static void Describe(engine::Fields<AbilityChoiceButton>& fields);

    void RefreshView() override;
    void ForceResetAsNotInstalled(uint32_t id);

    void OnDespawned() override; // the choice of another one stands

private:
    void ShowIcon(bool isInstalled);

    engine::Ref<engine::Image> m_imgIcon;
    engine::Ref<engine::Label> m_name;
};

// Explains one keyword of an ability's description.
class AbilityEntryView final : public Kelvane::DataView<ZoDirovu::Data::AbilityEntryDescription> {
public:
    static void Describe(engine::Fields<AbilityEntryView>& fields);
    void RefreshView() override;

private:
    engine::Ref<engine::Label> m_labAbilityName, m_labAbilityDescript;
};

// The card of an ability, with the buttons that buy and sell it where that can be done.
class AbilityDetailPanel final : public AbilityDataView<> {
public:
    static void Describe(engine::Fields<AbilityDetailPanel>& fields);

    void AssignBtnEvent(std::function<void()> install, std::function<void()> uninstall);
    void RefreshView() override;

    void OnCreate() override;

private:
    void ShowTrade();
    void ChangeAbilityEntryToggleState();

    engine::Ref<engine::Image> m_icon;
    engine::Ref<engine::Label> m_labAbilityName, m_descriptionLabel;
    engine::Ref<engine::SceneObject> m_emptyHint;
    engine::Ref<engine::SceneObject> m_abilityEntryNodePre, m_leftEntryRoot;
    bool m_defOpenAbilityEntry = false;

    // Each of these may be absent.
    engine::Ref<TradeButton> m_btnInstall;
    engine::Ref<engine::Button> m_btnUnitnstall, m_btnShowAbilityEntry;
    engine::Ref<engine::SceneObject> m_PriceObj, m_AbilityWeightRoot;
    engine::Ref<engine::Label> m_labAbilityWeight, m_labUninstallGain;

    std::optional<AbilityEntryList> m_SpawnedAbilityEntryList;
};

// Abilities on fixed places, one on each.
class AbilityBoard {
public:
    // A click shows the ability on the card.
    void Add(uint32_t id, const engine::SceneObject& buttonPre, engine::SceneObject& place,
             AbilityDetailPanel& card);
    void Refresh();
    void Clear();

private:
    std::vector<engine::SpawnRef<AbilityChoiceButton>> m_buttons;
};
