/*
 * Shows the rack of respawn modules: shelves with their nodes and lights, and a card for the
 * chosen node. The panel hands each shelf view its floor; the shelf spawns its buttons at the
 * first refresh and gives each a node's id, by which buttons and card look up the node. Levels,
 * prices and open floors are read afresh from the module data at each refresh, so a change in the
 * stack shows only once the views are refreshed.
 */
#include "game/modules/module_views.h"

#include "engine/animation/animator.h"
#include "engine/localization/text_values.h"
#include "engine/pool.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "game/modules/peripheral_module_data.h"
#include "ui/framework/animated_image.h"
#include "ui/screens/trade_button.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/interface_sound.h"

static const Modules::ModuleStack& RespawnStack() {
    return PeripheralModuleData::Instance().Respawn().Stack();
}

static std::string ModuleText(const char* entry, int number = 0) {
    return engine::FillText(LocalizedText::Of("ModuleTexts", entry), {engine::TextValue(number)});
}

// ---- Lights

void ModuleFloorLevelIndicator::Describe(engine::Fields<ModuleFloorLevelIndicator>& fields) {
    using I = ModuleFloorLevelIndicator;
    fields.Add<&I::m_leftRightPrefab, &I::m_middleLightPrefab, &I::m_rightLightPrefab>();
}

void ModuleFloorLevelIndicator::Init(int maxLevel) {
    for (int i = 0; i < maxLevel; i++) {
        const bool isFirst = i == 0, isLast = i == maxLevel - 1;
        // The two flags are equal for a light in between, where both are false, and for a single
        // light, where both are true; either gets the middle prefab. Three lights use the left,
        // middle and right one in turn.
        const auto& light = isFirst == isLast ? m_middleLightPrefab
                            : isFirst         ? m_leftRightPrefab
                                              : m_rightLightPrefab;
        m_spanwedToggles.emplace_back(Instantiate(*light, &Object()).Find<engine::Toggle>());
    }
}

void ModuleFloorLevelIndicator::RefreshView() {
    // A maxLevel of 0 spawns nothing, so the next refresh tries again. Once there are lights, a
    // different maxLevel no longer changes their number.
    if (m_spanwedToggles.empty()) Init(ViewData().maxLevel);
    int level = 0;
    // At level 2 the lights 0 and 1 are on. A level above the number of lights, as a floor's sum
    // can be, just turns all of them on.
    for (const auto& light : m_spanwedToggles) light->SetOn(level++ < ViewData().currentLevel);
}

// ---- Nodes

Modules::ModuleNode& IModuleNodeDataView::Node() const {
    // Calling value() throws std::bad_optional_access for a view that shows no node, so an id must
    // be set first.
    return *PeripheralModuleData::Instance().Nodes().At(Id().value());
}

void PeripheralModuleNodeButton::Describe(engine::Fields<PeripheralModuleNodeButton>& fields) {
    using B = PeripheralModuleNodeButton;
    fields.Base<CustomButton>();
    fields.Add<&B::m_iconImg, &B::m_name, &B::m_level, &B::m_buyableMark, &B::m_animator>();
}

// Needs an id: the shelf sets it right after spawning the button, before it refreshes its buttons.
void PeripheralModuleNodeButton::RefreshView() {
    const auto& modules = PeripheralModuleData::Instance();
    const Modules::TaskConfig& config = Node().Config();
    m_iconImg->SetPicture(modules.IconOf(*Id()));
    m_name->SetText(modules.Localized().At(*Id())->name);
    m_level->UpdateViewData({config.CurrentLevel, config.MaxLevel});
    m_buyableMark->SetActive(RespawnStack().CanRise(Node()) &&
                             CurrencyManager::CheckHasEnoughCurrency(config.UpgradeCost, true));
}

void PeripheralModuleNodeButton::ShowPurchase() {
    m_animator->Play("Bought");
    PlayInterfaceSound(&AudioDatabase::InstallTechUp);
}

