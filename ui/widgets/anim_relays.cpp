/*
 * Lets animation clips raise signals or act on the scene, through the methods that each class
 * registers as events.
 */
#include "ui/widgets/anim_relays.h"

#include "engine/fields.h"
#include "engine/pool.h"

void BoxUIAnimEvent::Describe(engine::Fields<BoxUIAnimEvent>& fields) {
    using E = BoxUIAnimEvent;
    fields.Event<&E::OpenComplete, &E::CloseBox, &E::Recycle, &E::OnCloseComplete>();
}

void RandomPAbAnim::Describe(engine::Fields<RandomPAbAnim>& fields) {
    fields.Base<BoxUIAnimEvent>();
    fields.Event<&RandomPAbAnim::StartRefresh>();
}

void RandomPAbAnim::Recycle() {
    BoxUIAnimEvent::Recycle();
    // From here on a switch-off has nothing left to make up for.
    m_NormalComplete = true;
}

void RandomPAbAnim::OnDisable() {
    // The flag is false only between StartRefresh and Recycle. A box switched off in that span
    // would leave its OnRecycleEvent listeners waiting, so it is raised here.
    if (!m_NormalComplete) Recycle();
    OpenComplete();
}

void MerchantUIAnimEffect::Describe(engine::Fields<MerchantUIAnimEffect>& fields) {
    fields.Event<&MerchantUIAnimEffect::RecycleSelf>();
}

void MerchantUIAnimEffect::RecycleSelf() { engine::Despawn(*Object().Parent()); }

void UI_RoomCompleteTip_AnimEvent::Describe(engine::Fields<UI_RoomCompleteTip_AnimEvent>& fields) {
    fields.Add<&UI_RoomCompleteTip_AnimEvent::TargetTransform>();
    fields.Event<&UI_RoomCompleteTip_AnimEvent::AnimEnd>();
}

void UI_RoomCompleteTip_AnimEvent::AnimEnd() { TargetTransform->SetLocalScale({}); }
