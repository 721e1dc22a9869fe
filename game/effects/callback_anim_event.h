#pragma once

#include "engine/component.h"

#include <functional>
#include <vector>

// Lets the clips beside it call whatever code has listed here: "TriggerAction 2".
class CallbackAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<CallbackAnimEvent>& fields);

    std::vector<std::function<void()>> InAnimEvents;

    void TriggerAction(int actionIdx);

    void OnDespawned() override;

private:
    bool m_ClearAllEventAfterDespawn = false;
};

// The clips of an end room have nothing to tell.
class EndRoomAnimEvent : public engine::Component {};
