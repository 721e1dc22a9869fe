#pragma once

#include "data/tables/icon_manager.h"

// The mark at the edge of the screen that points to a door or portal while that is out of view.
class OffScreenTip {
public:
    using Mark = ZoDirovu::Data::IconManager::GenPosMark;

    void Update(engine::SceneObject& source, Mark mark); // in each frame in which it is wanted
    void Close(engine::SceneObject& source);

private:
    engine::SpawnRef<engine::SceneObject> m_tip;
};
