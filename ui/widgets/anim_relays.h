#pragma once

#include "engine/component.h"
#include "engine/signal.h"

// What the clips of the interface call.

// Of a box that is shown on a screen.
class BoxUIAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<BoxUIAnimEvent>& fields);

    engine::Signal<> OnOpenCompleteEvent, OnCloseBoxEvent, OnRecycleEvent, OnCloseCompleteEvent;

    void OpenComplete() { OnOpenCompleteEvent.Raise(); }
    void CloseBox() { OnCloseBoxEvent.Raise(); }
    virtual void Recycle() { OnRecycleEvent.Raise(); }
    void OnCloseComplete() { OnCloseCompleteEvent.Raise(); }
    void ClearRecycleEvent() { OnRecycleEvent.Clear(); }
};

// When it is switched off halfway, it tells at once what its clip would still have told.
class RandomPAbAnim : public BoxUIAnimEvent {
public:
    static void Describe(engine::Fields<RandomPAbAnim>& fields);

    void StartRefresh() { m_NormalComplete = false; }
    void Recycle() override;

    void OnDisable() override;

private:
    bool m_NormalComplete = true;
};

// One that is switched off halfway is over: it doesn't go on when its window opens again.
class MerchantUIAnimEffect : public engine::Component {
public:
    static void Describe(engine::Fields<MerchantUIAnimEffect>& fields);

    void RecycleSelf(); // with its parent

    void OnDisable() override { RecycleSelf(); }
};

class UI_RoomCompleteTip_AnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<UI_RoomCompleteTip_AnimEvent>& fields);

    void AnimEnd();

private:
    engine::Ref<engine::SceneObject> TargetTransform;
};
