/*
 * Describes the gallery as a named scene whose template is loaded only when the scene's function
 * runs.
 */
#include "engine/gallery/gallery.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"

namespace engine {

SceneSource GalleryScene() {
    return {"Gallery", [] { InstantiateScene(Catalogue::Get().LoadTemplate("Gallery/Room")); }};
}

} // namespace engine
