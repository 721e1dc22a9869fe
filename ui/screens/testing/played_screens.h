#pragma once

#include "actors/player/ability_component.h"
#include "data/tables/mecha_data.h"
#include "engine/ui/label.h"
#include "game/flow/currency/currency_manager.h"
#include "game/range/testing/played_range.h"
#include "ui/framework/window.h"

#include <gtest/gtest.h>

// The range, for those who work its windows with a finger and go from run to run.
struct PlayedScreens : PlayedRange {
    using PlayedRange::PlayedRange;

    engine::SceneObject& Named(std::string_view name) {
        engine::SceneObject* object = world.FindObject(name);
        if (!object) throw std::runtime_error(std::string(name) + " is not to be seen");
        return *object;
    }
    bool Shows(std::string_view name) { return world.FindObject(name); }
    std::string TextOf(std::string_view name) {
        return Named(name).FindBelow<engine::Label>()->Text();
    }

    void Touch(const engine::Component& control) {
        Tap(control);
        Run(0.3); // windows open, panels slide
    }
    void Touch(std::string_view name) { Touch(engine::Rectangle::Of(Named(name))); }

    // A window for which the range has an order: "offer", "presents", "1000410".
    void Open(const std::string& what) {
        Order("open " + what);
        Run(0.2);
    }
    // What the open window shows of that class.
    template <class Card> static std::vector<Card*> Cards() {
        auto cards = Kelvane::Window::Current()->Object().FindAllBelow<Card>();
        std::erase_if(cards, [](const Card* card) { return !card->Object().Active(); });
        return cards;
    }

    static AbilityComponent& Abilities() { return Mecha().AbilityComponent(); }
    static ZoDirovu::Data::MechaData& Mechas() { return ZoDirovu::Data::MechaData::Instance(); }

    void GoHome() {
        MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
        ArriveInTheHall();
    }
    void LoseTheRun() {
        HurtUntilItFalls();
        for (int seconds = 0; seconds < 20 && Range::Room(); seconds++) Run(1);
        ArriveInTheHall();
    }
    void ArriveInTheHall() {
        Run(1.5);
        TakeWhatTheDayGives();
    }
    // It is offered above whatever else is open.
    void TakeWhatTheDayGives() {
        if (Shows("Confirm")) Touch(*Named("Confirm").FindBelow<engine::Selectable>());
    }
    void Launch(double thenSeconds = 3) {
        MainLevelScene::Instance()->LaunchRocketToStartLevel();
        Run(thenSeconds);
    }
    // In the hall, with a mecha that has gained so many levels.
    void ChangeTo(uint32_t mechaId, int levels = 0) {
        if (Range::Room()) GoHome();
        CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::DizedevEmblem, 900);
        Mechas().Unlock(mechaId);
        Mechas().Install(Mecha(), mechaId, false);
        Mechas().AddExp(100 * float(levels));
        Frames(3);
    }
};

struct ScreensTest : testing::Test, PlayedScreens {
    using PlayedScreens::Run;
};
