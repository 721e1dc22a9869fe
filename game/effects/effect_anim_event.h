#pragma once

#include "engine/component.h"

class EffectAnimObj;

// Stands beside the animator of an effect and hands on what its clips call.
class EffectAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<EffectAnimEvent>& fields);

    void InitRelative(EffectAnimObj& effect);

    void OnAnimEnd();
    void NoneParaFun01();

private:
    engine::Ref<EffectAnimObj> m_relativeEffect;
};
