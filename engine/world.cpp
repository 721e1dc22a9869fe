/*
 * Runs the frames and rules the lifetime of objects, components, pools, systems and scenes. Frame
 * moves the clocks and then alternates phases of systems with the components' hooks, routines and
 * tasks; destruction and scene changes requested on the way wait for its end. Waking collects a
 * tree first and calls hooks afterwards, and SetRunning enters components into the hook lists that
 * Frame runs. One world exists at a time, and the free clock functions read its time.
 */
#include "engine/world.h"

#include "engine/base/log.h"
#include "engine/pool.h"

#include <ctime>

namespace engine {

static World* s_current = nullptr;

static int64_t SystemLocalTime() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // The zone's offset is added so that plain division yields the local day: two hours east of
    // UTC adds 7200.
    return int64_t(now) + local.tm_gmtoff;
}

// The hook lists are indexed by int(Hook), so they stand in the order of that enum.
World::World(Clocks clocks)
    : m_clocks(clocks), m_hookLists{{Hook::FirstFrame, &Component::HaveFirstFrame},
                                    {Hook::Frame, &Component::OnFrame},
                                    {Hook::LateFrame, &Component::OnLateFrame},
                                    {Hook::PhysicsStep, &Component::OnPhysicsStep}} {
    if (s_current) throw std::logic_error("there is a world already");
    s_current = this;
}

World::~World() {
    // Objects go first, as their last hooks may use the rest; s_current is cleared last so that
    // World::Current() works until then.
    DestroyRoots(Spare::None);
    m_scheduler.Clear();
    m_pools.clear();
    while (!m_systemOrder.empty()) {
        m_systems[m_systemOrder.back()].reset();
        m_systemOrder.pop_back();
    }
    s_current = nullptr;
}

World& World::Current() {
    if (!s_current) throw std::logic_error("there is no world");
    return *s_current;
}

bool World::Exists() { return s_current; }

// ---- The frame

void World::Frame(float seconds) {
    CollectWork();
    m_time.frame++;
    m_time.realFrameTime = seconds;
    m_time.realNow += double(seconds);
    // A time scale of 0 stops now and the physics steps, while the real clocks go on.
    m_time.frameTime = seconds * m_time.timeScale;
    m_time.now += double(m_time.frameTime);

    RunPhase(Phase::Input);
    RunFirstFrames();
    PhysicsSteps();
    RunPhase(Phase::Navigation);

    // Repeated so that a component made since the last time has its first frame before its
    // OnFrame.
    RunFirstFrames();
    m_hookLists[int(Hook::Frame)].Run();
    RunPhase(Phase::Behaviour);

    RunNextFrameActions();
    m_scheduler.RunRoutines();
    m_scheduler.RunTasks();
    RunPhase(Phase::Tweens);
    RunPhase(Phase::Animators);

    RunFirstFrames();
    m_hookLists[int(Hook::LateFrame)].Run();

    DestroyRequested();
    ChangeScene();
}

void World::Draw() { RunPhase(Phase::Draw); }

void World::PhysicsSteps() {
    static constexpr double k_rounding = 1e-6;
    // What fills no step is carried over: were a step 0.02 s, a frame of 0.05 s would run two and
    // leave 0.01. k_rounding keeps a tiny shortfall of the sum from delaying a step.
    m_time.untilStep += double(m_time.frameTime);
    while (m_time.untilStep + k_rounding >= double(k_stepLength)) {
        m_time.untilStep -= double(k_stepLength);
        m_hookLists[int(Hook::PhysicsStep)].Run();
        RunPhase(Phase::Bodies);
        m_scheduler.RunAfterStep();
        RunFirstFrames();
    }
}

void World::RunFirstFrames() {
    HookList& due = m_hookLists[int(Hook::FirstFrame)];
    while (!due.IsEmpty()) due.Run();
}

