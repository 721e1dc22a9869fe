#pragma once

#include "foundation/persistence/persistable.h"
#include "npc/shops/seller_window.h"
#include "ui/screens/trade_button.h"

#include <array>
#include <set>

class QualityMark;
namespace engine {
class ScrollView;
}

// A piece on the dealer's board, with its price tag.
class ArmsChoiceButton final : public SaleItemChoiceButton<ArmsChoiceButton> {
public:
    static void Describe(engine::Fields<ArmsChoiceButton>& fields);

    const ::Price& Price() const { return m_price; }
    engine::Image& CurrencyIcon() const { return *m_currencyIcon; }

    using SaleItemChoiceButton::UpdateViewData;
    void UpdateViewData(const ::Price& price);
    bool ValidateData(const SaleItem& item) const override;
    void RefreshView() override;
    void ToggleValidState(bool isValid) override; // a sold one stays, in grey

private:
    engine::Ref<engine::Image> m_thumbnail, m_currencyIcon;
    engine::Ref<engine::Label> m_name, m_cost;
    engine::Ref<QualityMark> m_qualityMark;
    engine::Ref<engine::SceneObject> m_soldMark, m_dearTag; // red can be read on that one

    ::Price m_price;
    engine::Color m_nameOriginColor;
};

// Four pieces at one price, drawn anew at each homecoming or for a fee. What is bought is delivered
// when the next run has begun.
class ArmsDealerWindow final : public SellerWindowOf<ArmsChoiceButton>,
                               public Kelvane::IPersistable {
public:
    static constexpr int k_itemNum = 4;
    static constexpr int k_redCoinRefreshCost = 10;
    static constexpr Price itemPrice{ZoDirovu::CurrencyType::DizedevEmblem, -10};

    struct SaveData {
        std::vector<uint32_t> items, markAsSoldItems, soldItems;

        static void Describe(engine::Fields<SaveData>& fields);
        bool operator==(const SaveData&) const = default;
    };

    static void Describe(engine::Fields<ArmsDealerWindow>& fields);

    bool IsSoldOut() const override { return m_markAsSoldItems.size() == m_items.size(); }

    std::string Key() const override { return "ArmsDealerWindow"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void StartImpl() override;
    void EnterImpl() override;
    void LeaveImpl() override;
    void ResetWindow() override;

    void PickItemsForSale() override;
    void RefreshAllItemBtn(std::function<void()> onFinishedCallback = {}); // in the next frame
    bool CanBuy(std::optional<uint32_t> id) const;
    bool HasMoreInStore() const; // than what is on show

    void HandleOnClickedItem() override;
    void HandleOnClickedBuyBtn() override;
    void HandleOnClickBtnRedCoinRefresh();
    void PayForNewStock();

    engine::Ref<engine::SceneObject> m_itemButtonsRoot; // they are its first four children
    engine::Ref<engine::SceneObject> m_UGUIRefreshPart;
    engine::Ref<engine::ScrollView> m_ScrollRect; // of the description
    engine::Ref<engine::SceneObject> m_saleEffect;
    engine::Ref<engine::Button> m_redCoinRefreshBtn;
    engine::Ref<engine::Button> m_adRefreshBtn; // is never shown

    std::array<uint32_t, k_itemNum> m_items{}; // 0 is an empty hook
    std::set<uint32_t> m_markAsSoldItems;      // bought since the last draw
    std::set<uint32_t> m_soldItems;            // bought since the last homecoming
};
