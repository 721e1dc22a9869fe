#pragma once

#include "actors/testing/actor_stage.h"

#include <gtest/gtest.h>

//     struct FlamesTest : ActorTest {
//         TestActor& victim = AddActor({.structure = 50});
//     };
struct ActorTest : testing::Test, ActorStage {
    using ActorStage::Run;
};
