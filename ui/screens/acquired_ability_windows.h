#pragma once

#include "foundation/objects/interfaces.h"
#include "ui/framework/window.h"
#include "ui/screens/ability_views.h"

class LocalizedText;

// Draws abilities so that a share of them, the first ones, suit the present mecha.
class MechaEffectedAcquiredDroppingRule final : public Kelvane::IDroppingRule<uint32_t> {
public:
    explicit MechaEffectedAcquiredDroppingRule(int defaultDropNum) : m_num(defaultDropNum) {}

    static ZoDirovu::AbilityCategory LookupMechaAssociatedSkillCategory(uint32_t mechaId);

    std::optional<int> LimitedDroppingNum() const override { return m_num; }
    void SetLimitedDroppingNum(std::optional<int> num) override { m_num = num; }
    std::vector<uint32_t> GetAllowDropped(std::span<const uint32_t> source) override;
    bool ValidSource(std::span<const uint32_t> source) const override;

private:
    std::optional<int> m_num;
};

// One card of an offer.
class AcquiredAbilityChoiceButton final
    : public AbilityDataView<MultipleChoiceButton<AcquiredAbilityChoiceButton>> {
public:
    static void Describe(engine::Fields<AcquiredAbilityChoiceButton>& fields);

    // For the button that explains its keywords, in place of what that did before.
    void InitEntryBtn(std::function<void(uint32_t)> action, bool toggleBtn);
    void RefreshView() override;

private:
    engine::Ref<engine::Image> m_icon;
    engine::Ref<engine::Label> m_labName, m_labDescript;
    engine::Ref<engine::Button> m_BtnShowEntry;
};

// Offers a few abilities that the player hasn't, and installs the one that is confirmed. There is
// no other way out.
class AcquiredAbilityChoiceWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<AcquiredAbilityChoiceWindow>& fields);

    void SpecialEnter(int requestNum); // so many for this once, and without the picture

    void OnCreate() override;

private:
    void EnterImpl() override;
    void LeaveImpl() override;
    void ShowAbilityEntry(uint32_t id); // asked for the same one again, it shows none
    void OnSelectOneAbilityBtn(uint32_t id);
    void OnClickConfirmInstall();

    int m_acquiredAbilityRequestThisTime = 3;
    engine::Ref<engine::SceneObject> m_accquiredAbilityChoiceBtnPre, m_abilityBtnParent;
    engine::Ref<engine::SceneObject> m_EntryNodePre, m_EntryParent;
    engine::Ref<engine::Button> m_btnConfirm;
    engine::Ref<engine::SceneObject> m_adRefreshBtn, m_sideImg; // may be absent
    engine::Ref<LocalizedText> m_hint;

    int m_OriAcquiredAbilityRequestNumThisTime = 0;
    std::optional<AbilityList> m_spawnedAccquiredAbilityChoiceBtn;
    std::optional<AbilityEntryList> m_entryBoxs;
    std::optional<uint32_t> m_LastEntryAbilityID;
};

// The page of the workshop that shows what such offers have brought.
class AcquiredAbilityWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<AcquiredAbilityWindow>& fields);

private:
    void EnterImpl() override;
    void LeaveImpl() override { ResetWindow(); }
    void ResetWindow() override;

    engine::Ref<AbilityDetailPanel> m_detailPanel;
    std::vector<engine::Ref<engine::SceneObject>> m_installedAccquiredAbilityPos;
    engine::Ref<engine::SceneObject> m_installeAbilityBtnPre;

    AbilityBoard m_installed;
};
