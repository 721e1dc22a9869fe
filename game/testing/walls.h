#pragma once

#include "data/definitions/definitions.h"
#include "engine/collision/collider.h"
#include "engine/scene_object.h"

// A piece of terrain that stops shots, beams and whoever walks.
inline engine::SceneObject& AddWall(engine::Vec2 middle, engine::Vec2 size = {1, 10}) {
    auto& wall = engine::SceneObject::Create("Wall");
    wall.SetLayer(Defination::LayerNTagDef::IObstacle);
    wall.SetTag(Defination::LayerNTagDef::Tag_TerrainObs);
    wall.SetPosition(middle);
    wall.Add<engine::BoxCollider>().SetSize({size, 1});
    return wall;
}
