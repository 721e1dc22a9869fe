/*
 * Keeps the tree of scene objects, with their poses, activity and components. Attach and Detach
 * enter an object among its parent's children, or the world's roots, and take it out again.
 * Changes of the pose only mark the subtree as outdated; UpdatePose later computes the world pose
 * from the parent's. Waking and putting to sleep is left to World, which is called once the tree
 * is in its new state. An object owns its components and children and deletes them with itself.
 */
#include "engine/scene_object.h"

#include "engine/pool.h"
#include "engine/world.h"

#include <stdexcept>

namespace engine {

SceneObject::SceneObject(std::string_view name) : m_name(name) {}

// Doesn't leave its parent's list: whoever deletes an object detaches it first, as Remove does.
SceneObject::~SceneObject() {
    for (Component* component : m_components) delete component;
    for (SceneObject* child : m_children) delete child;
}

SceneObject& SceneObject::Create(std::string_view name, SceneObject* parent) {
    auto& object = *new SceneObject(name);
    object.Attach(parent);
    object.m_active = object.MayBeActive();
    return object;
}

SceneObject& SceneObject::CreateTemplate(std::string_view name) {
    return Create(name, &Templates());
}

SceneObject& SceneObject::Templates() {
    static auto* templates = new SceneObject("Templates"); // templates outlive every world
    templates->m_activeSelf = false;
    return *templates;
}

// Appends only. The object must have left its old list, and pose and activity are up to the
// caller.
void SceneObject::Attach(SceneObject* parent) {
    m_parent = parent;
    (parent ? parent->m_children : World::Current().m_roots).push_back(this);
    if (parent) parent->StructureChanged();
}

void SceneObject::Detach() {
    std::erase(m_parent ? m_parent->m_children : World::Current().m_roots, this);
    if (m_parent) m_parent->StructureChanged();
    m_parent = nullptr;
}

void SceneObject::StructureChanged() {
    // Counted all the way up, so a change anywhere below shows at each object above it.
    for (SceneObject* object = this; object; object = object->m_parent) object->m_structure++;
    if (m_placement && m_active) m_placement->OnContentChanged();
}

void SceneObject::SetLayer(int layer) {
    m_layer = uint8_t(layer);
    m_version++;
    TellListeners();
}

void SceneObject::SetActive(bool active) {
    // Raised before anything changes, so handlers still find the object active.
    if (!active && m_active) World::Current().BeforeSleep.Raise(*this, nullptr);
    if (m_activeSelf == active) return;
    m_activeSelf = active;
    if (MayBeActive())
        World::Current().Activate(*this);
    else if (m_active)
        World::Current().Deactivate(*this);
}

void SceneObject::Destroy() {
    // Queued once, however often it is called; the object lives on until the world takes up the
    // list.
    if (std::exchange(m_isDestroyed, true)) return;
    World::Current().m_destroyedObjects.push_back(this);
}

void SceneObject::KeepOverScenes() {
    SceneObject* root = this;
    while (root->m_parent) root = root->m_parent;
    // The mark stays with this root, also when the object later moves to another.
    root->m_outlivesScenes = true;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (m_isEnding) return; // its last hooks have been called
    // IsBelow also holds for the object itself, so it can't become its own parent either.
    if (parent && parent->IsBelow(*this))
        throw std::logic_error(m_name + " can't become a child of " + parent->m_name);
    if (m_active && parent && !parent->m_active) World::Current().BeforeSleep.Raise(*this, nullptr);
    const WorldPose before = InWorld();

    const bool moves = parent != m_parent;
    if (moves) {
        Detach();
        Attach(parent);
    }
    // What leaves a sleeping copy doesn't wait for that copy's next life.
    if (!m_pooledCopy && Identity(this).IsAsleep() && !Identity(parent).IsAsleep())
        Pool::BeginLives(*this);
    switch (keep) {
    case Keep::LocalPose:
        PoseChanged();
        break;
    case Keep::Nothing:
        m_localAngle = 0;
        m_localScale = {1, 1, 1};
        // Last, as it announces the new angle and scale along with the position.
        SetLocalPosition({});
        break;
    case Keep::WorldPose:
        if (moves) TakeWorldPose(before);
        break;
    }

    if (!m_active && MayBeActive())
        World::Current().Activate(*this);
    else if (m_active && !MayBeActive())
        World::Current().Deactivate(*this);
    else if (m_active && moves)
        World::Current().Renumber(*this);
}

// It looks as before. A mirror shows every turn the other way round, so the angle of what enters or
// leaves one changes.
void SceneObject::TakeWorldPose(const WorldPose& pose) {
    const WorldPose above = m_parent ? m_parent->InWorld() : WorldPose();
    // World scale 6 below a parent of 2 becomes 3; below a parent of 0 it stays 6, as no local
    // scale could bring it back.
    const auto over = [](float whole, float part) { return part == 0 ? whole : whole / part; };
    m_localScale = {over(pose.scale.x, above.scale.x), over(pose.scale.y, above.scale.y),
                    over(pose.scale.z, above.scale.z)};

    // A negative scale has turned the axis round, so it is turned back before its angle is read.
    // An unscaled object at 30 degrees that enters a parent with x scale -1 gets x scale -1 and
    // angle -30.
    const Vec2 xAxis = m_localScale.x < 0 ? -pose.xAxis : pose.xAxis;
    const Vec2 local = m_parent ? m_parent->VectorToLocal(xAxis) : xAxis;
    // Without a direction, when something above or the object itself is scaled to nothing, the
    // difference of the angles must do.
    SetLocalAngle(local == Vec2() ? pose.angle - above.angle : AngleOf(local));
    SetPosition(pose.position);
}

void SceneObject::MoveToChildIndex(size_t index) {
    if (m_parent && m_parent->m_isEnding) return; // its children are told of that one by one
    auto& siblings = m_parent ? m_parent->m_children : World::Current().m_roots;
    // Taken out first, so index counts the others: A of A, B, C moved to 1 gives B, A, C, and 9
    // puts it last.
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + ptrdiff_t(std::min(index, siblings.size())), this);
    if (m_parent) m_parent->StructureChanged();
}

