#pragma once

// Teaches the catalogue the classes of this folder, before content is loaded.
void RegisterActors();
