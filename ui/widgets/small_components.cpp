/*
 * Holds small interface parts that mostly adjust one thing about an engine class or give authored
 * fields to other code. They don't depend on each other.
 */
#include "ui/widgets/small_components.h"

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/canvas.h"

void CustomDialogOptionBtn::OnPointerEnter(engine::Pointer& pointer) {
    CustomButton::OnPointerEnter(pointer);
    engine::LogInfo("find pointer enter");
}

void DialogueContainer::Describe(engine::Fields<DialogueContainer>& fields) {
    fields.Add<&DialogueContainer::TalkerHeadIcon, &DialogueContainer::TalkerName,
               &DialogueContainer::Comment>();
}

void DialogueContainer::OnCreate() { engine::BindChildren(*this); }

engine::SceneObject& CustomDropDown::CreateDropdownList(engine::SceneObject& source) {
    engine::SceneObject& list = Dropdown::CreateDropdownList(source);
    // The order is set on the canvas of the finished list, so the base class has to build it
    // first.
    list.Find<engine::Canvas>()->SetOrder(1);
    return list;
}

void AnimEventClose::Describe(engine::Fields<AnimEventClose>& fields) {
    fields.Add<&AnimEventClose::Anim, &AnimEventClose::Img>();
    // Makes Close callable by name from an animation clip.
    fields.Event<&AnimEventClose::Close>();
}

// Runs at the clip's event and again from OnDisable, which is harmless as it just switches both
// components off. Their objects stay active, and either field may be empty.
void AnimEventClose::Close() {
    if (Anim) Anim->SetEnabled(false);
    if (Img) Img->SetEnabled(false);
}

void ClickPosParticle::Describe(engine::Fields<ClickPosParticle>& fields) {
    fields.Add<&ClickPosParticle::m_ClickPosParticle, &ClickPosParticle::m_TargetCamera>();
}

void StyleButton::Describe(engine::Fields<StyleButton>& fields) {
    fields.Add<&StyleButton::ActionList>();
}
