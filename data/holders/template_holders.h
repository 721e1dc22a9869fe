#pragma once

#include "engine/component.h"
#include "engine/routine.h"
#include "engine/scene_object.h"
#include "foundation/collections/serializable_dictionary.h"

namespace ZoDirovu {

// Templates that a scene hands out to whoever asks.
class PrefabLoader : public engine::Component {
public:
    static PrefabLoader* Ins() { return s_ins.Get(); }
    static engine::SceneObject* TrackRadarPre() { return Ins()->m_loadedRadar.Get(); }

    engine::SceneObject* GenTransportEffectPrefab() const {
        return m_genTransportEffectPrefab.Get();
    }

    static void Describe(engine::Fields<PrefabLoader>& fields);
    void OnCreate() override;

private:
    engine::Routine LoadRadar();

    static inline engine::Ref<PrefabLoader> s_ins;

    engine::Ref<engine::SceneObject> m_TrackRadarPre;
    engine::Ref<engine::SceneObject> m_loadedRadar; // absent while it is loading
    engine::Ref<engine::SceneObject> m_genTransportEffectPrefab;
};

// Effects by name, for looks that replace the usual ones. There are none yet: whoever asks gets
// nothing and spawns its own template.
class EffectLoader : public engine::Component {
public:
    static EffectLoader* InsEffectLoader() { return s_ins.Get(); }
    static engine::SceneObject* GetEffectObj(std::string_view /*name*/) { return nullptr; }

    const auto& EffectDic() const { return m_EffectDic; }

    void OnCreate() override;

private:
    engine::Routine LoadEffects();

    static inline engine::Ref<EffectLoader> s_ins;

    Kelvane::SerializableDictionary<std::string, engine::Ref<engine::SceneObject>> m_EffectDic;
};

namespace IndexLoop {

// The next index of a ring.
inline int Loop(int range, int curIndex) { return curIndex < range - 1 ? curIndex + 1 : 0; }

} // namespace IndexLoop

} // namespace ZoDirovu