// Goes one name at a time: Arm/Hand looks for Arm here and lets it look for Hand. Two dots lead to
// the parent, the first of equal names wins, and a missing step gives null.
SceneObject* SceneObject::Child(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    const auto child = std::ranges::find(m_children, name, &SceneObject::m_name);
    SceneObject* next = name == ".." ? m_parent : child != m_children.end() ? *child : nullptr;
    return next && slash != path.npos ? next->Child(path.substr(slash + 1)) : next;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object == &other) return true;
    return false;
}

// ---- Poses

void SceneObject::PoseChanged() {
    // Told each time, even if the pose is outdated already; placements further down aren't told.
    if (m_placement && m_active) m_placement->OnMoved();
    OutdatePose();
}

void SceneObject::OutdatePose() {
    // So listeners hear of only the first of several changes until somebody reads the pose again.
    if (m_poseIsOld) return; // nobody looked since the last change, also not below
    m_poseIsOld = true;
    m_version++;
    TellListeners();
    for (SceneObject* child : m_children) child->OutdatePose();
}

void SceneObject::TellListeners() {
    // m_next is read after the call, so a listener must outlive its own OnPoseChanged.
    for (PoseListener* listener = m_listeners; listener; listener = listener->m_next)
        listener->OnPoseChanged();
}

void SceneObject::Listen(PoseListener& listener) {
    // One m_next means one list: a listener must not be in any when it comes here.
    listener.m_next = m_listeners;
    m_listeners = &listener;
}

void SceneObject::Unlisten(PoseListener& listener) {
    PoseListener** place = &m_listeners;
    while (*place && *place != &listener) place = &(*place)->m_next;
    if (*place) *place = listener.m_next;
}

