#pragma once

#include "data/framework/localized.h"
#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "foundation/objects/singletons.h"
#include "ui/framework/confirm_choice_panel.h"

namespace Kelvane::UI {
class EmptyRaycastTarget;
class Window;
} // namespace Kelvane::UI

enum class ENEMY_HP_BAR_DISPLAY_TYPE { FAD, ONLY_NOT_FULL, ALWAYS_TURN_ON, ALWAYS_TURN_OFF };

// Owns the canvas of the play field's interface, and what every screen needs: texts, questions,
// toasts, and the say over which touch controls are there.
class UIManager : public Kelvane::SingletonMonoClass<UIManager> {
public:
    using Action = std::function<void()>;

    static void Describe(engine::Fields<UIManager>& fields);

    engine::Canvas& UICanvas() const { return *m_canvas; }
    engine::Camera* UICamera() const;
    engine::Pool& UIPool() const;

    // Empty until they have loaded.
    const Kelvane::Data::StringTableLoader& CommonUITable() const {
        return m_commonUIVocabularyTableLoader;
    }
    const Kelvane::Data::StringTableLoader& popupUITable() const {
        return m_popupUIVocabularyTableLoader;
    }

    // ---- Toasts and questions, by the names of their texts in the popup table

    void ShowToast(std::string_view popupStringEntryName);

    // A blank entry leaves its button out. The panel that asks is one of two, which all share.
    Kelvane::Panel& OpenCommonConfirmPanel(std::string titleLabelEntryName, Action confirmCallback,
                                           std::string confirmLabelEntryName, Action rejectCallback,
                                           std::string rejectLabelEntryName, bool canClose) {
        return OpenCommonConfirmPanel(titleLabelEntryName, confirmCallback, confirmLabelEntryName,
                                      rejectCallback, rejectLabelEntryName, {}, canClose);
    }
    Kelvane::Panel& OpenCommonConfirmPanel(std::string titleLabelEntryName, Action confirmCallback,
                                           std::string confirmLabelEntryName, Action rejectCallback,
                                           std::string rejectLabelEntryName, Action onLeave,
                                           bool canClose);

    bool IsAsking() const; // a question is open

    // ---- Effects over the whole screen

    static void OnDamageEffect(bool isShieldHurt); // one at a time
    static void ToggleShutdownEffect(bool flag);
    static void ToggleLowStructCaution(bool isLow);
    static void ShowRoomCompTip();

    // ---- Settings and helpers

    ENEMY_HP_BAR_DISPLAY_TYPE EnemyHPBarDisplayType = ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_ON;
    ENEMY_HP_BAR_DISPLAY_TYPE PrevEnemyHPBarDisplayType =
        ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_OFF;

    engine::Ref<engine::SceneObject> PlayerBuffStateNodePre;
    engine::Ref<engine::SceneObject> PlayerPAbCDStateRoot; // the row of cooldowns

    void ToggleCurtain(bool isShown);
    void ToggleTouchBlocker(bool blocks);

    // Where something in the world is seen, in the units of an object of the interface.
    engine::Vec2 ConvertWPosToUIScreenLPos(const engine::SceneObject& targetParentTrans,
                                           engine::Vec3 pos) const;

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    using Effect = engine::Ref<engine::Animator>;

    engine::Task<> LoadTables();
    std::string PopupText(const std::string& entryName) const;

    void ShowControlsOfBornPlace();
    void ShowControlsOfDungeon();
    void HideControlsBehind(Kelvane::Window& window);
    void ShowHiddenControls();

    engine::Routine PlayDamageEffect(Effect effect);

    // From the scene
    Effect RoomCompleteTip;
    Effect ShieldDamageEffect, StructDamageEffect;
    engine::Ref<engine::SceneObject> LowStructCautionEffect, ShutdownEffect;
    Effect ShutdownEffect_Up, ShutdownEffect_Left, ShutdownEffect_Right, ShutdownEffect_Down;
    engine::Ref<engine::SceneObject> CurtainImageUnderTipBox;
    engine::Ref<Kelvane::ConfirmChoicePanel> m_ConfirmCheckPanel, m_ConfirmCheckPanelAbleClose;
    engine::Ref<engine::Label> m_version;
    engine::Ref<Kelvane::EmptyRaycastTarget> m_touchBlocker;

    engine::Ref<engine::Canvas> m_canvas;
    Kelvane::Data::StringTableLoader m_commonUIVocabularyTableLoader;
    Kelvane::Data::StringTableLoader m_popupUIVocabularyTableLoader;
    bool m_areTablesLoaded = false;
    engine::Signal<> m_onTablesLoaded;
    // By the open window. It may be closed in another place, which has other controls.
    std::vector<engine::Ref<Kelvane::IToggleVisible>> m_hiddenControls;
    engine::RoutineHandle m_onlineDmgTimer;
};
