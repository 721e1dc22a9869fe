#pragma once

#include "engine/scene_object.h"

namespace CorvalaSupport {

namespace detail {
engine::SceneObject& NewSingleObject(const engine::ClassInfo& type);
}

// A service that comes into being when it is first asked for, unless a scene has brought one, and
// outlives all scenes from then on.
template <class T> class SingleClassBase : public engine::Component {
public:
    static T& GetInstance() {
        if (!single) detail::NewSingleObject(engine::ClassOf<T>()).template Add<T>();
        single->Object().KeepOverScenes();
        return *single;
    }

    void OnCreate() override {
        if (!single) single = static_cast<T*>(this);
    }

private:
    static inline engine::Ref<T> single;
};

} // namespace CorvalaSupport
