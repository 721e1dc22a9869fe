#pragma once

#include "engine/routine.h"
#include "engine/scene_object.h"
#include "engine/signal.h"
#include "engine/world.h"
#include "foundation/objects/interfaces.h"

namespace Kelvane::Data {

// A component that loads data when the game starts, and keeps it over all scenes. All of them load
// side by side; the game goes on when TotalProgress is 1.
class DataBase : public engine::Component, public ITask {
public:
    struct Failure {
        std::string taskId;
        std::string message;
    };

    // Waits for the language, loads every data component, then lets each use the others' data.
    // One that fails stops the start there; the others still load to their end.
    static engine::Task<> Initialize();
    static engine::Signal<>& OnAllDone();

    static float TotalProgress(); // the share of components that are done
    static std::span<DataBase* const> All();
    static const std::vector<Failure>& Failures(); // to be shown to whoever waits

    const std::string& TaskId() const override { return m_taskId; } // the class name
    bool IsDone() const override { return m_isDone; }
    float Progress() const override { return m_progress; }
    void Report(float value) override { m_progress = value; }

    void OnCreate() override;
    void OnDestroy() override;

protected:
    virtual engine::Task<> InitializeAsyncImpl() = 0;
    virtual engine::Task<> PostInitializeAsyncImpl() { return engine::Task<>::Done(); }

private:
    engine::Task<> InitializeAsync();
    engine::Task<> InitializeLate();

    std::string m_taskId;
    bool m_isDone = false;
    float m_progress = 0;
};

// The one component of its class:
//     class AbilityData : public Kelvane::Data::Data<AbilityData> { ... };
template <class T> class Data : public DataBase {
public:
    // Found in the scene, or made when there is none.
    static T& Instance() {
        if (!s_instance) s_instance = engine::World::Current().FindFirst<T>();
        if (!s_instance)
            s_instance = &engine::SceneObject::Create(engine::ClassOf<T>().name).template Add<T>();
        return *s_instance;
    }

    // A second one goes with its whole object.
    void OnCreate() override {
        if (s_instance && s_instance != static_cast<T*>(this)) return Object().Destroy();
        s_instance = static_cast<T*>(this);
        DataBase::OnCreate();
    }

private:
    static inline engine::Ref<T> s_instance;
};

} // namespace Kelvane::Data
