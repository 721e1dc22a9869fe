#pragma once

#include "foundation/persistence/persistable.h"
#include "ui/framework/window.h"

class MissionSlot;
namespace ZoDirovu::Mission {
class MissionBase;
}

// Where missions are taken, given up and paid. It keeps its slots in the archive.
class MissionCenterWindow final : public Kelvane::Window, public Kelvane::IPersistable {
public:
    struct SaveData {
        std::vector<Kelvane::PersistentData> childData; // in the order of the slots

        static void Describe(engine::Fields<SaveData>& fields);
    };

    static void Describe(engine::Fields<MissionCenterWindow>& fields);

    std::vector<engine::Ref<ZoDirovu::Mission::MissionBase>> AcitveMissionList() const;

    std::string Key() const override { return "MissionCenterWindow"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnFirstFrame() override;

protected:
    Kelvane::Widget::Usage m_widgetConfig() const override;
    void EnterImpl() override;
    void LeaveImpl() override;

private:
    void RefreshSlots();

    std::vector<engine::Ref<MissionSlot>> m_slots;
};
