#pragma once

#include "engine/component.h"
#include "engine/tween/curve.h"

// Holds the curves that all weapons share. Both are read at the share of the heat, 0 to 1.
class WeaponManager : public engine::Component {
public:
    static void Describe(engine::Fields<WeaponManager>& fields);

    static WeaponManager* InsManager() { return s_instance.Get(); } // the one created last
    static const engine::Curve& WeaponCoolingCurve() { return *s_instance->m_weaponCoolingCurve; }
    static const engine::Curve& HeatfillCurve() { return *s_instance->m_heatFillCurve; }

    void OnCreate() override { s_instance = this; }

private:
    static inline engine::Ref<WeaponManager> s_instance;

    engine::Ref<const engine::Curve> m_weaponCoolingCurve; // times the weapon's cooling speed
    engine::Ref<const engine::Curve> m_heatFillCurve;
};
