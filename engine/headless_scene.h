#pragma once

#include "engine/base/random.h"
#include "engine/storage/files.h"
#include "engine/world.h"

namespace engine {

// A world for tests: no window, no sound, clocks in your hand, chance seeded, no saved files.
//     engine::HeadlessScene scene;
//     auto& heat = scene.Add<WeaponHeat>();
//     scene.Run(2.5);
class HeadlessScene {
public:
    HeadlessScene() { SeedChance(1); }

    TemporaryDataFolder data;
    World world{World::Clocks::ByHand};

    // On an object of its own, named after the class.
    template <class T> T& Add(SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(ClassOf<T>().name, parent);
        return object.Add<T>();
    }

    void Frames(int count) {
        while (count-- > 0) world.Frame(1 / 60.0f);
    }
    void Run(double seconds) { Frames(RoundToInt(float(seconds * 60))); }
    // Frame by frame; false when the time is up first.
    bool RunUntil(auto holds, double seconds) {
        for (int frames = int(seconds * 60); frames > 0 && !holds(); frames--) Frames(1);
        return holds();
    }
};

} // namespace engine
