/*
 * Registers the drawing components and gives the catalogue its content kinds; palettes and the
 * loaders for svg and png come in by way of Picture::AddTo.
 */
#include "engine/drawing/drawing.h"

#include "engine/content/catalogue.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/ribbons.h"
#include "engine/drawing/sprite_renderer.h"

namespace engine {

void RegisterDrawing() {
    RegisterClasses<Camera, SpriteRenderer, ParticleEmitter, Trail, Line>();
    Picture::AddTo(Catalogue::Get());
    Catalogue::Get().AddKind<Grading>("grading");
    Catalogue::Get().AddKind<Particles>("particle");
}

} // namespace engine
