/*
 * Works out what the player presses for a control on the device in use and shows it as a key name,
 * a mouse sign or a pad picture. SourcesOf turns a control into sources such as "Pad L1", using
 * the "Fingers" and "Controls" entries of the catalogue; ShortName and PictureOf turn a source
 * into text or a picture. KeyCaption switches its parts to fit, and KeyText puts the names into a
 * sentence. Both refresh when the input reports another device.
 */
#include "ui/controls/key_caption.h"

#include "engine/app/application.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "engine/ui/key_fingers.h"
#include "engine/ui/label.h"

using engine::Catalogue;
using engine::Device;
using engine::PadFamily;

static engine::Input& InputNow() { return engine::World::Current().Get<engine::Input>(); }

// ---- Where it is said what holds what

static constexpr std::string_view k_pad = "Pad ", k_mouse = "Mouse 0";

// What presses a named button on one of the devices: the first that the list has.
static std::string SourceOf(const std::string& button, Device device) {
    const auto& buttons = Catalogue::Get().Load<engine::Controls>("Controls").buttons;
    const auto sources = buttons.find(button);
    // A name that the list doesn't know is taken for a key itself, so an unlisted "W" comes back
    // as "W". A listed button with nothing for this device gives an empty string instead, which
    // hides a KeyCaption.
    if (sources == buttons.end()) return button;
    for (const std::string& source : sources->second)
        if (source.starts_with(k_pad) == (device == Device::Controller)) return source;
    return "";
}

// "Left Shift", "Mouse 0", "Pad L1", "Stick Left"; several only for a direction.
static std::vector<std::string> SourcesOf(const std::string& control, Device device) {
    // The first rule that fits wins: the button of the hand, then its stick on a controller, then
    // its keys, with the mouse where there are none. Every branch returns at least one entry,
    // which Refresh counts on when it takes the first.
    const auto& hands = Catalogue::Get().Load<engine::Fingers>("Fingers").controls;
    const auto found = hands.find(control);
    if (found == hands.end()) return {SourceOf(control, device)};
    const engine::Fingers::Hand& hand = found->second;
    if (!hand.button.empty()) return {SourceOf(hand.button, device)};
    if (device == Device::Controller) return {"Stick " + hand.stick};
    if (hand.keys.empty()) return {std::string(k_mouse)};
    std::vector<std::string> sources;
    for (const std::string& key : hand.keys) sources.push_back(SourceOf(key, device));
    return sources;
}

// ---- How it is called and what it looks like

static KEY_ICON IconOf(const std::string& source) {
    using enum KEY_ICON;
    static const std::map<std::string_view, KEY_ICON> k_icons{
        {"Pad A", A},
        {"Pad B", B},
        {"Pad X", X},
        {"Pad Y", Y},
        {"Pad Select", SELECT},
        {"Pad Start", START},
        {"Pad L2", LT},
        {"Pad R2", RT},
        {"Pad L1", LB},
        {"Pad R1", RB},
        {"Pad Left Stick", L3},
        {"Pad Right Stick", R3},
        {"Pad Up", DPAD_UP},
        {"Pad Down", DPAD_DOWN},
        {"Pad Left", DPAD_LEFT},
        {"Pad Right", DPAD_RIGHT},
        {"Stick Left", L_STICK},
        {"Stick Right", R_STICK},
    };
    // at() throws std::out_of_range for a source that isn't in the table, so a new pad button has
    // to be added above before a control may use it.
    return k_icons.at(source);
}

static std::string ShortName(const std::string& source) {
    static const std::map<std::string_view, std::string_view> k_names{
        {"Return", "Enter"}, {"Escape", "Esc"}, {"Left Shift", "Shift"}};
    if (source.starts_with(k_pad)) return std::string(engine::NameOf(IconOf(source)));
    const auto name = k_names.find(source);
    return name == k_names.end() ? engine::Application::LabelOfKey(source)
                                 : std::string(name->second);
}