void World::RunPhase(Phase phase) {
    auto& systems = m_phases[int(phase)];
    // The size is read anew each time, so a system that joins runs in this same pass.
    for (size_t i = 0; i < systems.size(); i++) {
        auto run = std::move(systems[i]); // it may make another system, which joins this phase
        LogFailures("in a system of the engine", run);
        systems[i] = std::move(run);
    }
}

void World::OnNextFrame(std::function<void()> action, ListenerOwner owner) {
    m_nextFrame.push_back({std::move(action), owner, m_time.frame});
}

void World::RunNextFrameActions() {
    size_t due = 0;
    while (due < m_nextFrame.size() && m_nextFrame[due].frame < m_time.frame) due++;
    const auto end = m_nextFrame.begin() + ptrdiff_t(due);
    // Taken out before any runs, since an action may add another. One added in frame 7 fails 7 < 7
    // and waits for frame 8.
    std::vector<Action> actions(std::make_move_iterator(m_nextFrame.begin()),
                                std::make_move_iterator(end));
    m_nextFrame.erase(m_nextFrame.begin(), end);
    for (const Action& action : actions)
        if (!action.owner.IsGone()) LogFailures("in an action of the next frame", action.run);
}

Task<> World::AddWork(std::function<void()> work) {
    // The work runs on a thread of its own, but its task is finished by CollectWork. Such a future
    // waits in its destructor, so the world does not end before its work.
    m_work.push_back({std::async(std::launch::async, std::move(work)), {}});
    return m_work.back().source.GetTask();
}

