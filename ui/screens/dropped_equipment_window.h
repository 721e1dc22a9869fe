#pragma once

#include "ui/framework/window.h"
#include "ui/screens/gear_data_view.h"

class EquipmentDataThumbnail;
class EquipmentDetailPanel;
namespace engine {
class Label;
}

// Shows what a box held. The player takes it along, or turns it down for its worth in secret data.
//     auto& window = Window::Get<PickDroppedEquipmentWindow>();
//     window.UpdateViewData(id);
//     window.Enter();
class PickDroppedEquipmentWindow final : public GearDataView<Kelvane::Window> {
public:
    static void Describe(engine::Fields<PickDroppedEquipmentWindow>& fields);

    bool ValidateData(const std::optional<uint32_t>&) const override { return true; }
    void RefreshView() override;
    void OnCreate() override;

private:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override;
    void LeaveImpl() override;
    void Take();
    void Recycle();

    engine::Ref<engine::Button> m_confirmBtn, m_rejectBtn;
    engine::Ref<EquipmentDataThumbnail> m_showcase;
    engine::Ref<EquipmentDetailPanel> m_equipmentDetailPanel;
    engine::Ref<engine::Label> m_recyclePriceText;
};
