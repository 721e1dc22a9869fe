/*
 * Drives the whole game without a window, for tests that act as a player would. The constructor
 * loads the content, runs the three stages of the start around the first scene and leaves a world
 * that can be stepped. Helpers then press keys, tap and let time pass, each building on the
 * simpler ones: ArriveAtHome goes through EnterMainLevel, which goes through WaitForTitle. They
 * look objects up by name, so a renamed object breaks them.
 */
#pragma once

#include "actors/player/player.h"
#include "engine/content/catalogue.h"
#include "engine/ui/button.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/toggle.h"
#include "game/audio/audio_manager.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/flow.h"
#include "game/flow/startup/game_manager.h"
#include "game/range/range_orders.h"
#include "game/testing/game_content.h"
#include "game/tutorial/in_game_tutorial.h"
#include "ui/framework/panel.h"

// The game as a player meets it, from the start of the process on.
struct PlayedGame : engine::HeadlessInterface {
    enum class Tutorial { LeftOut, Shown }; // it stops the time in the first fight

    explicit PlayedGame(std::optional<engine::SceneSource> firstScene = {},
                        Tutorial tutorial = Tutorial::LeftOut) {
        LoadGameContent();
        using ZoDirovu::GameManager;
        GameManager::PreInitialize();
        GameManager::Initialize();
        std::vector<engine::SceneSource> scenes = GameScenes();
        if (firstScene) scenes.push_back(*firstScene);
        world.SetScenes(scenes);
        // An added scene was pushed last, so it has the highest index: after three scenes of the
        // game it is number 3. Without one, scene 0 starts.
        world.LoadScene(firstScene ? int(scenes.size()) - 1 : 0);
        world.Frame(0);
        // Comes after the first frame of the scene and before the last stage of the start.
        if (tutorial == Tutorial::LeftOut) InGameTutorial::LeaveOut();
        GameManager::PostInitialize();
    }

    static Player& Mecha() { return *Player::Current(); }
    static void Order(std::string_view orders) { ObeyOrders(orders); }

    static int SecretData() { return CurrencyManager::Instance()->SecDataNum(); }
    static int Emblems() { return CurrencyManager::Instance()->DizedevEmblemNum(); }
    static void SetSecretData(int amount) {
        CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::SecrectData, amount);
    }
    static void SetEmblems(int amount) {
        CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::DizedevEmblem, amount);
    }

    void PressKey(const char* key) {
        input.SetButton(key, true);
        // The key is held for two frames and then released for two, so that a second press in a
        // row counts as a new one.
        Frames(2);
        input.SetButton(key, false);
        Frames(2);
    }
    void HurtUntilItFalls() {
        // Gives up after 20 hits, ten seconds of game time, without reporting it; a caller that
        // needs the fall has to check IsAlive.
        for (int hits = 0; hits < 20 && Mecha().IsAlive(); hits++) {
            Order("hurt 9999");
            Run(0.5);
        }
    }

    // Neither the object nor its component may be absent, as both are dereferenced unchecked.
    template <class T> T& On(const char* object) { return *world.FindObject(object)->Find<T>(); }
    bool PanelIsOpen() { return world.FindObject("PrivacyPolicyAgreementPanel"); }
    void Agree() {
        // The panel is left before the toggle is tapped.
        if (PanelIsOpen()) On<Kelvane::Panel>("PrivacyPolicyAgreementPanel").Leave();
        Tap(On<engine::Toggle>("AgreementToggle"));
    }
    void TouchScreen() {
        input.PressFinger(0, {960, 700});
        Frames(1);
        Lift(0);
    }
    void WaitForTitle() { Run(4); }
    void EnterMainLevel() {
        WaitForTitle();
        // Agree taps the toggle, so one that is already on is left alone.
        if (!On<engine::Toggle>("AgreementToggle").IsOn()) Agree();
        TouchScreen();
        Run(0.5);
        if (world.SceneName() != "MainLevel") throw std::runtime_error("the level did not begin");
    }
    // Until the curtain is open and what the day gives is taken.
    void ArriveAtHome() {
        EnterMainLevel();
        Run(2.5);
        // The button is there only when a reward is offered, hence the check that On wouldn't
        // make.
        if (auto* reward = world.FindObject("ConfirmBtn")) Tap(*reward->Find<engine::Button>());
    }
};
