/*
 * Runs the full-screen layers of the main level, with tweens for the curtain and the borders and
 * routines for the timed fade and the death show. The signal of the player's death starts a
 * routine that awaits one effect after another, while a second routine spawns explosions beside
 * it. The bottom curtain is shared by generation, door fades and the death show, so opening it
 * first stops whatever could still change its alpha. The handles of running tweens and routines
 * are kept for that.
 */
#include "game/flow/scenes/scene_curtain_ctrl.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "ui/widgets/ui_effect_obj.h"

using engine::AlphaOf;
using engine::k_white;
using engine::LocalYOf;
using engine::Seconds;
using engine::Tween;
using engine::Vec2;

static constexpr engine::Color k_black{0, 0, 0, 1};
static constexpr Vec2 k_frame{1920, 1080};

void SceneCurtainCtrl::Describe(engine::Fields<SceneCurtainCtrl>& fields) {
    using S = SceneCurtainCtrl;
    fields.Add<&S::BottomCurtain, &S::GenerateIcon, &S::FadeTimeWhenPassDoor,
               &S::FadeTimeWhenPlayerDie, &S::ScreenFx_RedFlash, &S::WaitTimeForEnterFinalBoom,
               &S::UIEffect_PDeathBoomLine, &S::UIEffect_PDeathFinalBoom, &S::UIEffect_PDeathFlag,
               &S::PDeathWord, &S::UIEffect_PlayerUpload, &S::WaitTimeBeforeBackToHall,
               &S::DeathEffect01, &S::DeathEffect02, &S::MovieBorderGroup, &S::MovieBorder_Up,
               &S::MovieBorder_Down, &S::MovieBorderHeightRate, &S::MovieBorderMoveTime,
               &S::CautionMask>();
}

void SceneCurtainCtrl::OnCreate() { engine::BindChildren(*this); }

void SceneCurtainCtrl::OnFirstFrame() {
    Player::OnDied.Connect(this, &SceneCurtainCtrl::StartPlayerDeathShow);
}

// ---- The curtain

void SceneCurtainCtrl::ToggleGenerationStuff(bool isShown) {
    GenerateIcon->Object().SetActive(isShown);
    if (isShown) {
        GenerateIcon->Rebind(); // it appears only when there is something to wait for
        OpenBottomCurtainAsBlack();
    } else if (BottomCurtain->Object().Active() && !m_lifting.IsPlaying()) {
        static constexpr float k_liftTime = 0.35f;
        // Touches pass again as soon as the lift begins. A second call with false during the lift
        // doesn't get here, so the running tween isn't started over.
        BottomCurtain->SetCatchesTouches(false);
        m_lifting =
            Tween(this).To(AlphaOf(*BottomCurtain), 0, k_liftTime).InRealTime().Then([this] {
                BottomCurtain->Object().SetActive(false);
            });
    }
}

void SceneCurtainCtrl::OpenBottomCurtainAsBlack() { OpenBottomCurtain(1); }

void SceneCurtainCtrl::OpenBottomCurtain(float alpha) {
    m_CoroFade.Stop(); // a fade from the last door would take it away again
    // Both tweens write the same alpha, and the end of a lift also switches the curtain off; left
    // running, either would undo what is set below.
    m_lifting.Kill();
    m_covering.Kill();
    BottomCurtain->SetColor(k_black.WithAlpha(alpha));
    BottomCurtain->SetCatchesTouches(true);
    BottomCurtain->Object().SetActive(true);
}

bool SceneCurtainCtrl::HidesAll() const {
    // The alpha alone doesn't tell, because a curtain that was switched off while black keeps its
    // alpha of 1.
    return BottomCurtain->Object().Active() && BottomCurtain->Color().a >= 1;
}

float SceneCurtainCtrl::FadeTime(TypeForUse type) const {
    return type == TypeForUse::PlayerDeath ? FadeTimeWhenPlayerDie : FadeTimeWhenPassDoor;
}

