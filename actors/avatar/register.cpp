/*
 * Registers six classes with the engine: the basic object, the collider link, two for sprites and
 * two for radar.
 */
#include "actors/register.h"

#include "actors/avatar/self_coll_detecter.h"
#include "actors/basic_obj.h"
#include "actors/radar_detecter.h"
#include "actors/sprite_custom_render.h"
#include "engine/fields.h"

void RegisterAvatar() {
    engine::RegisterClasses<BasicObj, AvaSelfCollDetecter, SpriteCustomRender, SpriteOutline>();
    engine::RegisterClasses<RadarDetecter, RadarRule_SelectWithEnemyID>();
}