// A purchase that still shines does so no more when its window opens again.
void PeripheralModuleNodeButton::OnDisable() {
    CustomButton::OnDisable();
    m_animator->Rebind();
}

// ---- The card

void ModuleNodeStatusView::Describe(engine::Fields<ModuleNodeStatusView>& fields) {
    using V = ModuleNodeStatusView;
    fields.Add<&V::m_emptyHint, &V::m_details, &V::m_nextLevel, &V::m_nodeIcon, &V::m_nodeName,
               &V::m_levelNum, &V::m_deathNum, &V::m_currentLevelTitle, &V::m_currentLevelDesc,
               &V::m_nextLevelTitle, &V::m_nextLevelDesc, &V::m_whyNot, &V::m_tradeBtn>();
}

void ModuleNodeStatusView::RefreshView() {
    m_emptyHint->SetActive(!Id());
    m_details->SetActive(Id().has_value());
    // The rest needs a node, and Node() throws without an id.
    if (!Id()) return;

    const auto& modules = PeripheralModuleData::Instance();
    m_nodeIcon->SetPicture(modules.IconOf(*Id()));
    m_nodeName->SetText(modules.Localized().At(*Id())->name);
    ShowLevels();
    ShowTrade();
}

void ModuleNodeStatusView::ShowLevels() {
    const Modules::TaskConfig& config = Node().Config();
    const int level = config.CurrentLevel;
    const auto [now, next] = PeripheralModuleData::Instance().DescriptionsOf(*Id());
    m_levelNum->SetText(engine::FillText("{0}/{1}", {level, config.MaxLevel}));
    // An unbought node is described as if it had been bought: at level 0 the titles get the
    // numbers 1 and 2, the same as at level 1, but with other words.
    m_currentLevelTitle->SetText(ModuleText(level > 0 ? "现在" : "购买后", std::max(level, 1)));
    m_currentLevelDesc->SetText(now);
    // The second text is empty at the top level, so the whole block for the next level is hidden.
    m_nextLevel->SetActive(!next.empty());
    m_nextLevelTitle->SetText(
        ModuleText(level > 0 ? "下一级" : "再升一级", std::max(level, 1) + 1));
    m_nextLevelDesc->SetText(next);

    // The cast gives null for a configuration that counts no deaths, and the label is then left
    // blank.
    const auto* counter = dynamic_cast<const Modules::RecordDeathNumberTaskConfig*>(&config);
    m_deathNum->SetText(!counter    ? ""
                        : level > 0 ? ModuleText("已记录", counter->ConsecutiveDeathNum())
                                    : ModuleText("购买后开始记录"));
}

// Shows either the button or a reason. CanRise fails for a closed floor or a node at its top, so
// when it fails on an open floor the top is the only cause left. A closed floor is named first,
// even if the node is at its top. What the player can pay plays no part here.
void ModuleNodeStatusView::ShowTrade() {
    const Modules::ModuleNode& node = Node();
    const bool isOpen = RespawnStack().IsOpen(node.FloorIndex());
    const bool canRise = RespawnStack().CanRise(node);
    m_tradeBtn->UpdateViewData(node.Config().UpgradeCost);
    m_tradeBtn->ToggleVisible(canRise);
    // The player counts floors from 1: this is the number of the one below.
    m_whyNot->SetText(canRise ? ""
                              : ModuleText(isOpen ? "已满级" : "未开放", int(node.FloorIndex())));
}

// ---- Floors

void ModuleFloorDataView::Describe(engine::Fields<ModuleFloorDataView>& fields) {
    using V = ModuleFloorDataView;
    fields.Add<&V::m_levelIndicator, &V::m_moduleNodeBtnPrefab, &V::m_nodePlacements,
               &V::m_unlockAnimComp, &V::m_selectedFrameToggle>();
}

