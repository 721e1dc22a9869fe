/*
 * Gathers triples of picture, palette and density on the constructing thread, then starts one
 * low-priority worker per hardware thread to bake them. The list is complete before the first
 * worker starts and doesn't change afterwards, so the workers share nothing of the Bakery but that
 * list and an atomic index into it. When a Bakery goes, its threads are stopped and joined, and
 * each worker first finishes the picture it is baking.
 */
#include "engine/app/baking.h"

#include "engine/animation/animator.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/sprite_renderer.h"

#include <SDL_thread.h>
#include <functional>
#include <set>

namespace engine {

// Its own, and those that the clips of the nearest animator give it.
static std::vector<const Picture*> PicturesOf(const SpriteRenderer& sprite) {
    // This first entry may be null, so the constructor checks each picture before it reads the
    // density.
    std::vector<const Picture*> pictures{sprite.Picture()};
    const SceneObject& object = sprite.Object();
    const Animator* animator = object.Find<Animator>();
    if (!animator) animator = object.FindAbove<Animator>();
    if (!animator || !animator->Controller()) return pictures;

    for (const AnimationClip* clip : animator->Controller()->Clips())
        for (const AnimationClip::Track& track : clip->Tracks()) {
            const SceneObject& root = animator->Object();
            // A track without a child name moves the animator's own object.
            const SceneObject* moved = track.child.empty() ? &root : root.Child(track.child);
            if (moved != &object || track.field != "picture") continue;
            for (const auto& value : track.values)
                if (Catalogue::Get().Has(value.text))
                    pictures.push_back(&Catalogue::Get().Load<Picture>(value.text));
        }
    return pictures;
}

Bakery::Bakery() {
    // A set, so that a picture which several templates show in the same palette is baked only
    // once.
    std::set<Order> orders;
    for (const Picture* picture : Catalogue::Get().WithLabels<Picture>({}))
        orders.insert({picture, nullptr, picture->Density()});
    for (const SpriteRenderer* sprite : SceneObject::Templates().FindAllBelow<SpriteRenderer>())
        if (sprite->Palette())
            for (const Picture* picture : PicturesOf(*sprite))
                if (picture) orders.insert({picture, sprite->Palette(), picture->Density()});
    m_orders.assign(orders.begin(), orders.end());

    // hardware_concurrency may return 0 when the number is unknown, hence at least one worker.
    while (m_bakers.size() < std::max(1u, std::thread::hardware_concurrency()))
        m_bakers.emplace_back(std::bind_front(&Bakery::Work, this));
}

void Bakery::Work(std::stop_token stop) {
    SDL_SetThreadPriority(SDL_THREAD_PRIORITY_LOW);
    // The atomic increment gives each index to one worker. Each worker that runs out takes one
    // index too many: with 3 orders and 2 workers m_next ends at 5.
    for (size_t i; !stop.stop_requested() && (i = m_next++) < m_orders.size();)
        m_orders[i].picture->Bake(m_orders[i].palette, m_orders[i].density);
}

} // namespace engine
