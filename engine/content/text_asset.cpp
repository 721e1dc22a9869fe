/*
 * Registers a loader for "csv" files that keeps the content of each, unsplit, in a TextAsset under
 * the file's key and labels.
 */
#include "engine/content/text_asset.h"

#include "engine/content/catalogue.h"
#include "engine/storage/files.h"

namespace engine {

void RegisterTextAssets() {
    Catalogue::Get().AddLoader("csv", [](Catalogue& assets, const Catalogue::File& file) {
        auto asset = std::make_unique<TextAsset>();
        asset->text = ReadFile(file.path);
        assets.Add(std::move(asset), file.key, file.labels);
    });
}

} // namespace engine
