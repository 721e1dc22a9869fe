#pragma once

#include "ui/framework/choice_buttons.h"
#include "ui/framework/panel.h"

class TradeButton;
namespace engine {
class Animator;
class ScrollView;
class Toggle;
} // namespace engine
namespace Kelvane::UI {
class AnimatedImage;
}
namespace ZoDirovu::ModuleStack {
class ModuleFloor;
class ModuleNode;
class ModuleStack;
} // namespace ZoDirovu::ModuleStack
namespace Modules = ZoDirovu::ModuleStack;

struct LevelOfMax {
    int currentLevel = 0;
    int maxLevel = 0;
};

// A row of lights. The first data that it gets tell how many.
class ModuleFloorLevelIndicator final : public Kelvane::DataView<LevelOfMax> {
public:
    static void Describe(engine::Fields<ModuleFloorLevelIndicator>& fields);
    void RefreshView() override;

private:
    void Init(int maxLevel);

    engine::Ref<engine::SceneObject> m_leftRightPrefab, m_middleLightPrefab, m_rightLightPrefab;

    std::vector<engine::Ref<engine::Toggle>> m_spanwedToggles;
};

// Shows one node, or none.
class IModuleNodeDataView : public Kelvane::IDataView<std::optional<uint32_t>> {
public:
    std::optional<uint32_t> Id() const { return ViewData(); }
    Modules::ModuleNode& Node() const;
};

template <class Base = engine::Component>
using ModuleNodeDataView = Kelvane::DataView<std::optional<uint32_t>, Base, IModuleNodeDataView>;

// A module on its shelf. One on a closed floor can be looked at, too.
class PeripheralModuleNodeButton final
    : public ModuleNodeDataView<MultipleChoiceButton<PeripheralModuleNodeButton>> {
public:
    static void Describe(engine::Fields<PeripheralModuleNodeButton>& fields);

    void RefreshView() override;
    void ShowPurchase();

    void OnDisable() override;

private:
    engine::Ref<engine::Image> m_iconImg;
    engine::Ref<engine::Label> m_name;
    engine::Ref<ModuleFloorLevelIndicator> m_level;
    engine::Ref<engine::SceneObject> m_buyableMark; // a level can be had, and paid, right now
    engine::Ref<engine::Animator> m_animator;
};

// The card of the chosen node, with the button that buys it or the reason why there is none.
class ModuleNodeStatusView final : public ModuleNodeDataView<> {
public:
    static void Describe(engine::Fields<ModuleNodeStatusView>& fields);
    void RefreshView() override;

private:
    void ShowLevels();
    void ShowTrade();

    engine::Ref<engine::SceneObject> m_emptyHint, m_details, m_nextLevel;
    engine::Ref<engine::Image> m_nodeIcon;
    engine::Ref<engine::Label> m_nodeName, m_levelNum, m_deathNum;
    engine::Ref<engine::Label> m_currentLevelTitle, m_currentLevelDesc;
    engine::Ref<engine::Label> m_nextLevelTitle, m_nextLevelDesc;
    engine::Ref<engine::Label> m_whyNot;
    engine::Ref<TradeButton> m_tradeBtn;
};

// One shelf: its nodes, the lights that open the next one, and a grille until it is open itself.
class ModuleFloorDataView final : public Kelvane::DataView<const Modules::ModuleFloor*> {
public:
    static void Describe(engine::Fields<ModuleFloorDataView>& fields);

    bool IsUnlocked() const { return m_isUnlocked; }
    void RefreshView() override;

private:
    size_t Index() const;
    void SpawnNodes();
    void EnsureUnlock();

    engine::Ref<ModuleFloorLevelIndicator> m_levelIndicator;
    engine::Ref<engine::SceneObject> m_moduleNodeBtnPrefab;
    std::vector<engine::Ref<engine::SceneObject>> m_nodePlacements; // one for each node
    engine::Ref<Kelvane::AnimatedImage> m_unlockAnimComp;
    engine::Ref<engine::Toggle> m_selectedFrameToggle; // on while the choice lies here

    bool m_isUnlocked = false;
    std::vector<engine::Ref<PeripheralModuleNodeButton>> m_nodeBtns;
};

// The whole rack. Its content has one view for each floor, the lowest first.
class PeripheralModulePanel
    : public Kelvane::DataView<const Modules::ModuleStack*, Kelvane::Panel> {
public:
    static void Describe(engine::Fields<PeripheralModulePanel>& fields);
    void RefreshView() override;

private:
    void EnterImpl() override;
    std::string Goal() const;

    engine::Ref<engine::ScrollView> m_floorScrollRect;
    engine::Ref<engine::Label> m_goal; // tells what opens the next shelf
};

class RespawnModulePanel final : public PeripheralModulePanel {};
