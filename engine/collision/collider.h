#pragma once

#include "engine/collision/shape.h"
#include "engine/scene_object.h"

#include <cstdint>

namespace engine {

// A shape that can be touched, as large as its object and all parents scale it. Triggers report
// what touches them; all others are solid for bodies.
class Collider : public Component, private PoseListener {
public:
    static void Describe(Fields<Collider>& fields);

    bool IsTrigger() const { return m_isTrigger; }
    bool IsSolid() const { return !m_isTrigger && ActiveAndEnabled(); }
    void SetIsTrigger(bool isTrigger) { Set(m_isTrigger, isTrigger); }
    Vec3 Center() const { return m_center; }
    void SetCenter(Vec3 center) { Set(m_center, center); }

    // Layers, one bit each. The layer table tells which ones meet; a single collider may look for
    // more, and keep away from some.
    uint32_t MeetsAlso() const { return m_meetsAlso; }
    void SetMeetsAlso(uint32_t layers) { Set(m_meetsAlso, layers); }
    uint32_t MeetsNever() const { return m_meetsNever; }
    void SetMeetsNever(uint32_t layers) { Set(m_meetsNever, layers); }
    bool Meets(const Collider& other) const;

    virtual Shape InWorld() const = 0;
    engine::Bounds Bounds() const { return InWorld().Bounds(); }
    Vec3 ClosestPoint(Vec3 point) const { return InWorld().ClosestPoint(point); }
    bool Contains(Vec3 point) const { return Overlap(Shape::Point(point), InWorld()); }

    void OnEnable() final;
    void OnDisable() final;
    void OnFieldsWritten() final { OnPoseChanged(); }

protected:
    template <class T> void Set(T& field, T value) {
        field = value;
        OnPoseChanged();
    }

    struct Placed {
        Vec3 center;
        Vec2 right;
        Vec3 scale; // never negative
    };
    Placed Place() const;

private:
    void OnPoseChanged() final;

    Vec3 m_center;
    bool m_isTrigger = false;
    uint32_t m_meetsAlso = 0;
    uint32_t m_meetsNever = 0;

    uint32_t m_number = 0; // among all enabled colliders; 0 while it is none of them
};

class BoxCollider : public Collider {
public:
    static void Describe(Fields<BoxCollider>& fields);

    Vec3 Size() const { return m_size; }
    void SetSize(Vec3 size) { Set(m_size, size); }
    Shape InWorld() const override;

private:
    Vec3 m_size{1, 1, 1};
};

class SphereCollider : public Collider {
public:
    static void Describe(Fields<SphereCollider>& fields);

    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Set(m_radius, radius); }
    Shape InWorld() const override;

private:
    float m_radius = 0.5f;
};

class CapsuleCollider : public Collider {
public:
    static void Describe(Fields<CapsuleCollider>& fields);

    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Set(m_radius, radius); }
    float Height() const { return m_height; } // with both ends
    void SetHeight(float height) { Set(m_height, height); }
    int Axis() const { return m_axis; } // 0 lies along x, 1 along y, 2 stands in depth
    void SetAxis(int axis) { Set(m_axis, axis); }
    Shape InWorld() const override;

private:
    float m_radius = 0.5f;
    float m_height = 1;
    int m_axis = 1;
};

} // namespace engine
