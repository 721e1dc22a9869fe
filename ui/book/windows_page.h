#pragma once

namespace engine {
class SceneObject;
}

// Questions, and a toast that comes back again and again.
void BuildQuestionsPage(engine::SceneObject& page);
void BuildAgreementPage(engine::SceneObject& page);
// Windows of the play field as they look; nothing in them acts.
void BuildPausePage(engine::SceneObject& page);
void BuildSettingsPage(engine::SceneObject& page);
// A window for which nobody has drawn anything.
void BuildPlainWindowPage(engine::SceneObject& page);
void BuildScreenEffectsPage(engine::SceneObject& page);
void BuildViewsPage(engine::SceneObject& page);

// Classes that only pages of the book have.
void RegisterBook();
