/*
 * Declares the call that registers the dialogue's classes and content kinds.
 */
#pragma once

void RegisterDialogue();
