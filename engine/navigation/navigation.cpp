/*
 * Moves agents over the ground of rooms. A room turns the colliders below it into a plan in its
 * own coordinates, and rooms with equal plans get one mesh. In the navigation phase all agents
 * take their steps first and push apart afterwards, so that the pushes see where the walking has
 * led. Walk and the calls that need ground begin with IsOnMesh, which compares m_place with the
 * object and looks for ground anew when something else moved it or m_room was cleared. Changes of
 * mesh or areas therefore only clear m_room.
 */
#include "engine/navigation/navigation.h"

#include "engine/base/log.h"
#include "engine/collision/body.h"
#include "engine/fields.h"

#include <numeric>

namespace engine {

// The rooms and those who walk in them.
class Navigation : public System {
public:
    explicit Navigation(World& world) {
        world.At(Phase::Navigation, [this] {
            for (NavAgent* agent : agents) agent->Walk(agents);
            for (NavAgent* agent : agents) agent->KeepApartFrom(agents);
        });
    }

    // Rooms that are copies of each other share one.
    std::shared_ptr<const NavMesh> MeshOf(const NavMesh::Plan& plan) {
        // Plans are compared corner by corner, which works because OutlineOf rounds them. Meshes
        // stay here as long as this system does.
        for (const auto& mesh : m_meshes)
            if (mesh->MadeFrom() == plan) return mesh;
        return m_meshes.emplace_back(std::make_shared<NavMesh>(plan));
    }

