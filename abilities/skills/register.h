/*
 * Declares the one call that registers the skill classes.
 */
#pragma once

void RegisterSkills();
