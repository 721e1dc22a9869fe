#pragma once

#include "npc/figure.h"

namespace Kelvane::UI {
class Window;
}

// Passes on the two moments of the closing clip, each for the next time only.
class SafeRoomNPCAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<SafeRoomNPCAnimEvent>& fields);

    engine::Signal<> OnEnterClose, OnEndClose;

    void EnterClose() { std::exchange(OnEnterClose, {}).Raise(); }
    void EndClose() { std::exchange(OnEndClose, {}).Raise(); }
};

// One of the three who wait at the end of a sub-level. They say nothing: each opens a choice, once.
class SafeRoomNPC : public Figure {
public:
    static void Describe(engine::Fields<SafeRoomNPC>& fields);

    virtual void ActiveNPC();
    void InactiveNPC();

protected:
    virtual Kelvane::UI::Window& Choice() const = 0;
    virtual void OnClosePanel(); // it takes its leave
    void ActualInteractFunc() override;

private:
    engine::Ref<SafeRoomNPCAnimEvent> AnimEvent;
    std::string AnimName_CloseNPC = "CloseNPC";
};

// Offers an ability, and leads on to the next sub-level.
class Yhoundeh : public SafeRoomNPC {
    Kelvane::UI::Window& Choice() const override;
    void OnClosePanel() override;
};

// Offers an enhancement, and stays.
class Bast : public SafeRoomNPC {
    Kelvane::UI::Window& Choice() const override;
    void OnClosePanel() override {}
};

// Has an ability to offer, but doesn't let anybody ask for it.
class Vulthoom : public SafeRoomNPC {
public:
    void ActiveNPC() override;

private:
    Kelvane::UI::Window& Choice() const override;
};
