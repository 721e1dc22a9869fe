#pragma once

// Teaches the catalogue panels, questions, toasts and other views.
void RegisterFramework();
