#pragma once

#include "engine/component.h"
#include "engine/routine.h"
#include "engine/signal.h"
#include "engine/tween/tween.h"

namespace engine {
class Animator;
class Image;
class Label;
} // namespace engine

class Player;
class UIEffectObj;

// Everything that covers the whole screen of the main level: black while something is built behind
// it, a fade between two rooms, the borders of a film, and the show of the player's death.
class SceneCurtainCtrl : public engine::Component {
public:
    enum class TypeForUse { PassRoomDoor, PlayerDeath };

    static inline engine::Signal<> OnBeginPlayerDeathShow;
    static inline engine::Signal<> OnFinishedPlayerDeathShow; // nothing explodes any more

    static void Describe(engine::Fields<SceneCurtainCtrl>& fields);

    void ToggleGenerationStuff(bool isShown);
    void OpenBottomCurtainAsBlack();
    bool HidesAll() const;
    void CurtainFadeCover(TypeForUse type);
    void CurtainFadeRemove(TypeForUse type);

    // In real time, and faster than the ease alone: each frame goes on from where the last one was.
    engine::Routine DoFade(engine::Ref<engine::Image> image, float finalAlpha, float duration,
                           engine::Ease ease, std::function<void()> onComplete);

    void ShowMovieBorder();
    void HideMovieBorder();

    void StartPlayerDeathShow(Player& player);
    void TotalExitPlayerDeathEffect();

    void OnCreate() override;
    void OnFirstFrame() override;

    float FadeTimeWhenPassDoor = 0.5f;
    float FadeTimeWhenPlayerDie = 1.5f;
    engine::Ref<engine::SceneObject> CautionMask; // a boss shows it

private:
    float FadeTime(TypeForUse type) const;
    void OpenBottomCurtain(float alpha);
    engine::Routine PlayerDeathShow();
    engine::Routine ExplodeAgainAndAgain();
    void SpawnDeathEffect(const engine::SceneObject& effect, engine::Vec2 offset) const;

    engine::Ref<engine::Image> BottomCurtain;
    engine::Ref<engine::Animator> GenerateIcon;
    engine::Ref<engine::Image> ScreenFx_RedFlash;
    float WaitTimeForEnterFinalBoom = 1.5f;
    engine::Ref<UIEffectObj> UIEffect_PDeathBoomLine;
    engine::Ref<UIEffectObj> UIEffect_PDeathFinalBoom;
    engine::Ref<engine::SceneObject> UIEffect_PDeathFlag;
    engine::Ref<engine::Label> PDeathWord;
    engine::Ref<UIEffectObj> UIEffect_PlayerUpload;
    float WaitTimeBeforeBackToHall = 2;
    engine::Ref<engine::SceneObject> DeathEffect01;
    engine::Ref<engine::SceneObject> DeathEffect02;
    engine::Ref<engine::SceneObject> MovieBorderGroup;
    engine::Ref<engine::Image> MovieBorder_Up;
    engine::Ref<engine::Image> MovieBorder_Down;
    float MovieBorderHeightRate = 0.12f; // of the screen
    float MovieBorderMoveTime = 0.6f;

    engine::Tween m_lifting, m_covering;
    engine::Tween m_borderTween;
    engine::RoutineHandle m_playerDeathShowCoroutine;
    engine::RoutineHandle m_explosions;
    engine::RoutineHandle m_CoroFade;
};
