#pragma once

#include "game/flow/currency/currency_manager.h"
#include "ui/framework/window.h"
#include "ui/screens/ability_views.h"

// Abilities of a lost run, which the player can pay for to have them again in the next one.
class IPreserveAbilityOffer {
public:
    virtual ~IPreserveAbilityOffer() = default;
    virtual std::string Hint() const = 0; // what follows a "|" isn't shown
    virtual Price RunCost() const = 0;    // negative; once, for any number of them
    virtual std::vector<uint32_t> PreserveAbilityIds() const = 0;
    virtual void SetPreserveAbilityIds(const std::vector<uint32_t>& ids) = 0;
};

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

// Whoever opens it hands the offer over first, and keeps that alive until the window has left.
class PickPreserveAbilityWindow final
    : public Kelvane::DataView<IPreserveAbilityOffer*, Kelvane::Window> {
public:
    static void Describe(engine::Fields<PickPreserveAbilityWindow>& fields);

    void RefreshView() override;
    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override { RefreshView(); }
    void LeaveImpl() override { m_currentBtns->Clear(); }
    void Confirm();

    engine::Ref<engine::Label> m_hint, m_ablityDesc;
    engine::Ref<engine::SceneObject> m_abilityNodePrefab, m_abilityNodeRoot;
    engine::Ref<TradeButton> m_confirmBtn;

    std::optional<AbilityList> m_currentBtns;
};
