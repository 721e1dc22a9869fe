#pragma once

// Teaches the catalogue the interface of the play field and the windows that belong to it.
void RegisterManager();
