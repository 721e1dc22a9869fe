#pragma once

#include "data/records/enemy_records.h"
#include "data/tables/framework.h"

namespace ZoDirovu::Data {

// All kinds of enemies, and what is left of them.
class EnemyData final : public Data<EnemyData> {
public:
    using Templates = std::vector<engine::SceneObject*>;

    const Records<EnemyFixedDataRecord>& Fixed() const { return m_fixed; }

    // Pieces that fly away.
    const Templates& BioSmallDeadPieces() const { return m_bioSmallDeadPieces; }
    const Templates& BioLargeDeadPieces() const { return m_bioLargeDeadPieces; }
    const Templates& MacSmallDeadPieces() const { return m_macSmallDeadPieces; }
    const Templates& MacLargeDeadPieces() const { return m_macLargeDeadPieces; }

    // What stays on the ground: another one at each call, absent when there is none.
    engine::SceneObject* BioDeadGroundRemain() const;
    engine::SceneObject* MacDeadGroundRemain() const;
    engine::SceneObject* BioAndMacDeadGroundRemain() const;

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    Records<EnemyFixedDataRecord> m_fixed;
    Templates m_bioSmallDeadPieces;
    Templates m_bioLargeDeadPieces;
    Templates m_macSmallDeadPieces;
    Templates m_macLargeDeadPieces;
    Templates m_bioDeadGroundRemain;
    Templates m_macDeadGroundRemain;
    Templates m_bioAndMacDeadGroundRemain;
};

} // namespace ZoDirovu::Data