void SceneCurtainCtrl::CurtainFadeCover(TypeForUse type) {
    OpenBottomCurtain(0);
    // Opening has just made the curtain catch touches; the start of the tween takes that back, so
    // the player's touches get through while it darkens.
    m_covering = Tween(this).To(AlphaOf(*BottomCurtain), 1, FadeTime(type)).OnStart([this] {
        BottomCurtain->SetCatchesTouches(false);
    });
}

void SceneCurtainCtrl::CurtainFadeRemove(TypeForUse type) {
    m_CoroFade.Stop();
    m_CoroFade = Start(DoFade(BottomCurtain, 0, FadeTime(type), engine::Ease::Linear,
                              [this] { BottomCurtain->Object().SetActive(false); }));
}

engine::Routine SceneCurtainCtrl::DoFade(engine::Ref<engine::Image> image, float finalAlpha,
                                         float duration, engine::Ease ease,
                                         std::function<void()> onComplete) {
    // Each step starts from the alpha the last one left, so the steps compound. Fading from 1 to 0
    // in 1 s, linear, with frames of 0.25 s, the parts are 0, 0.25, 0.5 and 0.75, and the alpha
    // goes 1, 0.75, 0.375, 0.094.
    for (float passed = 0; passed < duration; passed += engine::RealFrameTime()) {
        co_await engine::NextFrame();
        const engine::Color color = image->Color();
        const float part = Eased(ease, passed / duration);
        image->SetColor(color.WithAlpha(std::lerp(color.a, finalAlpha, part)));
    }
    // The loop ends before the part reaches 1, so the exact end value is set here. With a duration
    // of 0 the loop is skipped, and the image jumps to the end without waiting a frame.
    image->SetColor(image->Color().WithAlpha(finalAlpha));
    onComplete();
}

// ---- The borders of a film

// The frame is stretched over the whole screen, whatever its shape.
void SceneCurtainCtrl::ShowMovieBorder() {
    const Vec2 canvas = engine::Rectangle::Of(Object()).Size();
    MovieBorderGroup->SetLocalScale({canvas.x / k_frame.x, canvas.y / k_frame.y});
    const float height = MovieBorderHeightRate * k_frame.y;
    // With a rate of 0.12 a border is 129.6 high and starts 604.8 from the middle, so its inner
    // edge lies at 540, just outside the frame. It then moves in by its own height to 475.2.
    const float hiddenAt = (k_frame.y + height) / 2;
    MovieBorderGroup->SetActive(true);
    for (engine::Image* border : {MovieBorder_Up.Get(), MovieBorder_Down.Get()})
        border->Place().SetSize({k_frame.x, height});
    MovieBorder_Up->Object().SetLocalPosition({0, hiddenAt});
    MovieBorder_Down->Object().SetLocalPosition({0, -hiddenAt});
    // A hide still under way would pull the borders out again and switch the group off at its end.
    m_borderTween.Kill();
    m_borderTween =
        Tween(this)
            .To(LocalYOf(MovieBorder_Up->Object()), hiddenAt - height, MovieBorderMoveTime)
            .With(LocalYOf(MovieBorder_Down->Object()), height - hiddenAt, MovieBorderMoveTime);
}

// They leave by the height of the screen, whatever the size of the frame.
void SceneCurtainCtrl::HideMovieBorder() {
    const float hiddenAt = engine::ScreenSize().y * (1 + MovieBorderHeightRate) / 2;
    m_borderTween.Kill();
    m_borderTween = Tween(this)
                        .To(LocalYOf(MovieBorder_Up->Object()), hiddenAt, MovieBorderMoveTime)
                        .With(LocalYOf(MovieBorder_Down->Object()), -hiddenAt, MovieBorderMoveTime)
                        .Then([this] { MovieBorderGroup->SetActive(false); });
}

// ---- The player's death

void SceneCurtainCtrl::StartPlayerDeathShow(Player&) {
    // The explosions have a handle of their own and a loop without an end, so stopping the show
    // alone would leave them going.
    m_playerDeathShowCoroutine.Stop();
    m_explosions.Stop();
    m_playerDeathShowCoroutine = Start(PlayerDeathShow());
}

