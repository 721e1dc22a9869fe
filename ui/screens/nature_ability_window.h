#pragma once

#include "engine/tween/tween.h"
#include "ui/framework/window.h"
#include "ui/screens/ability_views.h"

#include <array>

class TalentNodePosGroup;

// The button of one category.
class NatureABilityGenerTypeBtn final : public CustomButton {
public:
    static void Describe(engine::Fields<NatureABilityGenerTypeBtn>& fields);

    void ToggleLabPart(bool isShown) { m_LabPart->SetActive(isShown); }
    void ChangeButtonState(TARGET_STATE state, bool flag) override;

private:
    engine::Ref<engine::SceneObject> m_LabPart; // tells about it until the first choice
    engine::Ref<engine::SceneObject> m_OriPart; // its look while it isn't chosen
};

class NatureAbilityGenerTypeSelectPanel final : public engine::Component {
public:
    static void Describe(engine::Fields<NatureAbilityGenerTypeSelectPanel>& fields);

    void InitBtnAction(std::function<void(ZoDirovu::AbilityCategory)> action);
    void ClearAllGenerBtnSelectState();
    void ResetDefault();
    void Expand();

private:
    std::array<NatureABilityGenerTypeBtn*, 4> Buttons() const;

    // Nobody sells abilities for drones: their button does nothing.
    engine::Ref<NatureABilityGenerTypeBtn> m_BtnCool, m_BtnHeat, m_BtnElectric, m_BtnUAV;
};

// How many abilities are bought, and a lamp in the colour of each one's category.
class InstalledAbilityMiniPanel final : public engine::Component {
public:
    static void Describe(engine::Fields<InstalledAbilityMiniPanel>& fields);

    void ResetAllTipsAsUninstalled() { ShowTips({}); }
    void UpdateInstalledAbilityTip();

private:
    void ShowTips(const std::vector<uint32_t>& ids);
    const engine::Picture* TipOf(uint32_t abilityId) const;

    engine::Ref<engine::Label> m_LabInstalledNum;
    std::vector<engine::Ref<engine::Image>> m_InstalledTips;
    engine::Ref<const engine::Picture> m_CoolTip, m_HeatTip, m_ElectricTip, m_UAVTip, m_NullTips;
};

// The page of the workshop on which abilities are bought with secret data, and sold for the same.
// In each run it begins with the categories alone; the first choice slides the rest in.
class NatureAbilityWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<NatureAbilityWindow>& fields);

    void SpawnTargetAbility(ZoDirovu::AbilityCategory category);

    void OnCreate() override;

private:
    struct Slide {
        engine::SceneObject &panel, &resting, &working;
    };

    void EnterImpl() override;
    void LeaveImpl() override;
    void ResetWindow() override;

    std::array<Slide, 3> Slides() const;
    void ExpandPanel();
    void FinishExpanding();
    void SetElementToDefPos();

    void PressInstall();
    void PressUninstall();
    void ShowTrade();
    void ShowWhatIsInstalled();

    engine::Ref<engine::SceneObject> m_abilityNodePre;
    std::vector<engine::Ref<engine::Button>> m_anySpaceBtn, m_BtnToggleInstalledPanel;
    engine::Ref<NatureAbilityGenerTypeSelectPanel> m_generPanel;
    engine::Ref<engine::SceneObject> m_InstalledPanel, m_installedAbilityRoot;
    engine::Ref<InstalledAbilityMiniPanel> m_installedMinPanel;
    engine::Ref<AbilityDetailPanel> m_detailPanel;
    engine::Ref<TalentNodePosGroup> m_abilitySelectPanel;
    engine::Ref<engine::SceneObject> m_abilitySelectPanelDefPos, m_AbilitySelectPanelExpandPos,
        m_DetailPanelDefPos, m_DetailPanelExpandPos, m_GenerPanelDefPos, m_GenerPanelExpandPos;
    float m_DoMoveTime = 0.2f;

    AbilityBoard m_nodes;
    std::optional<AbilityList> m_installedAbilities;
    bool m_expandPanel = false;
    engine::Tween m_sliding;
};