const SceneObject::WorldPose& SceneObject::UpdatePose() const {
    if (m_placement) m_localPosition = {m_placement->LocalPlace(), m_localPosition.z};
    const Vec2 right = Rotated({1, 0}, m_localAngle);
    const Vec2 up{-right.y, right.x};
    m_world.position = m_localPosition;
    m_world.angle = m_localAngle;
    m_world.scale = m_localScale;
    m_world.xAxis = right * m_localScale.x;
    m_world.yAxis = up * m_localScale.y;
    if (m_parent) {
        const WorldPose& above = m_parent->InWorld();
        const auto turned = [&](Vec2 v) { return above.xAxis * v.x + above.yAxis * v.y; };
        m_world.position =
            above.position + Vec3(turned(m_localPosition.XY()), m_localPosition.z * above.scale.z);
        // Angle and scale are just added and multiplied; only the axes show mirroring and the skew
        // below an unevenly scaled parent.
        m_world.angle += above.angle;
        m_world.scale = m_localScale * above.scale;
        m_world.xAxis = turned(m_world.xAxis);
        m_world.yAxis = turned(m_world.yAxis);
    }
    m_poseIsOld = false;
    return m_world;
}

void SceneObject::SetLocalPosition(Vec3 position) {
    m_localPosition = position;
    // Otherwise UpdatePose would read the old place back from the placement.
    if (m_placement) m_placement->SetLocalPlace(position.XY());
    PoseChanged();
}

void SceneObject::SetLocalAngle(float degrees) {
    m_localAngle = degrees;
    PoseChanged();
}

void SceneObject::SetLocalScale(Vec3 scale) {
    m_localScale = scale;
    PoseChanged();
}

float SceneObject::Angle() const { return WrapAngle(InWorld().angle); }

void SceneObject::SetAngle(float degrees) {
    SetLocalAngle(m_parent ? degrees - m_parent->InWorld().angle : degrees);
}

void SceneObject::SetPosition(Vec3 position) {
    if (m_parent) {
        const float depth = m_parent->InWorld().scale.z;
        const float z = position.z - m_parent->InWorld().position.z;
        position = {m_parent->ToLocal(position.XY()), depth == 0 ? z : z / depth};
    }
    SetLocalPosition(position);
}

Vec2 SceneObject::VectorToWorld(Vec2 local) const {
    const WorldPose& pose = InWorld();
    return pose.xAxis * local.x + pose.yAxis * local.y;
}

Vec2 SceneObject::ToWorld(Vec2 local) const {
    return InWorld().position.XY() + VectorToWorld(local);
}

Vec2 SceneObject::ToLocal(Vec2 world) const { return VectorToLocal(world - Position().XY()); }

Vec2 SceneObject::VectorToLocal(Vec2 v) const {
    const Vec2 x = InWorld().xAxis, y = InWorld().yAxis;
    // Solves v = x * a + y * b for a and b. With x (0, 2), y (-2, 0) and v (0, 4) the area is 4
    // and the result (2, 0).
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0) return {}; // scaled to nothing
    return {(v.x * y.y - v.y * y.x) / area, (x.x * v.y - x.y * v.x) / area};
}

// ---- Components

Component& SceneObject::Add(const ClassInfo& type) {
    if (!type.construct || !type.asComponent)
        throw std::logic_error(std::string(type.name) + " can't be added to an object");
    Component& component = *type.asComponent(type.construct());
    component.m_object = this;
    component.m_class = &type;
    m_components.push_back(&component);
    m_hooks |= type.hooks;
    if (auto* placement = component.As<engine::Placement>()) {
        m_placement = placement;
        // Hands the present place to the placement, which from now on decides it.
        SetLocalPosition(m_localPosition);
    }
    StructureChanged();
    if (m_active) World::Current().Wake(component);
    return component;
}

// Doesn't delete: the component is left to the caller.
void SceneObject::Forget(Component& component) {
    std::erase(m_components, &component);
    if (m_placement && m_placement == component.As<engine::Placement>()) m_placement = nullptr;
    StructureChanged();
}

void SceneObject::Remove(Component& component) {
    if (m_active) throw std::logic_error("an active object can't lose a component at once");
    Forget(component);
    delete &component;
}

void SceneObject::Remove(SceneObject& child) {
    if (m_active) throw std::logic_error("an active object can't lose a child at once");
    child.Detach();
    delete &child;
}

} // namespace engine