static const engine::Picture* PictureOf(KEY_ICON key) {
    using M = KeyIconManager;
    using Icon = engine::Ref<const engine::Picture> M::*;
    struct Pictures {
        Icon xbox, ns;
        Pictures(Icon both) : xbox(both), ns(both) {}
        Pictures(Icon xbox, Icon ns) : xbox(xbox), ns(ns) {}
    };
    // Indexed by the value of KEY_ICON, so the rows must keep the order of the enum: SELECT is 4
    // and takes the fifth row. A row with a single picture uses it for both pad families. The
    // assertion below checks the number of rows, not their order.
    static const Pictures k_pictures[] = {
        {&M::A_Xbox, &M::A_NS},
        {&M::B_Xbox, &M::B_NS},
        {&M::X_Xbox, &M::X_NS},
        {&M::Y_Xbox, &M::Y_NS},
        {&M::Select_Xbox, &M::Minus_NS},
        {&M::Start_Xbox, &M::Plus_NS},
        &M::LT_Xbox,
        &M::RT_Xbox,
        &M::LB_Xbox,
        &M::RB_Xbox,
        &M::L3,
        &M::R3,
        &M::DPad_Up,
        &M::DPad_Down,
        &M::DPad_Left,
        &M::DPad_Right,
        &M::L_Up,
        &M::L_Down,
        &M::L_Left,
        &M::L_Right,
        &M::L_Hor,
        &M::L_Vert,
        &M::R_Up,
        &M::R_Down,
        &M::R_Left,
        &M::R_Right,
        &M::R_Hor,
        &M::R_Vert,
        &M::LStrick,
        &M::RStrick,
    };
    static_assert(std::size(k_pictures) == size_t(KEY_ICON::R_STICK) + 1);
    const M* icons = M::KeyIns();
    const Pictures& pictures = k_pictures[int(key)];
    if (!icons) return nullptr;
    return (icons->*(InputNow().LastPad() == PadFamily::NS ? pictures.ns : pictures.xbox)).Get();
}

// ---- KeyCaption

void KeyCaption::Describe(engine::Fields<KeyCaption>& fields) {
    using K = KeyCaption;
    fields.Add<&K::m_control, &K::m_hands, &K::m_key, &K::m_mouse, &K::m_name, &K::m_pad>();
}

std::string KeyCaption::NameOf(const std::string& control, Device device) {
    std::string names;
    for (const std::string& source : SourcesOf(control, device))
        names += (names.empty() ? "" : " ") + ShortName(source);
    return names;
}

// Refresh switches the object off for fingers, so the signal is connected at creation rather than
// on enabling, and has to reach a hidden caption for it to come back.
void KeyCaption::OnCreate() { InputNow().OnOtherDevice.Connect(this, &KeyCaption::Refresh); }

Device KeyCaption::DeviceToName() const {
    if (m_hands == Hands::AsTheyAre) return InputNow().LastDevice();
    return m_hands == Hands::AtKeyboard ? Device::Keyboard : Device::Controller;
}

void KeyCaption::Refresh() {
    const Device device = DeviceToName();
    const bool isPad = device == Device::Controller;
    const bool hasKeys = device != Device::Fingers;
    // The first source decides which parts are shown; a control with four keys still gets all four
    // names through NameOf below. Fingers leave the source empty, which hides the whole object.
    const std::string source = hasKeys ? SourcesOf(m_control, device)[0] : "";
    Object().SetActive(!source.empty());
    if (source.empty()) return;

    m_pad->Object().SetActive(isPad);
    m_mouse->SetActive(source == k_mouse);
    m_key->SetActive(!isPad && source != k_mouse);
    if (!isPad) return m_name->SetText(NameOf(m_control, device));

    m_pad->Key = IconOf(source);
    if (m_pad->TargetImage) m_pad->TargetImage->SetPicture(PictureOf(m_pad->Key));
    if (m_pad->TargetRender) m_pad->TargetRender->SetPicture(PictureOf(m_pad->Key));
}

// ---- KeyText

void KeyText::Describe(engine::Fields<KeyText>& fields) {
    fields.Base<LocalizedText>();
    fields.Add<&KeyText::m_control, &KeyText::m_keyboardEntry, &KeyText::m_controllerEntry>();
}

void KeyText::OnCreate() {
    LocalizedText::OnCreate();
    InputNow().OnOtherDevice.Connect(this, &KeyText::Refresh);
}

std::string KeyText::Text() const {
    const Device device = InputNow().LastDevice();
    // With fingers the inherited text stands. Keyboard and controller each have an entry of their
    // own, so the sentence around the name may be worded differently.
    if (device == Device::Fingers) return LocalizedText::Text();
    const auto& entry = device == Device::Keyboard ? m_keyboardEntry : m_controllerEntry;
    return engine::FillText(Of(Table(), entry), {KeyCaption::NameOf(m_control, device)});
}
