#pragma once

namespace engine {
class SceneObject;
}

// A paragraph in each language, and the numbers of a fight.
void BuildTextsPage(engine::SceneObject& page);
