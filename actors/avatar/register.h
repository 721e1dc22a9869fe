/*
 * Declares the one call that registers these actor classes.
 */
#pragma once

void RegisterAvatar();
