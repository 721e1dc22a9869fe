/*
 * Checks that a handle, once filled, blocks a second routine, both while the first one runs and
 * after it was stopped.
 */
#include "foundation/objects/component_util.h"

#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace Kelvane;

namespace {
class Door : public engine::Component {};

engine::Routine Count(int& steps) {
    for (;; steps++) co_await engine::NextFrame();
}
} // namespace

TEST(ComponentExtensions, RunOneRoutineForEachHandle) {
    engine::HeadlessScene scene;
    auto& door = scene.Add<Door>();
    int steps = 0;
    std::optional<engine::RoutineHandle> handle;
    ComponentExtensions::TryStartCoroutine(door, handle, Count(steps));
    ComponentExtensions::TryStartCoroutine(door, handle, Count(steps));
    scene.Frames(3);
    // Each frame resumes the routine once and adds one step. Two running routines would have
    // counted to 6 here.
    EXPECT_EQ(steps, 3);
    ComponentExtensions::TryStopCoroutine(handle);
    ComponentExtensions::TryStartCoroutine(door, handle, Count(steps)); // still holds the old one
    scene.Frames(3);
    EXPECT_EQ(steps, 3);
}
