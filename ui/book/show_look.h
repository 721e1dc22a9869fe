#pragma once

#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "engine/templates.h"

// A copy of a template without the scripts that would ask for the game around it.
template <class... Scripts>
engine::SceneObject& ShowLook(std::string_view key, engine::SceneObject& page) {
    engine::SceneObject& look = CopyTemplate(engine::Catalogue::Get().LoadTemplate(key));
    const auto remove = [](const auto& scripts) {
        for (auto* script : scripts) script->Object().Remove(*script);
    };
    (remove(look.FindAllBelow<Scripts>()), ...);
    return Instantiate(look, &page);
}
