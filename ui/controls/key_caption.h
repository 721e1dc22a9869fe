#pragma once

#include "engine/input/input.h"
#include "ui/controls/key_icons.h"
#include "ui/text/localized_text.h"

namespace engine {
class Label;
}

// Names what there is to press, as the files of controls and fingers have it: a key for whoever
// plays at a keyboard, a picture for a game controller, and nothing for fingers.
class KeyCaption : public engine::Component {
public:
    enum class Hands { AsTheyAre, AtKeyboard, OnController };

    static void Describe(engine::Fields<KeyCaption>& fields);

    // For texts that name it themselves.
    static std::string NameOf(const std::string& control, engine::Device device);

    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();
    engine::Device DeviceToName() const;

    std::string m_control; // of the fingers file, or a named button of the controls file
    Hands m_hands{};

    engine::Ref<engine::SceneObject> m_key, m_mouse;
    engine::Ref<engine::Label> m_name;
    engine::Ref<KeyRequest> m_pad;
};

// Tells a player with fingers something else than one who has keys to press: that text has their
// name in the place of {0}.
class KeyText : public LocalizedText {
public:
    static void Describe(engine::Fields<KeyText>& fields);

    void OnCreate() override;

private:
    std::string Text() const override;

    std::string m_control;
    std::string m_keyboardEntry, m_controllerEntry;
};
