#pragma once

#include "ui/framework/list_view.h"
#include "ui/screens/equipment_views.h"

namespace engine {
class AnimationController;
class Animator;
class Image;
class ScrollView;
class Toggle;
class ToggleGroup;
} // namespace engine

class TradeButton;

// The three sides of the mecha's equipment in the workshop. The inventory and the slots share the
// chosen button, the two cards and the buttons that act on the choice.

// What the player owns and hasn't installed, one type at a time.
class EquipmentChoicePanel final : public Kelvane::Panel {
public:
    static constexpr int k_defaultChoiceButtonNum = 24;

    static void Describe(engine::Fields<EquipmentChoicePanel>& fields);

    void OpenOn(ZoDirovu::EquipmentType type); // in the place of the kind that was shown last
    void RefreshEquipmentChoiceButtons(ZoDirovu::EquipmentType type);
    void List(const std::vector<uint32_t>& ids);

    void OnCreate() override;

private:
    void EnterImpl() override;
    void Relist() { RefreshEquipmentChoiceButtons(m_currentShowingType); }
    void Unchoose();
    void CommonFuncOnClickInstalledGearBox();
    void HandleOnClickedChoiceButton();
    void PreviewLoadWith(uint32_t id);
    void HandleOnClickedInstallButton();
    void AskForWeaponSlot(uint32_t id);
    void HandleOnClickedDisassemblyBtn();

    engine::Ref<EquipmentDetailPanel> m_leftDetailPanel;  // what is installed in its place
    engine::Ref<EquipmentDetailPanel> m_rightDetailPanel; // the chosen piece
    engine::Ref<engine::SceneObject> m_choiceButtonPrefab;
    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::ToggleGroup> m_equipmentFilterGroup;
    std::vector<engine::Ref<engine::Toggle>> m_filters; // weapon, armor, engine, core
    engine::Ref<engine::Button> m_installBtn, m_unistallBtn;
    engine::Ref<TradeButton> m_disassemblyBtn;

    ZoDirovu::EquipmentType m_currentShowingType = ZoDirovu::EquipmentType::Weapon;
    std::optional<Kelvane::ListView<std::optional<uint32_t>>> m_choiceBtns;
    engine::Ref<Kelvane::Panel> m_slotChoicePanel; // the shared question, while it is ours
};

// The five slots of the mecha.
class CurrentEquipmentPanel final : public Kelvane::Panel {
public:
    static void Describe(engine::Fields<CurrentEquipmentPanel>& fields);

    void OnCreate() override;
    void OnLateFrame() override { ShowInstalled(); } // whoever has changed them

private:
    void EnterImpl() override { ShowInstalled(); }
    void ShowInstalled();
    void HandleOnClickedChoiceButton();
    void HandleOnClickedUninstalledBtn();

    // Both in the order of the slots.
    std::vector<engine::Ref<EquipmentChoiceButton>> m_currentEquipmentBtns;
    std::vector<engine::Ref<engine::Toggle>> m_currentEquipmentBtnToFilterBtn;
    engine::Ref<EquipmentDetailPanel> m_leftPanel;  // for weapons
    engine::Ref<EquipmentDetailPanel> m_rightPanel; // for the others
    engine::Ref<engine::Button> m_installButton, m_uninstallBtn;
    engine::Ref<TradeButton> m_disassemblyBtn;
};

// A part without a controller stays as it is shown.
struct MechaPreview {
    struct Part {
        engine::Ref<engine::AnimationController> animCtrl;
        engine::Ref<const engine::Picture> picture;
    };
    Part armor, engine;
};

// The mecha at rest, moved by the clips of its own parts. Below it, sizes are units of the world.
class EquipmentPreviewPanel final : public Kelvane::DataView<MechaPreview, Kelvane::Panel> {
public:
    static void Describe(engine::Fields<EquipmentPreviewPanel>& fields);

    void RefreshView() override;
    void OnLateFrame() override;

private:
    static void UpdateAnimator(engine::Animator& animator, const MechaPreview::Part& part);

    engine::Ref<engine::Animator> m_armorAnimatorComp, m_engineAnimatorComp;
    engine::Ref<engine::Image> m_weapon; // in hand
};
