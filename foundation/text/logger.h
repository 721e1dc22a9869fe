#pragma once

#include "engine/component.h"

namespace engine {
class Label;
}

// Shows the latest five log lines along the lower edge of the screen while it is enabled.
class Logger : public engine::Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Label> m_label;
    int m_listener = 0;
};
