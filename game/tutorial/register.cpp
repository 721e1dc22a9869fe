/*
 * Registers the tutorial's components with the engine: the first call takes the tutorial itself
 * with its pages, marks and notes, the second the manual with its topics and tabs.
 */
#include "game/register.h"

#include "engine/fields.h"
#include "game/tutorial/in_game_tutorial.h"
#include "game/tutorial/tutorial_manual.h"
#include "game/tutorial/tutorial_note.h"
#include "game/tutorial/tutorial_pages.h"

void RegisterTutorial() {
    engine::RegisterClasses<InGameTutorial, InGameTutCombatUIMask, TutorialNote, TutorialMark,
                            KeyReminder, TutorialTipForButton, TutorialContentPanel,
                            TipTutorialBtn>();
    engine::RegisterClasses<InMenuTutorialManual, InGameTutorialPhaseManual,
                            TutorialMaualPageBtn>();
}
