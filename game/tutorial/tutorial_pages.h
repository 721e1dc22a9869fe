#pragma once

#include "engine/tween/tween.h"
#include "ui/widgets/basic_single_button.h"

class CustomButton;
class Joystick;

// The pages that the tutorial lays over the game, one at a time.
class InGameTutCombatUIMask final : public engine::Component {
public:
    static void Describe(engine::Fields<InGameTutCombatUIMask>& fields);

    void CloseAllPage() { ShowOnly({}); }
    void EnterCombat() { ShowOnly(m_EnterCombat); }
    void OverHeat() { ShowOnly(m_OverHeat); }
    void ClearRoom() { ShowOnly(m_ClearRoom); }
    void GetNewGear() { ShowOnly(m_GetNewGear); }
    void OpenNatureAbilityPanel() { ShowOnly(m_OpenNatureAbilityPanel); }
    void GetAcquireAbility() { ShowOnly(m_GetAcquireAbility); }

private:
    using Page = engine::Ref<engine::SceneObject>;

    void ShowOnly(const Page& shown);

    Page m_EnterCombat, m_OverHeat, m_ClearRoom, m_GetNewGear, m_OpenNatureAbilityPanel,
        m_GetAcquireAbility;
};

// Lies on a control of the game, wherever the screen has that one, and takes along what is below
// it: a ring, a line, some words. Nothing of them is seen while that is for a skill which this
// mecha may not use, as the Mule its dash.
class TutorialMark final : public engine::Component {
public:
    static void Describe(engine::Fields<TutorialMark>& fields);

    engine::SceneObject* Target() const; // absent where the game's interface isn't

    void OnLateFrame() override; // a window may still be opening

private:
    std::string m_target; // its path from the canvas; it may be hidden
    bool m_takesSize = false;
};

// Shows the key of the control that it lies on, and of a stick only until it has found its way to
// the player's hand.
class KeyReminder final : public engine::Component {
public:
    static void Describe(engine::Fields<KeyReminder>& fields);

    void OnFrame() override;

private:
    engine::Ref<engine::SceneObject> m_cap;
    engine::Ref<Joystick> m_stick;

    bool m_isLearned = false;
};

// Blinks, also while the game's time stands.
class TutorialTipForButton final : public BasicUI {
public:
    static void Describe(engine::Fields<TutorialTipForButton>& fields);

    void OnFirstFrame() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override { m_twinkle.Pause(); }

private:
    engine::Ref<engine::Image> MainImage;
    float TwinkleTime = 0.65f;
    float TwinkleAlpha = 0.3f;
    engine::Tween m_twinkle;
};

class TutorialContentPanel final : public BasicUI {
public:
    static void Describe(engine::Fields<TutorialContentPanel>& fields);
    std::vector<engine::Ref<engine::Label>> DescTextList;
};

class TipTutorialBtn final : public engine::Component {
public:
    static void Describe(engine::Fields<TipTutorialBtn>& fields);
    engine::Ref<CustomButton> BtnTips;
};
