/*
 * Declares the one call that registers the control and value actions.
 */
#pragma once

void RegisterControlActions();
