#pragma once

#include "engine/content/asset.h"

#include <vector>

namespace engine {
class SceneObject;
}

class LTWPropertyPAb;

// What an ability of the tables consists of. In content: AbilityGroup/Containers.containers.json.
class PAbContainer : public engine::Asset {
public:
    static void Describe(engine::Fields<PAbContainer>& fields);

    std::vector<engine::Ref<engine::SceneObject>> RelativePAbPreList; // templates of passives

    // Those of them that change a limit of the mecha, for whoever must know it beforehand.
    engine::Ref<LTWPropertyPAb> LTWWhichEffectMaxCW;
    engine::Ref<LTWPropertyPAb> LTWWhichEffectMaxShield;
    engine::Ref<LTWPropertyPAb> LTWWhichEffectMaxStruct;
};
