#pragma once

#include "engine/app/app.h"

// The game with all its scenes, as the engine runs it.
engine::Program GameProgram();
