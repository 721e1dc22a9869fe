/*
 * Jolts a body for a moment when its owner loses shield or structure points. The callbacks made in
 * OnCreate note the time and switch the component on; OnFrame then eases the body back and
 * switches it off again.
 */
#include "enemies/actor/hit_flinch.h"

#include "enemies/actor/behav_avatar.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void HitFlinch::Describe(engine::Fields<HitFlinch>& fields) {
    fields.Add<&HitFlinch::m_push, &HitFlinch::m_squash, &HitFlinch::m_seconds>();
}

void HitFlinch::OnCreate() {
    BehavAvatar& owner = *Object().FindAbove<BehavAvatar>();
    for (auto* points : {&owner.ListenableShieldValue, &owner.ListenableStructValue})
        points->OnValueChanged.Connect(this, [this, &owner](int before, int now) {
            if (now >= before || !owner.IsWorking()) return;
            m_hitAt = Now();
            SetEnabled(true);
        });
}

void HitFlinch::OnFrame() {
    // Halfway, at 0.045 of 0.09 seconds, strength is 0.5: the body is pushed back 0.035 and scaled
    // to 1.06 by 0.94.
    const float strength = std::max(1 - float(Now() - m_hitAt) / m_seconds, 0.0f);
    // The sign of the x scale is the way the body faces and has to survive the squash.
    const float facing = std::copysign(1.0f, Object().LocalScale().x);
    Object().SetLocalPosition({-facing * m_push * strength, 0});
    Object().SetLocalScale({facing * (1 + m_squash * strength), 1 - m_squash * strength, 1});
    // The frame that reaches zero has already put the body back at rest.
    SetEnabled(strength > 0);
}
