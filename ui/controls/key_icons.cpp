/*
 * Lists the fields of the picture store and of its markers, and keeps the store reachable through
 * KeyIns() from one scene to the next.
 */
#include "ui/controls/key_icons.h"

#include "engine/fields.h"

void KeyIconManager::Describe(engine::Fields<KeyIconManager>& fields) {
    using M = KeyIconManager;
    fields.Add<&M::A_Xbox, &M::B_Xbox, &M::X_Xbox, &M::Y_Xbox, &M::LT_Xbox, &M::RT_Xbox,
               &M::LB_Xbox, &M::RB_Xbox, &M::Select_Xbox, &M::Start_Xbox, &M::A_NS, &M::B_NS,
               &M::X_NS, &M::Y_NS, &M::Plus_NS, &M::Minus_NS>();
    fields.Add<&M::LStrick, &M::L_Up, &M::L_Down, &M::L_Left, &M::L_Right, &M::L_Hor, &M::L_Vert,
               &M::L3, &M::RStrick, &M::R_Up, &M::R_Down, &M::R_Left, &M::R_Right, &M::R_Hor,
               &M::R_Vert, &M::R3, &M::DPad_Up, &M::DPad_Down, &M::DPad_Left, &M::DPad_Right>();
}

void KeyIconManager::OnCreate() {
    // The manager created last is the one that KeyIns() returns; before any is created, KeyIns()
    // gives null.
    s_instance = this;
    Object().KeepOverScenes();
}

void KeyRequest::Describe(engine::Fields<KeyRequest>& fields) {
    fields.Add<&KeyRequest::TargetRender, &KeyRequest::TargetImage, &KeyRequest::Key>();
}
