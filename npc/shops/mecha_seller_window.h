#pragma once

#include "npc/shops/mecha_views.h"
#include "npc/shops/seller_window.h"

namespace engine {
class Image;
class Label;
class ScrollView;
} // namespace engine

// All mechas, to read about, to buy and to climb into. What the player has of them is MechaData's.
class MechaSellerWindow final : public SellerWindowOf<MechaChoiceButton> {
public:
    static void Describe(engine::Fields<MechaSellerWindow>& fields);

    bool IsSoldOut() const override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void StartImpl() override;
    void EnterImpl() override;
    void LeaveImpl() override;

    void PickItemsForSale() override;
    void RefreshAllItemBtn();

    void HandleOnClickedItem() override;
    void HandleOnClickedBuyBtn() override;
    void HandleOnClickInstallBtn();
    void HandleOnClickFreeTrialBtn();
    void InstallAndLeave(uint32_t id);

    engine::Ref<engine::SceneObject> m_mechaSelectionPrefab, m_itemsRoot;
    engine::Ref<engine::Image> m_tachie;
    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::Button> m_installBtn;
    engine::Ref<engine::Button> m_freeTrialBtn; // for a locked one that has tries left
    engine::Ref<engine::Label> m_freeTrialCountText;
    engine::Ref<engine::SceneObject> m_footnote; // gives way to it
};
