/*
 * Asks the application to quit in any frame in which the "Cancel" input counts as pressed.
 */
#include "game/dev/quit_script.h"

#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/world.h"

void QuitScript::OnFrame() {
    engine::World& world = engine::World::Current();
    if (world.Get<engine::Input>().IsPressed("Cancel")) world.Get<engine::Application>().Quit();
}
