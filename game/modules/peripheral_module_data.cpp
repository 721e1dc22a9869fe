/*
 * Builds the modules' lookups by id and answers from them which icon and words a node shows now.
 * Initialization has an order: the respawn module with its working stack comes first, then the
 * index of its nodes, and last the wait for the localized words. IconOf and DescriptionsOf read
 * the node's current state at each call.
 */
#include "game/modules/peripheral_module_data.h"

#include "engine/drawing/picture.h"
#include "game/modules/formatters.h"

namespace ZoDirovu::Data {

void PeripheralModuleFixedDataRecord::Describe(
    engine::Fields<PeripheralModuleFixedDataRecord>& fields) {
    using R = PeripheralModuleFixedDataRecord;
    fields.Base<DataRecord>();
    fields.Add<&R::icon, &R::grayIcon>();
}

void PeripheralModuleLocalizedDataRecord::Describe(
    engine::Fields<PeripheralModuleLocalizedDataRecord>& fields) {
    using R = PeripheralModuleLocalizedDataRecord;
    fields.Base<DataRecord>();
    fields.Add<&R::name, &R::desc>();
}

void PeripheralModuleData::Describe(engine::Fields<PeripheralModuleData>& fields) {
    fields.Add<&PeripheralModuleData::m_stack, &PeripheralModuleData::m_fixedTable>();
}

engine::Task<> PeripheralModuleData::InitializeAsyncImpl() {
    static constexpr ResourceKey::LocalizedKey k_words{ResourceKey::LocalizedDataTableName,
                                                       "PeripheralModule"};
    if (!m_stack || !m_fixedTable) throw std::runtime_error("the modules lack a stack or a table");
    m_respawnPeripheralModule = std::make_unique<RespawnPeripheralModule>(*m_stack);
    m_idToFixed = m_fixedTable->ToDictionary<PeripheralModuleFixedDataRecord>();
    // These pointers lead into the stack that m_respawnPeripheralModule owns, so they last no
    // longer than it does.
    for (Modules::ModuleNode* node : Respawn().Stack().Nodes()) m_idToNode.Add(node->Id(), node);
    co_await BindLocalized(m_localizedTable, k_words, m_idToLocalized);
}

const engine::Picture* PeripheralModuleData::IconOf(uint32_t id) const {
    const auto& record = *m_idToFixed.At(id);
    return (m_idToNode.At(id)->Level() > 0 ? record.icon : record.grayIcon).Get();
}

std::pair<std::string, std::string> PeripheralModuleData::DescriptionsOf(uint32_t id) const {
    const std::string both = m_idToNode.At(id)->Config().ToString(m_idToLocalized.At(id)->desc);
    // The text must hold the delimiter. Without it find gives npos, npos + 1 wraps to 0, and both
    // halves would be the whole text.
    const size_t cut = both.find(Modules::Formatter::TaskConfigFormatter::kDelimiter);
    return {both.substr(0, cut), both.substr(cut + 1)};
}

} // namespace ZoDirovu::Data
