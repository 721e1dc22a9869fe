#pragma once

#include "engine/base/random.h"

#include <initializer_list>
#include <optional>
#include <set>
#include <string>

namespace engine {
class SceneObject;
}

namespace pilot {

class Hands;

// The pilot's fingers in windows and conversations.
class Clerk {
public:
    Clerk(Hands& hands, engine::Rng& whim, bool isFickle)
        : m_hands(hands), m_whim(whim), m_isFickle(isFickle) {}

    // The name of a window, "Question", "Talk" or "Tutorial"; empty for none.
    static std::string WhatIsOpen();
    static std::string WhatIsInFront(); // the reward opens behind a curtain

    // Each is false when there was nothing to do.
    bool AnswerWhatIsOpen();
    bool DoErrands(); // in the workshop: better pieces, more abilities
    void GiveUp();
    void BeginRun() { m_tried.clear(); }

private:
    void ReadTheTutorial();
    void GoOnTalking();
    void DoBusiness(); // in whichever window has some
    void BuyModules();
    bool TapEach(std::initializer_list<const char*> controls); // for as long as they are there
    template <class View> bool TapViewOf(uint32_t id);
    template <class View> bool TapAny();
    bool Tap(engine::SceneObject* control); // and see what it brings

    std::optional<uint32_t> BetterPiece() const;
    std::optional<uint32_t> AffordableAbility();
    void Install(uint32_t pieceId);
    void Buy(uint32_t abilityId);

    Hands& m_hands;
    engine::Rng& m_whim;
    bool m_isFickle;            // it changes mechas, takes on challenges and gives them up
    std::set<uint32_t> m_tried; // what was refused isn't asked for again
};

} // namespace pilot
