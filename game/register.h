#pragma once

// Teaches the catalogue the classes of this folder, before content is loaded.
void RegisterGame();

// And those of all other folders: whatever content may name.
void RegisterAllFolders();
