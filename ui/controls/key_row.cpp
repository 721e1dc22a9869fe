/*
 * Blends the touch controls into a row of small buttons for players with keys or a controller, and
 * swaps the mouse arrow for a sight. OnCreate records how the buttons lie at rest. Each late frame
 * then moves m_part between 0, the touch layout, and 1, the row, and places, scales and alphas are
 * interpolated from it, so the buttons return to what was recorded.
 */
#include "ui/controls/key_row.h"

#include "engine/app/application.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/tween/ease.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/key_fingers.h"
#include "game/tutorial/in_game_tutorial.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/window.h"
#include "ui/manager/ui_manager.h"

using engine::Device;
using engine::Input;
using engine::SceneObject;
using engine::Vec2;
using engine::World;

static constexpr float k_buttonSize = 104; // as their pictures have it

void KeyRow::Describe(engine::Fields<KeyRow>& fields) {
    using K = KeyRow;
    fields.Add<&K::m_buttons, &K::m_paleParts, &K::m_sticks, &K::m_rims, &K::m_size, &K::m_gap>();
}

void KeyRow::OnCreate() {
    m_paleness = m_paleParts->Alpha();
    for (const auto& button : m_buttons)
        m_faces.push_back({button, button->LocalPosition().XY(), button->LocalScale().x});
}

// The tutorial explains the controls where they are.
bool KeyRow::IsWanted() const {
    static constexpr double k_patience = 1;
    const InGameTutorial* tutorial = InGameTutorial::Find();
    return World::Current().Get<engine::KeyFingers>().AreInUse() &&
           World::Current().Get<Input>().LastDevice() != Device::Fingers &&
           engine::RealNow() - m_lastTouch >= k_patience && !(tutorial && tutorial->IsPageOpen());
}

void KeyRow::OnLateFrame() {
    static constexpr float k_shrinks = 0.3f, k_returns = 0.1f; // seconds
    if (World::Current().Get<Input>().IsTouched()) m_lastTouch = engine::RealNow();
    const bool isWanted = IsWanted();
    // At rest in the touch layout nothing is written, which leaves places and alphas to others.
    // The clamp below makes the comparison with 0 exact.
    if (!isWanted && m_part == 0) return;

    // The step is negative on the way back: a frame of 0.02 seconds adds about 0.07 or takes off
    // 0.2.
    const float step = engine::RealFrameTime() / (isWanted ? k_shrinks : -k_returns);
    m_part = std::clamp(m_part + step, 0.0f, 1.0f);
    const float part = Eased(engine::Ease::InOutSine, m_part);
    for (size_t i = 0; i < m_faces.size(); i++) Place(m_faces[i], int(i), part);
    m_paleParts->SetAlpha(std::lerp(m_paleness, 1.0f, part));
    for (const auto& stick : m_sticks) stick->SetAlpha(1 - part);
    for (const auto& rim : m_rims) rim->SetColor(rim->Color().WithAlpha(1 - part));
}

void KeyRow::Place(const Face& face, int seat, float part) const {
    SceneObject& parent = *face.object->Parent();
    // Seat 0 is at this object and each next one 84 + 22 = 106 units further left by default, so
    // seat 2 lies at -212. The button may have another parent, hence the way through world space.
    const Vec2 there = parent.ToLocal(Object().ToWorld(Vec2{-float(seat) * (m_size + m_gap), 0}));
    const float unit =
        Length(Object().VectorToWorld({1, 0})) / Length(parent.VectorToWorld({1, 0}));
    const Vec2 place = Lerp(face.place, there, part);
    // Brings a picture of 104 units down to 84, a scale of about 0.81, corrected by unit where the
    // button's parent is scaled differently from the row.
    const float scale = std::lerp(face.scale, m_size / k_buttonSize * unit, part);
    if (face.object->LocalPosition().XY() != place) face.object->SetLocalPosition(place);
    if (face.object->LocalScale().x != scale) face.object->SetLocalScale({scale, scale, 1});
    if (SceneObject* key = face.object->Child("Key"))
        if (auto* group = key->Find<engine::Group>()) group->SetAlpha(part);
}

void Sight::OnLateFrame() {
    World& world = World::Current();
    const Input& input = world.Get<Input>();
    const UIManager* ui = UIManager::Find();
    const bool isShown = Joystick::Get<FiringJoystick>().WayOfMouse() &&
                         !Kelvane::Window::Current() && !(ui && ui->IsAsking());
    Object().Find<engine::Image>()->SetEnabled(isShown);
    if (isShown) Object().SetPlace(engine::Canvas::Of(Object())->ToWorld(input.MousePosition()));
    world.Get<engine::Application>().ShowMouse(!isShown &&
                                               input.LastDevice() != Device::Controller);
}

// No late frame follows while this is disabled, so the arrow has to be given back here.
void Sight::OnDisable() { World::Current().Get<engine::Application>().ShowMouse(true); }
