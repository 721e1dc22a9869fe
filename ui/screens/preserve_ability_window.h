#pragma once

#include "ui/framework/window.h"
#include "ui/screens/ability_views.h"

namespace ZoDirovu::ModuleStack {
class DeathTradeTask;
}

// Picked by one click, and let go by the next.
class PreserverAbilityButton final : public AbilityDataView<CustomButton> {
public:
    static void Describe(engine::Fields<PreserverAbilityButton>& fields);

    bool IsPicked() const { return m_pickedImg->ActiveSelf(); }
    void SetIsPicked(bool isPicked) { m_pickedImg->SetActive(isPicked); }
    void RefreshView() override;

    void OnPointerClick(engine::Pointer& pointer) override;

private:
    engine::Ref<engine::Image> m_iconImg;
    engine::Ref<engine::Label> m_name;
    engine::Ref<engine::SceneObject> m_pickedImg;
};

// Abilities of a lost run, which the player can pay for to have them again in the next one. The
// death trade hands itself over before it opens the window.
class PickPreserveAbilityWindow final
    : public Kelvane::DataView<ZoDirovu::ModuleStack::DeathTradeTask*, Kelvane::Window> {
public:
    static void Describe(engine::Fields<PickPreserveAbilityWindow>& fields);

    void RefreshView() override;
    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override { RefreshView(); }
    void LeaveImpl() override { m_currentBtns->Clear(); }
    std::vector<uint32_t> PickedIds() const;
    void Confirm();

    engine::Ref<engine::Label> m_hint, m_ablityDesc;
    engine::Ref<engine::SceneObject> m_abilityNodePrefab, m_abilityNodeRoot;
    engine::Ref<engine::SceneObject> m_emptyHint; // until one is touched
    engine::Ref<TradeButton> m_confirmBtn;

    std::optional<AbilityList> m_currentBtns;
};
