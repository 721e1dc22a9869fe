#pragma once

#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "engine/templates.h"

// A copy of a template without the scripts that would ask for the game around it.
template <class Script>
engine::SceneObject& ShowLook(std::string_view key, engine::SceneObject& page) {
    engine::SceneObject& look = CopyTemplate(engine::Catalogue::Get().LoadTemplate(key));
    for (Script* script : look.FindAllBelow<Script>()) script->Object().Remove(*script);
    return Instantiate(look, &page);
}
