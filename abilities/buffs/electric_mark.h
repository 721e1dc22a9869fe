#pragma once

#include "abilities/buffs/property_buff.h"
#include "foundation/collections/live_list.h"

class Alternator;
class EffectAnimObj;

// A mark of up to three levels over an enemy. Marked enemies near each other are pulled together,
// and at its third level a mark may grow an alternator.
class ElectricMark : public PropertyBuff {
public:
    static void Describe(engine::Fields<ElectricMark>& fields);

    void SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) override;
    void EndTheBuffWork(TypeOfEnding endingType) override;

    void OnSpawned(engine::Pool& pool) override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    engine::Ref<engine::Collider> m_NearByChecker;

private:
    engine::Routine LookForOthersFromNextFrame();
    void ShowLevel();
    void GrowAlternator();
    EffectAnimObj& SpawnOverTarget(const EffectAnimObj& effectPre, engine::SceneObject& followed);

    engine::Ref<EffectAnimObj> m_Lv1Mark, m_Lv2Mark, m_Lv3Mark;
    engine::Ref<Alternator> m_AlternatorEffect;
    engine::Ref<EffectAnimObj> m_AlternatorCalloutVFX;

    engine::SpawnRef<EffectAnimObj> m_SpawnedMarkVFX;
    engine::SpawnRef<Alternator> m_SpawnedAlternator;
};

enum class LINK_TYPE { ADD, REMOVE };

// Who has found whom nearby.
template <class T> class LinkTable {
public:
    struct Link {
        engine::SpawnRef<T> finder, found;
        bool operator==(const Link&) const = default;
    };

    const std::vector<Link>& All() const { return m_links; }
    int CountOf(const T& finder) const {
        return int(
            std::ranges::count_if(m_links, [&](auto& link) { return link.finder == &finder; }));
    }

    void Update(LINK_TYPE type, T& finder, T& found) {
        std::erase(m_links, Link{&finder, &found});
        if (type == LINK_TYPE::ADD) m_links.push_back({&finder, &found});
    }
    void Forget(const T& thing) {
        std::erase_if(m_links, [&](const Link& link) {
            return !link.finder || !link.found || link.finder == &thing || link.found == &thing;
        });
    }

private:
    std::vector<Link> m_links;
};

// Pulls the bearers of linked marks towards each other. The level has one.
class ElectricMarkManager : public engine::Component {
public:
    static void UpdateLink(LINK_TYPE type, ElectricMark& finder, ElectricMark& found);
    static void UpdateLink(ElectricMark& markToClear);

    void OnCreate() override { m_Ins = this; }
    void OnPhysicsStep() override;

private:
    void StopIfUnlinked(const ElectricMark& mark) const;

    static inline engine::Ref<ElectricMarkManager> m_Ins;
    LinkTable<ElectricMark> m_ElectricMarkToLinker;
};

// Sets off an alternator that touches several others, and them with it. The level has one.
class AlternatorManager : public engine::Component {
public:
    static void UpdateLink(LINK_TYPE type, Alternator& finder, Alternator& found);
    static void UpdateLink(Alternator& alternatorToClear);
    static void UpdateAlternatorCount(int change); // they hum for as long as there is one

    void OnCreate() override { m_Ins = this; }
    void OnLateFrame() override;

private:
    static inline engine::Ref<AlternatorManager> m_Ins;
    LinkTable<Alternator> m_AlternatorToLinker;
    Kelvane::LiveList<Alternator> m_EnoughCountList; // in this frame
    int m_SpawnedAlternatorCount = 0;
    engine::SpawnRef<SoundEffectObj> m_SpawnedAlternatorExistSFX;
};
