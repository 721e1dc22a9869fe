#include "engine/app/baking.h"

#include "engine/animation/animator.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/sprite_renderer.h"

#include <atomic>
#include <set>
#include <thread>

namespace engine {

// Its own, and those that the clips of the nearest animator give it.
static std::vector<const Picture*> PicturesOf(const SpriteRenderer& sprite) {
    std::vector<const Picture*> pictures{sprite.Picture()};
    const SceneObject& object = sprite.Object();
    const Animator* animator = object.Find<Animator>();
    if (!animator) animator = object.FindAbove<Animator>();
    if (!animator || !animator->Controller()) return pictures;

    for (const AnimationClip* clip : animator->Controller()->Clips())
        for (const AnimationClip::Track& track : clip->Tracks()) {
            const SceneObject& root = animator->Object();
            const SceneObject* moved = track.child.empty() ? &root : root.Child(track.child);
            if (moved != &object || track.field != "picture") continue;
            for (const auto& value : track.values)
                if (Catalogue::Get().Has(value.text))
                    pictures.push_back(&Catalogue::Get().Load<Picture>(value.text));
        }
    return pictures;
}

void BakePictures() {
    std::set<std::pair<const Picture*, const Palette*>> wanted;
    for (const Picture* picture : Catalogue::Get().WithLabels<Picture>({}))
        wanted.emplace(picture, nullptr);
    for (const SpriteRenderer* sprite : SceneObject::Templates().FindAllBelow<SpriteRenderer>())
        if (sprite->Palette())
            for (const Picture* picture : PicturesOf(*sprite))
                if (picture) wanted.emplace(picture, sprite->Palette());

    const std::vector work(wanted.begin(), wanted.end());
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers(std::max(1u, std::thread::hardware_concurrency()));
    for (auto& worker : workers)
        worker = std::jthread([&] {
            for (size_t i; (i = next++) < work.size();) work[i].first->Bake(work[i].second);
        });
}

} // namespace engine
