#pragma once

#include "engine/hook_list.h"
#include "engine/routine.h"
#include "engine/scene_object.h"
#include "engine/signal.h"

#include <array>
#include <future>
#include <map>

namespace engine {

class Pool;

// Where the systems of the engine join the frame.
enum class Phase {
    Input,      // before anything else: touches become pointer events
    Bodies,     // in each physics step, after the step hooks: bodies move, contacts are told
    Navigation, // after the physics steps, before the frame hooks
    Behaviour,  // after the frame hooks
    Tweens,     // after routines and tasks
    Animators,  // before the late hooks
    Draw,       // when this frame is shown: cameras and canvases fill their draw lists
    Count
};

// One part of the engine that lives as long as the world: made when it is first asked for.
class System {
public:
    virtual ~System() = default;
};

struct SceneSource {
    std::string name;
    std::function<void()> create; // makes the objects of the scene
};

// Everything that is alive, and the clocks it lives by. There is one at a time.
class World {
public:
    enum class Clocks { Real, ByHand };

    explicit World(Clocks clocks = Clocks::ByHand);
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current();
    static bool Exists();

    // Plays one frame of that many real seconds.
    void Frame(float seconds);
    // After a frame that is to be seen; headless play leaves most of them out.
    void Draw();

    template <class S> S& Get() {
        static const size_t number = s_systemCount++;
        if (number >= m_systems.size()) m_systems.resize(s_systemCount);
        if (!m_systems[number]) {
            m_systemOrder.push_back(number);
            auto made = std::make_unique<S>(*this); // may ask for other systems
            m_systems[number] = std::move(made);
        }
        return static_cast<S&>(*m_systems[number]);
    }
    void At(Phase phase, std::function<void()> run) { m_phases[int(phase)].push_back(run); }

    // Runs at the next frame's turn of such actions, in the order of the requests, whether time
    // stands still or not. With an owner it ends with that owner.
    void OnNextFrame(std::function<void()> action, ListenerOwner owner = {});

    void SetLocalTime(int64_t seconds); // only for clocks that are driven by hand

    // While everything still works: an object with all below it is about to be switched off,
    // despawned or destroyed, or only that component of it.
    Signal<SceneObject&, Component*> BeforeSleep;

    // Scenes have build indexes. The change is carried out at the end of the frame; of several
    // requests in one frame the last counts.
    void SetScenes(std::vector<SceneSource> scenes) { m_scenes = std::move(scenes); }
    void LoadScene(int index);
    int SceneIndex() const { return m_sceneIndex; }
    const std::string& SceneName() const;
    Signal<const std::string&> OnSceneChanged;

    std::span<SceneObject* const> Roots() const { return m_roots; }
    SceneObject* FindObject(std::string_view name) const; // active ones only
    template <class T> T* FindFirst() const;              // on active objects only

    engine::Scheduler& Scheduler() { return m_scheduler; }

    // Result on the main thread, see OnWorker.
    Task<> AddWork(std::function<void()> work);

private:
    friend class Component;
    friend class Pool;
    friend class SceneObject;
    friend class TreeCopy;
    friend double Now();
    friend double RealNow();
    friend float FrameTime();
    friend float RealFrameTime();
    friend float SinceStep();
    friend int64_t FrameNumber();
    friend float TimeScale();
    friend void SetTimeScale(float);
    friend int64_t LocalTime();

    void PhysicsSteps();
    void RunFirstFrames();
    void RunPhase(Phase phase);
    void RunNextFrameActions();
    void CollectWork();

    void Activate(std::span<SceneObject* const> trees);
    void Activate(SceneObject& tree) { Activate(std::array{&tree}); }
    void Deactivate(SceneObject& tree);
    void CollectActivated(SceneObject& object);
    void CollectActive(SceneObject& object);
    void Wake(Component& component);
    void Number(Component& component);
    void Renumber(SceneObject& tree);
    void SetRunning(Component& component, bool running);
    void DestroyRequested();
    static void TellDestroyed(SceneObject& tree);
    void Delete(SceneObject& tree);
    void Delete(Component& component);
    enum class Spare { None, Survivors };
    void DestroyRoots(Spare spare);
    void ChangeScene();

    struct {
        double now = 0;
        double realNow = 0;
        float frameTime = 0;
        float realFrameTime = 0;
        float timeScale = 1;
        double untilStep = 0;
        int64_t frame = 0;
        int64_t localStart = 1767268800; // noon of a quiet day, when the calendar is driven by hand
    } m_time;
    Clocks m_clocks;

    static inline size_t s_systemCount = 0; // of all classes that were ever asked for
    std::vector<std::unique_ptr<System>> m_systems;
    std::vector<size_t> m_systemOrder;
    std::vector<std::function<void()>> m_phases[int(Phase::Count)];

    std::vector<SceneObject*> m_roots;
    uint64_t m_serial = 0;
    std::vector<SceneObject*> m_changing; // being switched on or off, by all calls under way
    HookList m_hookLists[4];
    std::vector<Ref<SceneObject>> m_destroyedObjects;
    std::vector<Ref<Component>> m_destroyedComponents;

    struct Action {
        std::function<void()> run;
        ListenerOwner owner;
        int64_t frame;
    };
    std::vector<Action> m_nextFrame;
    engine::Scheduler m_scheduler;
    struct Work {
        std::future<void> result;
        TaskSource<> source;
    };
    std::vector<Work> m_work;

    std::vector<SceneSource> m_scenes;
    int m_sceneIndex = -1;
    int m_nextScene = -1;

    std::map<std::string, std::unique_ptr<Pool>, std::less<>> m_pools;
    std::vector<std::unique_ptr<Pool>> m_destroyedPools; // their code may still be running
};

template <class T> T* World::FindFirst() const {
    for (SceneObject* root : m_roots)
        for (T* found : root->FindAllBelow<T>())
            if (dynamic_cast<Component*>(found)->Object().Active()) return found;
    return nullptr;
}

} // namespace engine
