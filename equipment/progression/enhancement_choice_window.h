#pragma once

#include "ui/framework/choice_buttons.h"
#include "ui/framework/list_view.h"
#include "ui/framework/window.h"

// One card of the offer.
class ItemLikeEnhanceChoiceBtn final
    : public Kelvane::DataView<std::optional<uint32_t>,
                               MultipleChoiceButton<ItemLikeEnhanceChoiceBtn>> {
public:
    static void Describe(engine::Fields<ItemLikeEnhanceChoiceBtn>& fields);

    std::optional<uint32_t> Id() const { return ViewData(); }
    void RefreshView() override;

private:
    engine::Ref<engine::Label> m_labDesc;
    engine::Ref<engine::Image> m_icon;
};

// Offers a few enhancements that this run hasn't had yet, and applies the one that is confirmed.
// OnLeave tells that the player has chosen.
class ItemLikeEnhanceChoiceWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<ItemLikeEnhanceChoiceWindow>& fields);

    void OnCreate() override;

private:
    void EnterImpl() override { SpawnItem(); }
    void LeaveImpl() override { ClearItem(); }
    void SpawnItem();
    void ClearItem();
    void HandleOnClickConfirmBtn();
    void ShowOnTheMecha() const;

    int m_inSelectNum = 3;
    engine::Ref<engine::Button> m_confirmBtn;
    engine::Ref<engine::SceneObject> m_itemLikeEnhancementBtnPrefab, m_selectBtnRoot;
    engine::Ref<engine::SceneObject> m_buffAddEffectPre; // plays on the mecha after a choice

    std::optional<Kelvane::ListView<std::optional<uint32_t>>> m_SpawnedEnhanceBtns;
};
