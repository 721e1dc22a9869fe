#pragma once

#include "engine/collision/shape.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/routine.h"
#include "engine/world.h"

#include <string_view>

namespace engine {

class Body;

// Makes the object and all below it a room to walk in: its floors, obstacles and cliffs, told apart
// by the layers of their colliders. The room may be moved; no way leads from one to another.
class NavRoom : public Component {
public:
    static void Describe(Fields<NavRoom>& fields);

    // One walks where it stood, until its room begins anew.
    static void TakeAway(const SceneObject& obstacle);

    void OnCreate() override;
    void OnSpawned(Pool& pool) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class NavAgent;

    Vec2 Offset() const { return Object().Position().XY(); }
    NavMesh::Plan MakePlan() const;
    void KeepUpToDate();
    static Task<> BuildAnew(SpawnRef<NavRoom> room, NavMesh::Plan plan);
    void LayOut(std::shared_ptr<const NavMesh> mesh);

    uint32_t m_floors = 1 << 18;
    uint32_t m_obstacles = 1 << 11;
    uint32_t m_cliffs = 1 << 22;
    float m_wallDistance = 0.5f;

    std::shared_ptr<const NavMesh> m_whole; // shared by all rooms that are alike
    std::shared_ptr<const NavMesh> m_mesh;
    std::vector<Vec2> m_gone; // where obstacles of this mesh stood
    bool m_isBeingBuilt = false;
};

// Walks its object over the ground of a room. While it is enabled it owns the place of the object:
// where others put it, it goes on from the nearest point of its areas. What a Body beside it
// pushes slides along their edges.
class NavAgent : public Component {
public:
    // How far from the ground a place may be: it ends before walls, and leaves out what is narrow.
    static constexpr float k_reach = 2.5f;

    static void Describe(Fields<NavAgent>& fields);

    // Active, enabled and on the ground of a room. Otherwise the calls below do nothing and give
    // false, or no path.
    bool IsOnMesh();

    bool SetDestination(Vec3 place);
    bool Stop(); // keeps the destination
    bool Resume();
    bool IsStopped() const { return m_isStopped; }
    // The corners of the way there, with its own place first; empty when there is no whole one.
    std::vector<Vec3> PathTo(Vec3 place);
    bool HasPathTo(Vec3 place);

    // Along the way to the destination; endless without a way. It rests when this is below the
    // stopping distance.
    float RemainingDistance();

    // To the nearest ground, and forgets the destination. Works while disabled, too.
    bool Warp(Vec3 place);

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }
    float Radius() const { return m_radius; } // other agents walk around it
    void SetRadius(float radius) { m_radius = radius; }
    float StoppingDistance() const { return m_stoppingDistance; }
    void SetStoppingDistance(float distance) { m_stoppingDistance = distance; }

    // By name: "Walkable", "Cliff".
    bool MayEnter(std::string_view area) const;
    void SetMayEnter(std::string_view area, bool mayEnter);

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Navigation;
    friend class NavRoom;

    using Crowd = std::span<NavAgent* const>;

    void FindGround(Vec2 place);
    void FindCorners(Vec2 place, std::vector<Vec2>& corners) const;
    void FindWay();
    void Walk(Crowd crowd);
    void FollowWay(float length);
    void MoveTo(Vec2 place);
    Vec2 EndOfSlide(Vec2 way) const;
    void SlideBy(Vec2 way);
    bool RunsInto(const NavAgent& other, Vec2 direction, float length) const;
    bool StepAround(Crowd crowd, float step, float ahead);
    void KeepApartFrom(Crowd crowd);

    float m_speed = 3.5f;
    float m_radius = 0.5f;
    float m_stoppingDistance = 0;
    uint32_t m_areas = Bit(NavArea::Walkable);

    Ref<NavRoom> m_room;
    Ref<Body> m_body;
    Vec2 m_place;     // where it believes to be
    float m_side = 0; // on which it passes those in its way: 1 left, -1 right
    bool m_isStopped = false;
    std::optional<Vec2> m_destination;
    bool m_isWalking = false;
    bool m_wayIsOld = false;
    std::vector<Vec2> m_way; // the corners that lie ahead, the destination first
};

} // namespace engine
