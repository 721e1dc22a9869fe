/*
 * Declares the call that registers all the bosses' classes.
 */
#pragma once

void RegisterBosses();