void World::CollectWork() {
    // With clocks moved by hand everything is taken, and get() below waits for it, so the frame in
    // which work completes does not depend on its speed.
    std::vector<Work> done;
    for (Work& work : m_work)
        if (m_clocks == Clocks::ByHand ||
            work.result.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            done.push_back(std::move(work));
    std::erase_if(m_work, [](const Work& work) { return !work.result.valid(); });
    for (Work& work : done) {
        try {
            work.result.get();
        } catch (...) {
            work.source.Fail(std::current_exception());
            continue;
        }
        work.source.Finish();
    }
}

// ---- Waking and sleeping

void World::CollectActivated(SceneObject& object) {
    // Parents come before children, and the tree is active and numbered before any hook runs.
    object.m_active = true;
    m_changing.push_back(&object);
    for (Component* component : object.m_components) Number(*component);
    for (SceneObject* child : object.m_children)
        if (child->MayBeActive() && !child->m_active) CollectActivated(*child);
}

void World::CollectActive(SceneObject& object) {
    object.m_active = false;
    m_changing.push_back(&object);
    for (SceneObject* child : object.m_children)
        if (child->m_active) CollectActive(*child);
}

// Destruction waits for the end of the frame, so the collected objects stay valid whatever the
// hooks do. They may switch objects on and off themselves: hence the shared stack.
void World::Activate(std::span<SceneObject* const> trees) {
    // Nested calls push above this part and cut back to their own begin, so begin to end stays
    // intact; indices survive when the vector grows.
    const size_t begin = m_changing.size();
    for (SceneObject* tree : trees)
        if (!tree->m_active && tree->MayBeActive()) CollectActivated(*tree);
    const size_t end = m_changing.size();

    // OnCreate has a pass of its own, so the OnEnable calls that follow can count on what it made.
    for (size_t i = begin; i < end; i++)
        for (size_t c = 0; c < m_changing[i]->m_components.size(); c++) {
            Component& component = *m_changing[i]->m_components[c];
            // If an earlier hook has switched the object off, the exchange is not reached and
            // OnCreate waits for the next waking.
            if (!m_changing[i]->m_active || std::exchange(component.m_created, true)) continue;
            if (Overrides(component.Class(), Hook::Create))
                component.Guarded([](Component& created) { created.OnCreate(); });
        }
    for (size_t i = begin; i < end; i++)
        for (size_t c = 0; c < m_changing[i]->m_components.size(); c++)
            m_changing[i]->m_components[c]->UpdateRunning();
    m_changing.resize(begin);
}

void World::Deactivate(SceneObject& tree) {
    const size_t begin = m_changing.size();
    CollectActive(tree);
    const size_t end = m_changing.size();
    for (size_t i = begin; i < end; i++)
        for (size_t c = 0; c < m_changing[i]->m_components.size(); c++) {
            Component& component = *m_changing[i]->m_components[c];
            // Activate has no counterpart, so a routine does not come back when its object wakes.
            component.StopRoutines();
            component.UpdateRunning();
        }
    m_changing.resize(begin);
}

void World::Wake(Component& component) {
    Number(component);
    // Set before the hook, so waking the object again from within it creates nothing twice.
    component.m_created = true;
    if (Overrides(component.Class(), Hook::Create))
        component.Guarded([](Component& created) { created.OnCreate(); });
    component.UpdateRunning();
}

void World::Number(Component& component) {
    // The upper 16 bits hold the class's order, raised so that negative ones sort first: -1 gives
    // 0x7fff, 0 gives 0x8000. The serial below decides within one order. Orders have to lie within
    // -32768 to 32767.
    component.m_key = uint64_t(component.Class().order + 0x8000) << 48 | ++m_serial;
}

void World::Renumber(SceneObject& tree) {
    for (Component* component : tree.m_components) {
        Number(*component);
        for (HookList& list : m_hookLists)
            if (component->m_places[&list - m_hookLists]) list.Reorder();
    }
    // Sleeping ones get their numbers from CollectActivated when they wake.
    for (SceneObject* child : tree.m_children)
        if (child->m_active) Renumber(*child);
}

void World::SetRunning(Component& component, bool running) {
    // Flag and lists are brought up to date before OnEnable or OnDisable, which may switch the
    // component again.
    component.m_running = running;
    if (Placement* placement = component.Object().m_placement) placement->OnContentChanged();
    const ClassInfo& type = component.Class();
    static constexpr Hook k_listed[] = {Hook::Frame, Hook::LateFrame, Hook::PhysicsStep};
    for (Hook hook : k_listed)
        if (Overrides(type, hook)) {
            if (running)
                m_hookLists[int(hook)].Add(component);
            else
                m_hookLists[int(hook)].Remove(component);
        }
    if (Overrides(type, Hook::FirstFrame) && !component.m_hadFirstFrame) {
        if (running)
            m_hookLists[int(Hook::FirstFrame)].Add(component);
        else
            m_hookLists[int(Hook::FirstFrame)].Remove(component);
    }
    if (running && Overrides(type, Hook::Enable))
        component.Guarded([](Component& c) { c.OnEnable(); });
    if (!running && Overrides(type, Hook::Disable))
        component.Guarded([](Component& c) { c.OnDisable(); });
}

// ---- Destruction

// The last hooks of things may request more of it, and may still use a pool that is destroyed.
void World::DestroyRequested() {
    while (!m_destroyedPools.empty() || !m_destroyedComponents.empty() ||
           !m_destroyedObjects.empty()) {
        // Taken out whole, so requests of the last hooks gather for the next round; the name keeps
        // the pools alive until the deletions below are done.
        const auto pools = std::exchange(m_destroyedPools, {});
        for (const auto& pool : pools) pool->DestroyCopies();
        for (const auto& component : std::exchange(m_destroyedComponents, {}))
            if (component) Delete(*component);
        for (const auto& object : std::exchange(m_destroyedObjects, {}))
            if (object) Delete(*object);
    }
}

// Children may still leave the tree until they are told themselves.
void World::TellDestroyed(SceneObject& tree) {
    tree.m_isEnding = true;
    // One that never had its OnCreate gets no OnDestroy either.
    tree.CallHook(Hook::Destroy, [](Component& component) {
        if (component.m_created) component.OnDestroy();
    });
    for (size_t i = 0; i < tree.m_children.size(); i++) TellDestroyed(*tree.m_children[i]);
}

void World::Delete(SceneObject& tree) {
    BeforeSleep.Raise(tree, nullptr);
    tree.m_isEnding = true;
    // Asleep first, so OnDisable precedes OnDestroy; detached last, so the hooks still find the
    // parent.
    if (tree.m_active) Deactivate(tree);
    TellDestroyed(tree);
    tree.Detach();
    delete &tree;
}

void World::Delete(Component& component) {
    SceneObject& object = component.Object();
    component.StopRoutines();
    component.m_isEnding = true;
    component.SetEnabled(false);
    if (component.m_created && Overrides(component.Class(), Hook::Destroy))
        component.Guarded([](Component& c) { c.OnDestroy(); });
    object.Forget(component);
    delete &component;
}

// ---- Scenes

void World::LoadScene(int index) {
    if (index < 0 || index >= int(m_scenes.size()))
        throw std::out_of_range(fmt::format("there is no scene {}", index));
    // Of several calls in a frame the last one counts.
    m_nextScene = index;
}

const std::string& World::SceneName() const {
    static const std::string none;
    return m_sceneIndex < 0 ? none : m_scenes[size_t(m_sceneIndex)].name;
}

void World::DestroyRoots(Spare spare) {
    static constexpr int k_mostRounds = 3; // last hooks may make new objects, which go as well
    for (int round = 0; round < k_mostRounds; round++) {
        for (SceneObject* root : m_roots)
            if (spare == Spare::None || !root->m_outlivesScenes) root->Destroy();
        DestroyRequested();
        // A pool ends with its node, and takes along its copies that live elsewhere.
        for (auto next = m_pools.begin(); next != m_pools.end();)
            if (const auto pool = next++; !pool->second->Node()) Pool::Destroy(pool->first);
    }
    DestroyRequested();
}

void World::ChangeScene() {
    if (m_nextScene < 0) return;
    DestroyRoots(Spare::Survivors);
    // Cleared before create() runs, so a scene may already ask for another; if create() throws,
    // OnSceneChanged is not raised.
    m_sceneIndex = std::exchange(m_nextScene, -1);
    LogFailures("while a scene was made", [this] {
        m_scenes[size_t(m_sceneIndex)].create();
        OnSceneChanged.Raise(SceneName());
    });
}

static SceneObject* FindActive(std::span<SceneObject* const> among, std::string_view name) {
    // Depth first; whatever lies below an inactive object is passed over.
    for (SceneObject* object : among) {
        if (!object->Active()) continue;
        if (object->Name() == name) return object;
        if (SceneObject* found = FindActive(object->Children(), name)) return found;
    }
    return nullptr;
}

SceneObject* World::FindObject(std::string_view name) const { return FindActive(m_roots, name); }

// ---- Clocks

double Now() { return World::Current().m_time.now; }
double RealNow() { return World::Current().m_time.realNow; }
float FrameTime() { return World::Current().m_time.frameTime; }
float RealFrameTime() { return World::Current().m_time.realFrameTime; }
float SinceStep() { return float(World::Current().m_time.untilStep); }
int64_t FrameNumber() { return World::Current().m_time.frame; }
float TimeScale() { return World::Current().m_time.timeScale; }
void SetTimeScale(float scale) { World::Current().m_time.timeScale = std::max(scale, 0.0f); }

int64_t LocalTime() {
    const World& world = World::Current();
    if (world.m_clocks == World::Clocks::Real) return SystemLocalTime();
    return world.m_time.localStart + int64_t(world.m_time.realNow);
}

// At realNow 12.7, setting 1000 stores 988, so LocalTime by hand gives 1000 now and 1001 at 13.2.
void World::SetLocalTime(int64_t seconds) { m_time.localStart = seconds - int64_t(m_time.realNow); }

} // namespace engine