engine::Routine SceneCurtainCtrl::PlayerDeathShow() {
    // Both references are held across every wait below, so the player and the camera have to
    // outlive the show.
    Player& player = *Player::Current();
    CameraController& camera = MainLevelScene::Instance()->MainCamControl();

    OnBeginPlayerDeathShow.Raise();
    AudioManager::Instance()->PlayPlayerDeadSE();
    player.StartRedFlashOnDeath();
    m_explosions = Start(ExplodeAgainAndAgain());
    ScreenFx_RedFlash->SetColor(k_white.WithAlpha(0.4f));
    ScreenFx_RedFlash->Object().SetActive(true);
    // Not awaited: the flash goes on brightening for 0.6 s while the show moves on after 0.2 s.
    Tween(this).To(AlphaOf(*ScreenFx_RedFlash), 1, 0.6f);
    co_await Seconds(0.2);
    ShowMovieBorder();
    co_await Seconds(double(WaitTimeForEnterFinalBoom));

    m_explosions.Stop();
    player.HideCharacter();
    co_await UIEffect_PDeathBoomLine->PlayOnce();

    SpawnDeathEffect(*DeathEffect02, {});
    co_await Seconds(0.2);
    camera.OpenEnviCurtainAsPlayerDeath();
    co_await Seconds(0.1);
    player.StopRedFlashOnDeath();
    OnFinishedPlayerDeathShow.Raise();
    co_await UIEffect_PDeathFinalBoom->PlayOnce();

    OpenBottomCurtainAsBlack();
    // The black goes up first, so the screen is already covered when the camera's own curtain
    // closes.
    camera.CloseEnviCurtain();
    UIEffect_PDeathFlag->SetActive(true);
    PDeathWord->Object().SetActive(true);
    co_await UIEffect_PlayerUpload->PlayOnce();

    co_await Seconds(double(WaitTimeBeforeBackToHall));
    TotalExitPlayerDeathEffect();
    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Died);
    player.RecoverToBestState(true);
}

engine::Routine SceneCurtainCtrl::ExplodeAgainAndAgain() {
    static constexpr float k_reach = 1.5f;
    // Runs until its handle is stopped. With the default wait the show lets it run for 0.2 + 1.5 =
    // 1.7 s, which at gaps of 0.2 to 0.35 s makes roughly five to nine explosions.
    while (true) {
        SpawnDeathEffect(*DeathEffect01, engine::Draws().Scatter() * k_reach);
        co_await Seconds(double(engine::Draws().Float(0.2f, 0.35f)));
    }
}

void SceneCurtainCtrl::SpawnDeathEffect(const engine::SceneObject& effect, Vec2 offset) const {
    static constexpr int k_aboveTheCurtain = 5;
    const engine::Vec3 centre = Player::Current()->VEffectTrans_Center->Position();
    auto* spawned = EffectPool().Spawn(effect, centre + engine::Vec3(offset)).Find<EffectAnimObj>();
    // Sprites and particles share one order above the top of the camera's curtain, so that curtain
    // doesn't cover them: a top of 100 gives 105.
    const int order =
        MainLevelScene::Instance()->MainCamControl().EnviCurtainTopRenderSort + k_aboveTheCurtain;
    spawned->AssignSpriteRenderSort(order);
    spawned->AssignParticleRenderSort(order);
}

void SceneCurtainCtrl::TotalExitPlayerDeathEffect() {
    for (const engine::Component* piece : std::initializer_list<const engine::Component*>{
             ScreenFx_RedFlash.Get(), UIEffect_PDeathBoomLine.Get(), BottomCurtain.Get(),
             UIEffect_PDeathFinalBoom.Get(), PDeathWord.Get(), UIEffect_PlayerUpload.Get()})
        piece->Object().SetActive(false);
    // The flag is a scene object and not a component, so it can't join the list above.
    UIEffect_PDeathFlag->SetActive(false);
    HideMovieBorder();
}