    std::vector<NavRoom*> rooms;
    std::vector<NavAgent*> agents;
    std::vector<Vec2> corners; // of a way that nobody keeps

private:
    std::vector<std::shared_ptr<const NavMesh>> m_meshes;
};

// ---- Rooms

void NavRoom::Describe(Fields<NavRoom>& fields) {
    fields.Add<&NavRoom::m_floors, &NavRoom::m_obstacles, &NavRoom::m_cliffs,
               &NavRoom::m_wallDistance>();
}

void NavRoom::OnCreate() {
    // Only m_mesh is replaced when obstacles go; m_whole stays for OnSpawned to return to.
    m_whole = m_mesh = World::Current().Get<Navigation>().MeshOf(MakePlan());
}
void NavRoom::OnSpawned(Pool&) {
    m_gone.clear();
    m_isBeingBuilt = false;
    LayOut(m_whole);
}
void NavRoom::OnEnable() {
    if (m_mesh) World::Current().Get<Navigation>().rooms.push_back(this); // else it has no ground
}
void NavRoom::OnDisable() { std::erase(World::Current().Get<Navigation>().rooms, this); }

// Round shapes get sixteen corners. They are rounded, so that copies of a room are equal wherever
// they stand.
static NavMesh::Outline OutlineOf(const Shape& shape, Vec2 offset) {
    static constexpr float k_steps = 64; // in a unit
    NavMesh::Outline outline;
    for (int i = 0; i < 16; i++) {
        // Starting at 11.25 degrees keeps each direction off the axes of the shape, so that the
        // signs below are clear. Four directions fall into each quarter: a box without radius
        // gives each of its corners four times, a circle gives sixteen different ones.
        const Vec2 way = Rotated(shape.right, 22.5f * float(i) + 11.25f);
        const Vec2 side{std::copysign(shape.half.x, Dot(way, shape.right)),
                        std::copysign(shape.half.y, Dot(way, shape.Up()))};
        Vec2 corner =
            shape.center - offset + shape.right * side.x + shape.Up() * side.y + way * shape.radius;
        corner = {std::round(corner.x * k_steps) / k_steps,
                  std::round(corner.y * k_steps) / k_steps};
        // Drops the repeated corners, also where the round closes. A box keeps 4 of 16, a box
        // without height 2, a mere point 1.
        if (outline.empty() || (corner != outline.back() && corner != outline.front()))
            outline.push_back(corner);
    }
    return outline;
}

NavMesh::Plan NavRoom::MakePlan() const {
    NavMesh::Plan plan{.wallDistance = m_wallDistance};
    for (const Collider* collider : Object().FindAllBelow<Collider>()) {
        if (!collider->Enabled() || !collider->Object().Active()) continue;
        const Shape shape = collider->InWorld();
        if (shape.front > 0) continue; // out of play
        const uint32_t layer = 1u << collider->Object().Layer();
        // The pairs refer to the lists of the plan, so that push_back fills the plan itself. A
        // layer in several masks adds its outline to several lists, one in none is left out.
        const std::pair<uint32_t, std::vector<NavMesh::Outline>&> kinds[] = {
            {m_floors, plan.floors}, {m_obstacles, plan.obstacles}, {m_cliffs, plan.cliffs}};
        for (auto& [layers, outlines] : kinds)
            if (layers & layer) outlines.push_back(OutlineOf(shape, Offset()));
    }
    return plan;
}

// ---- What is broken

void NavRoom::TakeAway(const SceneObject& obstacle) {
    // Only notes the centres, in the coordinates of the room, so the colliders must still be in
    // place. The ground changes later, once an agent walks in this room and calls KeepUpToDate.
    auto* room = obstacle.FindAbove<NavRoom>();
    if (!room) return;
    for (const Collider* collider : obstacle.FindAllBelow<Collider>())
        room->m_gone.push_back(collider->InWorld().center - room->Offset());
}

// A large room takes many times as long as a frame may, so that it is built on another thread, and
// once for all that broke in the meantime.
void NavRoom::KeepUpToDate() {
    // What breaks during a build waits in m_gone for the next one.
    if (m_gone.empty() || m_isBeingBuilt) return;

    // An outline does not know its collider, so it is recognized by its middle. Rounding moves a
    // corner by at most 1/128 along each axis, about 0.008, well within the 0.05 allowed here.
    const auto hasStoodThere = [&](const NavMesh::Outline& obstacle) {
        static constexpr float k_rounding = 0.05f;
        const Vec2 middle =
            std::accumulate(obstacle.begin(), obstacle.end(), Vec2()) / float(obstacle.size());
        return std::ranges::any_of(
            m_gone, [&](Vec2 place) { return Distance(place, middle) < k_rounding; });
    };
    // Starts from the present mesh and not from the whole one, so that what fell earlier stays
    // away.
    NavMesh::Plan plan = m_mesh->MadeFrom();
    // Without a match nothing is built. The flag is set before BuildAnew, which clears it at its
    // end.
    m_isBeingBuilt = std::erase_if(plan.obstacles, hasStoodThere) > 0;
    m_gone.clear();
    if (m_isBeingBuilt) BuildAnew(this, std::move(plan));
}

// The worker gets its own plan and a holder for the result, and touches nothing of the room. The
// room is checked after the wait because it may be gone by then. The new mesh does not go through
// MeshOf, so no other room gets it.
Task<> NavRoom::BuildAnew(SpawnRef<NavRoom> room, NavMesh::Plan plan) {
    const auto mesh = std::make_shared<std::shared_ptr<const NavMesh>>(); // may outlive this world
    co_await OnWorker([mesh, plan] { *mesh = std::make_shared<NavMesh>(plan); });
    if (!room) co_return;
    room->m_isBeingBuilt = false;
    room->LayOut(*mesh);
}

// Whoever walks here finds his place and his way anew.
void NavRoom::LayOut(std::shared_ptr<const NavMesh> mesh) {
    m_mesh = std::move(mesh);
    for (NavAgent* agent : World::Current().Get<Navigation>().agents)
        if (agent->m_room == this) agent->m_room = nullptr;
}

// ---- Agents

void NavAgent::Describe(Fields<NavAgent>& fields) {
    fields.Add<&NavAgent::m_speed, &NavAgent::m_radius, &NavAgent::m_stoppingDistance,
               &NavAgent::m_areas>();
}

// Begins without a room, so that the first IsOnMesh looks for ground. The Body is looked up only
// here: one that is added later goes unnoticed until the agent is enabled again.
void NavAgent::OnEnable() {
    m_room = nullptr;
    m_body = Object().Find<Body>();
    m_side = 0;
    m_isStopped = false;
    m_destination.reset();
    m_way.clear();
    World::Current().Get<Navigation>().agents.push_back(this);
}

void NavAgent::OnDisable() { std::erase(World::Current().Get<Navigation>().agents, this); }

// The first room with ground in reach wins, even if another one is nearer. Without any, m_room
// stays empty. The object itself is not moved here.
void NavAgent::FindGround(Vec2 place) {
    m_room = nullptr;
    m_place = place;
    m_wayIsOld = true;
    for (NavRoom* room : World::Current().Get<Navigation>().rooms)
        if (const auto found = room->m_mesh->Nearest(place - room->Offset(), k_reach, m_areas)) {
            m_room = room;
            m_place = *found + room->Offset();
            return;
        }
}

// More than a question: it brings m_place in line with the object, and may move the object when a
// push slides.
bool NavAgent::IsOnMesh() {
    if (!ActiveAndEnabled()) return false;
    const Vec2 place = Object().Position().XY();
    const Vec2 pushed = m_body ? m_body->TakeTravelled() : Vec2();
    if (!m_room || !m_room->ActiveAndEnabled())
        FindGround(place);
    else if (place != m_place) {
        // If the object is where the push alone would have brought it, the push is repeated as a
        // slide from the old place, which cannot jump over a wall. Any other difference means that
        // someone placed it, and the nearest ground counts.
        static constexpr float k_rounding = 0.01f;
        if (Distance(m_place + pushed, place) < k_rounding)
            SlideBy(pushed);
        else
            FindGround(place);
    }
    return bool(m_room);
}

bool NavAgent::SetDestination(Vec3 place) {
    if (!IsOnMesh()) return false;
    // Setting the same destination in every frame costs no new search. An old way stays marked as
    // old.
    m_wayIsOld = m_wayIsOld || m_destination != place.XY();
    m_destination = place.XY();
    return true;
}

bool NavAgent::Stop() {
    if (!IsOnMesh()) return false;
    m_isStopped = true;
    return true;
}

bool NavAgent::Resume() {
    if (!IsOnMesh()) return false;
    m_isStopped = false;
    return true;
}

bool NavAgent::Warp(Vec3 place) {
    // Calls FindGround directly, since IsOnMesh refuses while disabled. On failure the object and
    // the destination stay as they are.
    FindGround(place.XY());
    if (!m_room) return false;
    m_destination.reset();
    m_way.clear();
    Object().SetPosition({m_place, place.z});
    return true;
}

std::vector<Vec3> NavAgent::PathTo(Vec3 place) {
    std::vector<Vec3> path;
    if (!IsOnMesh()) return path;
    const float depth = Object().Position().z;
    std::vector<Vec2> corners;
    FindCorners(place.XY(), corners);
    for (Vec2 corner : corners) path.emplace_back(corner, depth);
    return path;
}

bool NavAgent::HasPathTo(Vec3 place) {
    if (!IsOnMesh()) return false;
    // A shared buffer, overwritten by the next call, saves an allocation per question.
    auto& corners = World::Current().Get<Navigation>().corners;
    FindCorners(place.XY(), corners);
    return !corners.empty();
}

// Needs m_room, so callers ask IsOnMesh first. The mesh knows only room coordinates, hence the
// offset on the way in and out.
void NavAgent::FindCorners(Vec2 place, std::vector<Vec2>& corners) const {
    const Vec2 offset = m_room->Offset();
    m_room->m_mesh->FindPath(m_place - offset, place - offset, k_reach, m_areas, corners);
    for (Vec2& corner : corners) corner += offset;
}

void NavAgent::FindWay() {
    if (!std::exchange(m_wayIsOld, false)) return;
    m_way.clear();
    if (!m_destination) return;
    FindCorners(*m_destination, m_way);
    // Reversed, the next corner is at the back, where it is cheap to remove. A path of own place,
    // B, C, D becomes D, C, B.
    std::ranges::reverse(m_way);
    if (!m_way.empty()) m_way.pop_back(); // its own place
}

float NavAgent::RemainingDistance() {
    if (IsOnMesh()) FindWay();
    if (!m_room || m_way.empty()) return std::numeric_limits<float>::infinity();
    float distance = Distance(m_place, m_way.back());
    for (size_t i = 1; i < m_way.size(); i++) distance += Distance(m_way[i - 1], m_way[i]);
    return distance;
}

void NavAgent::Walk(Crowd crowd) {
    static constexpr float k_inside = 0.01f; // it stops that much closer than it has to
    // Cleared before any return, so that KeepApartFrom leaves those alone who rest or have no
    // ground.
    m_isWalking = false;
    if (!IsOnMesh()) return;
    m_room->KeepUpToDate();
    if (m_destination && !m_isStopped) {
        // With a stopping distance of 1 it rests at 0.99, so that RemainingDistance really falls
        // below 1. Without a way this is infinite, which is why the step asks m_way first.
        const float ahead = RemainingDistance() - std::max(m_stoppingDistance - k_inside, 0.0f);
        const float step = m_way.empty() ? 0 : std::min(ahead, m_speed * FrameTime());
        m_isWalking = step > 0;
        if (m_isWalking && !StepAround(crowd, step, ahead)) FollowWay(step);
    }
    // Also without a step, since IsOnMesh may have found ground away from where the object stands.
    MoveTo(m_place);
}

// Needs a way that is not empty. With a length of 3 and the next corner 1 away, it goes to the
// corner, drops it and goes 2 towards the one after.
void NavAgent::FollowWay(float length) {
    while (true) {
        const float distance = Distance(m_place, m_way.back());
        m_place = MoveTowards(m_place, m_way.back(), length);
        length -= distance;
        // The last corner is kept, so that the remaining distance on arrival is 0 and not
        // infinite.
        if (length <= 0 || m_way.size() == 1) return;
        m_way.pop_back();
    }
}

void NavAgent::MoveTo(Vec2 place) {
    m_place = place;
    if (Object().Position().XY() != place) Object().SetPlace(place);
}

Vec2 NavAgent::EndOfSlide(Vec2 way) const {
    const Vec2 from = m_place - m_room->Offset();
    return m_room->Offset() + m_room->m_mesh->Slide(from, from + way, m_areas);
}

void NavAgent::SlideBy(Vec2 way) {
    MoveTo(EndOfSlide(way));
    // A slide may leave the straight line to the next corner, so the corners are sought again.
    m_wayIsOld = true;
}

// ---- Among others

bool NavAgent::RunsInto(const NavAgent& other, Vec2 direction, float length) const {
    // Finds the point of the coming stretch that is closest to the other. With radii of 0.5, one
    // that is 0.6 ahead and 0.8 aside is in the way, as 0.8 is less than 1. For the agent itself
    // along is 0, so callers need not leave it out.
    const Vec2 toOther = other.m_place - m_place;
    const float along = Dot(toOther, direction), room = m_radius + other.m_radius;
    const Vec2 nearest = direction * std::min(along, length);
    return along > 0 && SquaredLength(toOther - nearest) < room * room;
}

// Takes the free direction that is nearest to its way. It keeps to the side that it has chosen
// until the way is free again, and so gets around a whole group. False when nobody is in the way,
// or when there is no getting around them.
bool NavAgent::StepAround(Crowd crowd, float step, float ahead) {
    static constexpr float k_foresight = 1, k_turn = 15, k_widestTurn = 120;
    // Looks no farther than it still has to go, so that those well beyond its goal do not turn it
    // aside.
    const float length = std::min(ahead, k_foresight);
    const auto isFree = [&](Vec2 direction) {
        return std::ranges::none_of(crowd, [&](const NavAgent* other) {
            return other->m_room == m_room && RunsInto(*other, direction, length);
        });
    };
    const Vec2 wanted = Normalized(m_way.back() - m_place);
    if (isFree(wanted)) {
        m_side = 0;
        return false;
    }

    // Tries 15 degrees to the right, 15 to the left, then 30 and so on up to 120.
    for (float turn = k_turn; turn <= k_widestTurn; turn += k_turn)
        for (const float side : {-1.0f, 1.0f}) {
            const Vec2 direction = Rotated(wanted, side * turn), probe = direction * m_radius;
            // While m_side is 0 both sides are tried. Afterwards the opposite one is skipped, or
            // it would turn back and forth before a group.
            if (side == -m_side || !isFree(direction)) continue;
            // Tries a slide of one radius. If the ground lets it end more than half a radius off,
            // the direction leads into an edge.
            if (Distance(EndOfSlide(probe), m_place + probe) > m_radius / 2) continue; // a wall
            m_side = side;
            SlideBy(direction * step);
            return true;
        }
    // Forgets the side, so that both are open in the next frame. Walk now follows the way
    // regardless, and KeepApartFrom handles the overlap.
    m_side = 0;
    return false;
}

// Only those who walk make room, and never faster than they walk.
void NavAgent::KeepApartFrom(Crowd crowd) {
    if (!m_isWalking) return;
    Vec2 push;
    for (const NavAgent* other : crowd) {
        const Vec2 away = m_place - other->m_place;
        const float room = m_radius + other->m_radius;
        if (other == this || SquaredLength(away) >= room * room) continue;
        // Two in the very same place have no direction between them, so it moves across its way.
        // The way is not empty here, because m_isWalking requires one.
        const Vec2 apart = away != Vec2() ? away : Rotated(m_way.back() - m_place, 90);
        // The deeper the overlap, the stronger the push: radii of 0.5 at a distance of 0.7 give
        // 0.3.
        push += Normalized(apart) * (room - Length(away));
    }
    if (SquaredLength(push) > 0) SlideBy(ClampLength(push, m_speed * FrameTime()));
}

bool NavAgent::MayEnter(std::string_view area) const {
    const auto* entry = NamesOf<NavArea>().Find(area);
    return entry && (m_areas & Bit(NavArea(entry->value)));
}

void NavAgent::SetMayEnter(std::string_view area, bool mayEnter) {
    const auto* entry = NamesOf<NavArea>().Find(area);
    if (!entry) return LogWarning("there is no navigation area {}", area);
    const uint32_t bit = Bit(NavArea(entry->value));
    // Walkable is bit 1 and Cliff bit 2, so allowing cliffs turns 1 into 3, and forbidding them
    // turns it back.
    m_areas = mayEnter ? m_areas | bit : m_areas & ~bit;
    m_room = nullptr; // it may stand where it must not be any more
}

} // namespace engine
