#pragma once

#include "data/tables/framework.h"
#include "game/modules/peripheral_module.h"

namespace engine {
class Picture;
}

namespace ZoDirovu::Data {

struct PeripheralModuleFixedDataRecord : Record<PeripheralModuleFixedDataRecord> {
    engine::Ref<engine::Picture> icon, grayIcon; // grey until it is bought

    static void Describe(engine::Fields<PeripheralModuleFixedDataRecord>& fields);
};

struct PeripheralModuleLocalizedDataRecord : Record<PeripheralModuleLocalizedDataRecord> {
    std::string name;
    std::string desc; // TaskConfig::ToString fills in the numbers

    static void Describe(engine::Fields<PeripheralModuleLocalizedDataRecord>& fields);
};

using PeripheralModuleFixedDataTable = DataTable<PeripheralModuleFixedDataRecord>;

// The modules of this game: their tree with what the player has bought, their icons and words.
class PeripheralModuleData final : public Data<PeripheralModuleData> {
public:
    static void Describe(engine::Fields<PeripheralModuleData>& fields);

    const auto& Fixed() const { return m_idToFixed; }
    const auto& Localized() const { return m_idToLocalized; }
    const auto& Nodes() const { return m_idToNode; }
    RespawnPeripheralModule& Respawn() const { return *m_respawnPeripheralModule; }

    const engine::Picture* IconOf(uint32_t id) const; // grey or not
    // What the node gives, and what its next level would: nothing at the top.
    std::pair<std::string, std::string> DescriptionsOf(uint32_t id) const;

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    engine::Ref<const Modules::ModuleStack> m_stack;
    engine::Ref<const PeripheralModuleFixedDataTable> m_fixedTable;

    AssetTableLoader<DataTableBase> m_localizedTable;
    Records<PeripheralModuleFixedDataRecord> m_idToFixed;
    Records<PeripheralModuleLocalizedDataRecord> m_idToLocalized;
    Kelvane::SerializableDictionary<uint32_t, Modules::ModuleNode*> m_idToNode;
    std::unique_ptr<RespawnPeripheralModule> m_respawnPeripheralModule;
};

} // namespace ZoDirovu::Data

using ZoDirovu::Data::PeripheralModuleData;
