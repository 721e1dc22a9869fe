/*
 * Looks up automaton models by id in the rows of an asset and describes the fields that the asset
 * stores.
 */
#include "data/holders/automata_database.h"

#include "engine/fields.h"

#include <algorithm>

namespace ZoDirovu {

void AutomataDatabase::Model::Describe(engine::Fields<Model>& fields) {
    fields.Add<&Model::id, &Model::comment, &Model::alarmRange, &Model::startAtkRange,
               &Model::stopDistance, &Model::oriMoveSpd, &Model::towardSpd, &Model::aimRotateSpd,
               &Model::maxShieldV, &Model::maxStructV, &Model::dmgVoidRate, &Model::lastTime,
               &Model::prefabRef>();
}

void AutomataDatabase::Describe(engine::Fields<AutomataDatabase>& fields) {
    fields.Base<engine::Asset>();
    fields.Add<&AutomataDatabase::m_null, &AutomataDatabase::m_datas>();
}

const AutomataDatabase::Model& AutomataDatabase::Get(uint32_t id) const {
    // The id is widened to 64 bits, so 4294967295 can't match a row whose id is -1. The first of
    // equal ids wins.
    const auto found = std::ranges::find(m_datas, int64_t(id), &Model::id);
    return found == m_datas.end() ? m_null : *found;
}

} // namespace ZoDirovu
