#pragma once

#include "engine/ui/element.h"

namespace engine {

class Camera;
class Typeface;

enum class CanvasKind {
    Overlay, // above everything, without any camera
    Camera,  // fills the view of its camera
    World    // stands where its object stands, and is seen through its camera
};

enum class CanvasScaling {
    ConstantPixels, // a unit is as many pixels on every screen
    Reference       // a screen of the reference size fits whole
};

// What interface objects stand on. It draws everything below it into one list, and does so anew
// only when something there has changed: let moving things have a canvas of their own.
//
// A canvas below another one belongs to it, unless it has an order number of its own: then it is
// drawn later than what is around it, and hit first.
class Canvas : public Component {
public:
    static void Describe(Fields<Canvas>& fields);
    static Canvas* Of(const SceneObject& object); // the nearest one, on it or above it

    CanvasKind Kind() const { return m_kind; }
    void SetKind(CanvasKind kind);
    // Lies above all else that its camera shows. While that one is off, so is the canvas.
    engine::Camera* Camera() const { return Outermost().m_camera.Get(); }
    void SetCamera(engine::Camera* camera, float planeDistance = 10);
    int Order() const { return m_order; } // higher ones lie above
    void SetOrder(int order);

    void SetConstantPixels(float pixelsPerUnit); // in place of the reference size

    Vec2 Size() const; // in its own units
    float PixelsPerUnit() const;

    // Between pixels of the screen and the world in which the canvas stands.
    Vec2 ToWorld(Vec2 screenPoint) const;
    Vec2 ToScreen(Vec2 worldPoint) const;

    // Whether it is drawn apart from the canvas above it.
    bool HasOwnList() const { return m_hasOrder || !Object().FindAbove<Canvas>(); }

    void DrawAnew();
    void ContentChanged(); // something on it has come, gone, woken up or fallen asleep

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Canvases;

    // What the groups around an object mean for it.
    struct Rules {
        float alpha = 1;
        bool catchesTouches = true;
        bool operator==(const Rules&) const = default;

        bool Enter(const SceneObject& object); // false when nothing there is to be seen
    };
    struct Surroundings {
        Axes axes;
        Rules rules;
        std::optional<Rect> clip;
    };
    struct Target {
        const Element* element;
        Axes axes;
        Rect area;
        std::optional<Rect> clip;
    };

    const Canvas& Outermost() const;
    int PassOrder() const;
    void FitScreen();
    Rect View() const; // the part of its plane that fills the screen
    void Refresh();
    void Visit(SceneObject& object, Surroundings around, const Painter::Target& target);
    void VisitContent(SceneObject& object, Surroundings& around, const Painter::Target& target);
    void VisitElement(const Element& element, const Surroundings& around,
                      const Painter::Target& target);

    CanvasKind m_kind = CanvasKind::Overlay;
    Ref<engine::Camera> m_camera;
    float m_planeDistance = 10;
    CanvasScaling m_scaling = CanvasScaling::Reference;
    Vec2 m_reference{1920, 1080};
    float m_constantPixels = 1;
    bool m_hasOrder = false; // of its own, though another canvas is above it
    int m_order = 0;

    int m_passOrder = 0; // as it was when all were sorted
    bool m_isDrawn = false;
    bool m_isShown = false; // nothing above it hides it
    Rules m_drawnRules;
    float m_drawnPixelsPerUnit = 0;
    int m_drawnFromAtlas = 0;
    const Typeface* m_drawnJapanese = nullptr; // the same text has other letters in Japanese
    DrawList m_list;
    std::vector<Target> m_targets; // back to front
};

// A point of the screen in the units of an object; without a camera for what lies on an overlay.
// Absent when the object is scaled to nothing.
std::optional<Vec2> ToLocal(const SceneObject& object, Vec2 screenPoint,
                            const Camera* camera = nullptr);

// All canvases that are switched on.
class Canvases : public System {
public:
    explicit Canvases(World& world);

    // Everything that a touch at this point of the screen meets, topmost first.
    std::vector<const Element*> HitsAt(Vec2 screenPoint);
    SceneObject* TopmostAt(Vec2 screenPoint);

private:
    friend class Canvas;

    std::span<Canvas* const> Refreshed(); // those with lists of their own, back to front
    template <class Visitor> void VisitHits(Vec2 screenPoint, Visitor wantsMore);

    std::vector<Canvas*> m_canvases;
    std::vector<Canvas*> m_backToFront;
    bool m_isSorted = true;
};

} // namespace engine