// Works because the view's floor lies in the same contiguous vector as the first one: a pointer to
// the third floor gives 2. A floor of another stack would give a meaningless number.
size_t ModuleFloorDataView::Index() const { return size_t(ViewData() - &RespawnStack()[0]); }

void ModuleFloorDataView::RefreshView() {
    const Modules::ModuleFloor& floor = *ViewData();
    m_levelIndicator->UpdateViewData({floor.LevelSum(), floor.ReachNextNeedLevelNum()});
    if (m_nodeBtns.empty()) SpawnNodes();
    // The buttons keep their ids while the levels behind them change, so they are refreshed here
    // explicitly.
    for (const auto& button : m_nodeBtns) button->RefreshView();
    const auto* chosen = PeripheralModuleNodeButton::CurrentPressed();
    // No button may be pressed yet, so the pointer is checked before its node is asked for its
    // floor.
    m_selectedFrameToggle->SetOn(chosen && chosen->Node().FloorIndex() == Index());
    EnsureUnlock();
}

void ModuleFloorDataView::SpawnNodes() {
    for (const Modules::ModuleNode& node : *ViewData()) {
        // The number of buttons so far is also the index of the next placement. With fewer
        // placements than nodes, at() throws.
        auto& object =
            Instantiate(*m_moduleNodeBtnPrefab, m_nodePlacements.at(m_nodeBtns.size()).Get());
        object.SetName("Module" + std::to_string(node.Id()));
        m_nodeBtns.emplace_back(object.Find<PeripheralModuleNodeButton>());
        m_nodeBtns.back()->UpdateViewData(node.Id());
    }
}

void ModuleFloorDataView::EnsureUnlock() {
    if (m_unlockAnimComp->IsPausing()) m_unlockAnimComp->Play(); // the window has closed meanwhile
    // The flag is never reset, so the opening below happens once for each view, and later
    // refreshes end here.
    if (m_isUnlocked || !RespawnStack().IsOpen(Index())) return;

    m_isUnlocked = true;
    m_selectedFrameToggle->SetInteractable(true);
    // The lowest floor is open from the start, so it has no opening to play and its cover is just
    // switched off.
    if (Index() == 0)
        m_unlockAnimComp->Object().SetActive(false);
    else
        m_unlockAnimComp->Play();
}

// ---- The rack

void PeripheralModulePanel::Describe(engine::Fields<PeripheralModulePanel>& fields) {
    fields.Base<Panel>();
    fields.Add<&PeripheralModulePanel::m_floorScrollRect, &PeripheralModulePanel::m_goal>();
}

void PeripheralModulePanel::EnterImpl() {
    UpdateViewData(&RespawnStack());
    m_floorScrollRect->SetNormalizedPosition({0, 0});
}

void PeripheralModulePanel::RefreshView() {
    size_t floor = 0;
    // Views and floors are paired by the order in which the views are found. With more views than
    // floors, the index runs past the end and the stack's operator[] throws.
    for (auto* view : m_floorScrollRect->Content().Object().FindAllBelow<ModuleFloorDataView>())
        view->UpdateViewData(&(*ViewData())[floor++]);
    m_goal->SetText(Goal());
}

// The player counts shelves from 1.
std::string PeripheralModulePanel::Goal() const {
    const Modules::ModuleStack& shelves = *ViewData();
    // Starts at 1 because floor 0 is open in any case, and ends at the first closed floor or, if
    // there is none, at Count().
    size_t shut = 1;
    while (shut < shelves.Count() && shelves.IsOpen(shut)) shut++;
    if (shut == shelves.Count()) return ModuleText("全开了");

    // The floor below the closed one lacks levels, so the difference is positive: with 5 needed
    // and 3 bought it is 2.
    const Modules::ModuleFloor& below = shelves[shut - 1];
    return engine::FillText(
        LocalizedText::Of("ModuleTexts", "开门"),
        {below.ReachNextNeedLevelNum() - below.LevelSum(), int(shut), int(shut) + 1});
}
