#pragma once

#include "engine/content/asset.h"
#include "engine/scene_object.h"

namespace ZoDirovu {

// The kinds of automata that the player can summon.
class AutomataDatabase : public engine::Asset {
public:
    struct Model {
        int id = 0;
        std::string comment; // for whoever reads the table
        float alarmRange = 0;
        float startAtkRange = 0;
        float stopDistance = 0;
        float oriMoveSpd = 0;
        float towardSpd = 0;
        float aimRotateSpd = 0; // radians a second
        int maxShieldV = 0;
        int maxStructV = 0;
        float dmgVoidRate = 0;
        float lastTime = 0; // seconds that it stays
        engine::Ref<engine::SceneObject> prefabRef;

        static void Describe(engine::Fields<Model>& fields);
    };

    static void Describe(engine::Fields<AutomataDatabase>& fields);

    // An unknown id has the model that stands for none.
    const Model& Get(uint32_t id) const;
    std::span<const Model> Datas() const { return m_datas; }

private:
    Model m_null;
    std::vector<Model> m_datas;
};

} // namespace ZoDirovu
