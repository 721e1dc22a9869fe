#pragma once

#include "data/records/level_enhancement_records.h"
#include "data/tables/framework.h"

namespace ZoDirovu::Data {

// What the table needs of an enhancement, which is a component on the root of its template.
class ILevelEnhancement {
public:
    virtual ~ILevelEnhancement() = default;
    virtual void Apply() = 0;
    virtual void Unapply() = 0;
};

// Enhancements of mechas, people and missions, and the one place where they come into the scene and
// go again.
class LevelEnhancementData final : public Data<LevelEnhancementData> {
public:
    const Records<LevelEnhancementFixedDataRecord>& Fixed() const { return m_idToFixed; }
    const Records<LevelEnhancementLocalizedDataRecord>& Localized() const {
        return m_idToLocalized;
    }
    LevelEnhancementUsage GetUsage(uint32_t id) const { return m_idToFixed.At(id)->usage; }

    // Each call makes another one. Whoever applies an enhancement keeps it and hands it back.
    engine::Task<ILevelEnhancement*> Apply(uint32_t id) const;
    void Unapply(ILevelEnhancement& enhancement) const;

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    AssetTableLoader<DataTableBase> m_localizedTableLoader;
    Records<LevelEnhancementFixedDataRecord> m_idToFixed;
    Records<LevelEnhancementLocalizedDataRecord> m_idToLocalized;
};

} // namespace ZoDirovu::Data
