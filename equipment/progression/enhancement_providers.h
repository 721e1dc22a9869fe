#pragma once

#include "equipment/progression/mecha_enhancements.h"

#include <set>

// Keeps track of the enhancements that come from one source, one of each id at most.
class EnhancementRecord : public engine::System {
public:
    // Without those that still load. One that has gone with its scene is absent.
    const auto& IdToInstance() const { return m_idToInstance; }
    bool IsApplied(uint32_t id) const;

    void Unapply(uint32_t id); // also one that still loads

protected:
    engine::Task<LevelEnhancement*> Provide(uint32_t id);

    std::set<uint32_t> m_wanted; // applied, or on the way

private:
    engine::Task<LevelEnhancement*> Load(uint32_t id);

    std::map<uint32_t, engine::Ref<LevelEnhancement>> m_idToInstance;
    std::map<uint32_t, engine::Task<LevelEnhancement*>> m_loads;
};

// There is one of each in every world.
template <class TSelf, class TEnhancement> class EnhancementProvider : public EnhancementRecord {
public:
    static TSelf& Instance() { return engine::World::Current().Get<TSelf>(); }

    // Gives nothing for one that is refused, cancelled or of another kind.
    engine::Task<TEnhancement*> Apply(uint32_t id) {
        if (Refuses(id)) co_return nullptr;
        co_return dynamic_cast<TEnhancement*>(co_await Provide(id));
    }

private:
    virtual bool Refuses(uint32_t id) const = 0;
};

// For the mecha that is installed.
class MechaEnhancementProvider final
    : public EnhancementProvider<MechaEnhancementProvider, MechaLevelEnhancement> {
public:
    explicit MechaEnhancementProvider(engine::World&) {}

private:
    bool Refuses(uint32_t id) const override { return IsApplied(id); }
};

// For what people offer during a run. After it, all of them can be offered again.
class NPCEnhancementProvider final
    : public EnhancementProvider<NPCEnhancementProvider, ItemLikeEnhancement> {
public:
    explicit NPCEnhancementProvider(engine::World&);

    std::vector<uint32_t> PickDropableIds(int count) const; // of those not chosen yet
    void UnapplyAll();

private:
    bool Refuses(uint32_t id) const override;

    engine::ScopedConnection m_leavingDungeon;
};
