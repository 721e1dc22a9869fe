#pragma once

#include "engine/component.h"

namespace Kelvane::Scene {

// The script that each scene of the game carries. The one created last is the current one.
class SceneBase : public engine::Component {
public:
    static SceneBase* Current() { return s_current.Get(); }
    // Absent while a scene of another kind is current.
    template <class T> static T* GetCurrent() { return Current() ? Current()->As<T>() : nullptr; }

    int BuildIndex() const { return m_buildIdx; }
    const std::string& SceneName() const { return m_sceneName; }

    void OnCreate() override; // derived scripts call it first

private:
    static inline engine::Ref<SceneBase> s_current;

    int m_buildIdx = -1;
    std::string m_sceneName;
};

} // namespace Kelvane::Scene

namespace Kelvane {
using namespace Scene;
}
