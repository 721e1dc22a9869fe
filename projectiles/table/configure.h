#pragma once

#include "engine/base/vec.h"
#include "engine/content/asset.h"

namespace engine {
class SceneObject;
}
class EffectAnimObj;

// Settings that rows of the projectile table name by a code.
class Configure : public engine::Asset {
public:
    static void Describe(engine::Fields<Configure>& fields);

    const std::string& GetFeatureCode() const { return m_featureCode; }
    void SetFeatureCode(std::string code) { m_featureCode = std::move(code); }

private:
    std::string m_featureCode;
};

// What kind of shot a shell makes: Projectiles/ProShellConfigure.shells.json.
class ShellConfigure : public Configure {
public:
    enum class PRO_TYPE { PROJECTILE, EXPLOSION, MELEE, LASER, NONE_VISUAL, SPECIAL };
    enum class COLLIDER_TYPE { BOX, CAP };

    static void Describe(engine::Fields<ShellConfigure>& fields);

    PRO_TYPE ProType{};
    COLLIDER_TYPE ColliderType{}; // these three for a shot that is not seen
    engine::Vec3 Center;
    engine::Vec3 Size; // of a capsule: radius, height, axis
    engine::Ref<engine::SceneObject> TrailParticleObj;
    float TrailExistTime = 0;
    engine::Ref<EffectAnimObj> HealEffectObj;
    engine::Ref<EffectAnimObj> IndieEffectAnimPre;
};

// A buff that a shot hands out: Projectiles/ProBuffConfigure.shotbuffs.json.
class BuffConfigure : public Configure {
public:
    enum class EFFECT_TARGET { OWNER, TARGET_AVATAR, TARGET_OF_ENEMY };
    enum class TRIGGER_TYPE {
        ON_DAMAGE_TARGET,
        ON_HIT_TARGET,
        ON_PRO_RECYCLE,
        ON_HIT_OBSTACLE_AND_AVATAR
    };
    enum class BUFF_TYPE {
        PROPERTY_NO_SUP,
        PROPERTY_WITH_SUP,
        DURATION_WITH_NO_SUP,
        DURATION_WITH_SUP,
        INVINCIBLE,
        UNSTOP,
        BEHAVIOUR_LIMIT
    };
    enum class BEHAVIOUR_LIMIT_LEVEL { LV1, LV2 };

    static void Describe(engine::Fields<BuffConfigure>& fields);

    EFFECT_TARGET EffectTarget{};
    TRIGGER_TYPE TriggerType{};
    BUFF_TYPE BuffType{};
    float EffectTime = 0;
    float EffectValue = 0;
    float EffectBreak = 0;
    BEHAVIOUR_LIMIT_LEVEL BehavLimLv{};
    int SuperposMaxLayers = 2;
    int SuperposLayersPerTime = 1;
};
