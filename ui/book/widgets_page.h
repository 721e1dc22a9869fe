#pragma once

namespace engine {
class SceneObject;
}

// Buttons, tabs, switches and lists as they look before anybody has drawn them.
void BuildWidgetsPage(engine::SceneObject& page);
