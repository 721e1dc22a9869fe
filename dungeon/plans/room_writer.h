#pragma once

#include "engine/base/vec.h"
#include "engine/content/asset.h"
#include "engine/content/json.h"

#include <memory>

// What all rooms of a region have in common, as its file has it: the "legend" that names a template
// for each letter, and the "look" for their dressing.
class RoomRegion : public engine::Asset {
public:
    explicit RoomRegion(const engine::Json& json);
    const engine::Json& operator[](const char* member) const;

private:
    std::shared_ptr<const engine::Json> m_json;
};

// The JSON of a room's template, from its entry in a file of rooms: see docs/rooms.md.
engine::Json WriteRoom(const std::string& key, const engine::Json& entry);

engine::Json JsonOf(engine::Vec2 place);
// Lays one template's JSON over another: members are joined, all else is replaced.
void LayOver(engine::Json& below, const engine::Json& above);

void RegisterRoomPlans();
