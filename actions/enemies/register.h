/*
 * Declares the call that registers the enemy action classes.
 */
#pragma once

void RegisterEnemyActions();
