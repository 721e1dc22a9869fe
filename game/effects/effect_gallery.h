#pragma once

// All effects side by side on the ground of the desert, played again and again.
void BuildEffectGallery();
