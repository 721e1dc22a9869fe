#pragma once

#include "engine/content/catalogue.h"
#include "engine/register.h"
#include "game/register.h"

#include <stdexcept>

// Gives the number of errors.
inline int ReadGameContent() {
    engine::RegisterEngine();
    RegisterAllFolders();
    return engine::Catalogue::Get().AddFolder("content");
}

// Once in a process, whichever test or benchmark asks first.
inline void LoadGameContent() {
    static const int errors = ReadGameContent();
    if (errors) throw std::runtime_error("the content has errors");
}
