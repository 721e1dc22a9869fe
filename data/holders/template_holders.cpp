/*
 * Publishes each loader as the current instance when it is created, then fetches its templates in
 * a routine, so callers may find them absent for a while.
 */
#include "data/holders/template_holders.h"

#include "engine/fields.h"
#include "foundation/flow/asset_catalog_helper.h"

namespace ZoDirovu {

void PrefabLoader::Describe(engine::Fields<PrefabLoader>& fields) {
    fields.Add<&PrefabLoader::m_TrackRadarPre, &PrefabLoader::m_genTransportEffectPrefab>();
}

void PrefabLoader::OnCreate() {
    s_ins = this;
    Start(LoadRadar());
}

engine::Routine PrefabLoader::LoadRadar() {
    m_loadedRadar = co_await Kelvane::AAExtensions::GetGameObjectAsync(m_TrackRadarPre);
}

void EffectLoader::OnCreate() {
    Object().KeepOverScenes();
    s_ins = this;
    Start(LoadEffects());
}

engine::Routine EffectLoader::LoadEffects() {
    co_await Kelvane::AssetCatalogHelper::TryLoadAssetsAsync<engine::SceneObject>(
        "Effect", [this](engine::SceneObject& effect) {
            // The first effect of a name is kept and later ones are passed over.
            if (!m_EffectDic.ContainsKey(effect.Name())) m_EffectDic.Add(effect.Name(), &effect);
        });
}

} // namespace ZoDirovu
