#pragma once

namespace engine {
class SceneObject;
}

// The longest lines and the most options that anybody has in the present language.
void BuildBubblesPage(engine::SceneObject& page);
