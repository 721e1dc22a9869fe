/*
 * Loads the rows of the enemies and gathers the templates of their remains, one list for each
 * group of labels. The lists are filled once, during the initialization, and the remains for the
 * ground are drawn from them at random.
 */
#include "data/tables/enemy_data.h"

#include "foundation/collections/sequences.h"

namespace ZoDirovu::Data {

// Collects pointers to the roots of the templates and copies nothing, so the assets have to
// outlive the lists. Labels that match nothing give an empty list and no error.
static EnemyData::Templates TemplatesOf(const ResourceKey::Labels& labels) {
    EnemyData::Templates templates;
    for (const auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>(labels))
        templates.push_back(&asset->Root());
    return templates;
}

engine::Task<> EnemyData::InitializeAsyncImpl() {
    namespace Keys = ResourceKey::EnemyGroup;
    m_fixed = co_await LoadFixed<EnemyFixedDataRecord>(Keys::FixedData);
    m_bioSmallDeadPieces = TemplatesOf(Keys::BioSmallGroup);
    m_bioLargeDeadPieces = TemplatesOf(Keys::BioLargeGroup);
    m_macSmallDeadPieces = TemplatesOf(Keys::MacSmallGroup);
    m_macLargeDeadPieces = TemplatesOf(Keys::MacLargeGroup);
    m_bioDeadGroundRemain = TemplatesOf(Keys::BioDeadGroundRemain);
    m_macDeadGroundRemain = TemplatesOf(Keys::MacDeadGroundRemain);
    m_bioAndMacDeadGroundRemain = TemplatesOf(Keys::BioNMacDeadGroundRemain);
    Report(1);
}

using Kelvane::EnumerableExtensions::PickRandom;

// Hands out the shared template itself, so a change made to it would show at later picks too.
engine::SceneObject* EnemyData::BioDeadGroundRemain() const {
    return PickRandom(m_bioDeadGroundRemain);
}
engine::SceneObject* EnemyData::MacDeadGroundRemain() const {
    return PickRandom(m_macDeadGroundRemain);
}
// Draws from a list with labels of its own, not from the two above put together.
engine::SceneObject* EnemyData::BioAndMacDeadGroundRemain() const {
    return PickRandom(m_bioAndMacDeadGroundRemain);
}

} // namespace ZoDirovu::Data
