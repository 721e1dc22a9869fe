#pragma once

#include "engine/text/characters.h"
#include "engine/ui/headless_interface.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/speech_bubble.h"
#include "npc/dialogue/text_player.h"
#include "ui/framework/window.h"
#include "ui/widgets/custom_button.h"

// Takes the player's part in the running conversation, by taps alone.
//     smith.StartMyDialogue();
//     PlayedTalk talk{game};
//     talk.Play({1}); // the second option, and on to the end
struct PlayedTalk {
    engine::HeadlessInterface& game;
    std::vector<std::string> heard; // the lines so far, without their tags

    static Corvala& TextPlayer() { return DialogManager::Ins()->TextPlayer(); }
    static std::string Line() {
        return engine::ToUtf8(TextPlayer().Bubble().Line().Layout().Characters());
    }
    static int OptionCount() { return int(TextPlayer().Bubble().Options().size()); }

    void TapScreen() {
        game.input.PressFinger(0, engine::ScreenSize() * engine::Vec2{0.5f, 0.7f});
        game.Frames(1);
        game.Lift(0);
    }

    // Also through follow-ups. True when options wait; false when the mecha is free again, or a
    // window has opened.
    bool ReadOn() {
        for (int taps = 0; taps < 2000; taps++) {
            if (!DialogManager::IsInDialog()) game.Run(0.3);
            if (!DialogManager::IsInDialog() || Kelvane::Window::Current()) return false;
            if (TextPlayer().IsAsking()) {
                game.Run(0.8); // all of them have come, and the bubble has grown
                return true;
            }
            if (heard.empty() || heard.back() != Line()) heard.push_back(Line());
            TapScreen();
        }
        throw std::runtime_error("the talk does not go on after: " + Line());
    }

    void Choose(int option) {
        if (!ReadOn()) throw std::runtime_error("the talk is over before a choice");
        game.Tap(*TextPlayer().Bubble().Options().at(option));
    }

    void Play(const std::vector<int>& options = {}) {
        for (int option : options) Choose(option);
        if (ReadOn()) throw std::runtime_error("the talk waits for a choice after: " + Line());
    }
};
