#pragma once

#include <string>

class BasicAvatar;

// All that acts on an actor, in lines of text: its buffs with their rest, its bans with who has
// placed them, and its passives with their cooldowns.
std::string WhatItHolds(BasicAvatar& actor);
