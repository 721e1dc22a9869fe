#pragma once

#include "engine/drawing/picture.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/ui/image.h"

// The pictures of what there is to press on a game controller. Stays over all scenes.
class KeyIconManager : public engine::Component {
    using Icon = engine::Ref<const engine::Picture>;

public:
    static void Describe(engine::Fields<KeyIconManager>& fields);
    static KeyIconManager* KeyIns() { return s_instance.Get(); }

    Icon A_Xbox, B_Xbox, X_Xbox, Y_Xbox, LT_Xbox, RT_Xbox, LB_Xbox, RB_Xbox;
    Icon Select_Xbox, Start_Xbox;
    Icon A_NS, B_NS, X_NS, Y_NS, Plus_NS, Minus_NS;
    Icon LStrick, L_Up, L_Down, L_Left, L_Right, L_Hor, L_Vert, L3;
    Icon RStrick, R_Up, R_Down, R_Left, R_Right, R_Hor, R_Vert, R3;
    Icon DPad_Up, DPad_Down, DPad_Left, DPad_Right;

    void OnCreate() override;

private:
    static inline engine::Ref<KeyIconManager> s_instance;
};

enum class KEY_ICON {
    A,
    B,
    X,
    Y,
    SELECT,
    START,
    LT,
    RT,
    LB,
    RB,
    L3,
    R3,
    DPAD_UP,
    DPAD_DOWN,
    DPAD_LEFT,
    DPAD_RIGHT,
    L_UP,
    L_DOWN,
    L_LEFT,
    L_RIGHT,
    L_HOR,
    L_VERT,
    R_UP,
    R_DOWN,
    R_LEFT,
    R_RIGHT,
    R_HOR,
    R_VERT,
    L_STICK, // in all directions
    R_STICK
};

// Marks where such a picture is wanted. KeyCaption puts it there.
class KeyRequest : public engine::Component {
public:
    static void Describe(engine::Fields<KeyRequest>& fields);

    engine::Ref<engine::SpriteRenderer> TargetRender;
    engine::Ref<engine::Image> TargetImage;
    KEY_ICON Key{};
};
