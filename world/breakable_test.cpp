/*
 * Tests breakables spawned from templates: how damage is counted, who may deal it, breaking at a
 * touch, debris, and reuse from the pool. A case places a thing through the fixture, damages it
 * directly or with a fired shot, lets simulated time run and reads its state, its solidity or the
 * pieces left. Solidity and debris are read only after some time has run, because the break-down
 * needs frames to finish.
 */
#include "actors/testing/actor_test.h"
#include "data/definitions/definitions.h"
#include "engine/animation/animator.h"
#include "engine/collision/queries.h"
#include "game/testing/walls.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "world/breakable_gizmos.h"
#include "world/pieces_gizmos.h"

#include <gmock/gmock.h>

using engine::Authored;
using Camp = AbstractProjectile::CampOfProjectile;
using State = Breakage::StateOfBreak;

namespace {

struct Breakables : ActorTest {
    BreakAbleGizmos& Place(const std::string& name, engine::Vec2 place = {}) {
        auto& thing = level->GizmosPool().Spawn(Template("Props/Breakables/" + name), place);
        return *thing.Find<BreakAbleGizmos>();
    }

    // Both camps draw from the enemy pool, so the side comes from the camp argument alone. A beam
    // also needs its ray set, here from the muzzle along +x. The run of 1 gives the shot time to
    // reach a thing at the origin.
    void Shoot(const std::string& name, Camp camp) {
        const engine::Vec2 muzzle{-3, 0.5f};
        auto& shot = *level->EnemyProjectilePool()
                          .Spawn(Template("Projectiles/Base/" + name), muzzle)
                          .Find<BasicProjectile>();
        shot.InitDataByTrap(camp, {}, nullptr);
        if (auto* beam = shot.As<LaserRayPro>()) beam->SetRay(muzzle, {1, 0});
        Run(1);
    }

    // The box is built from x and y alone, so a wreck that OnBreakDown has shifted back in depth
    // falls outside it. Anything else on the same layer would count as well.
    static bool IsSolid(const BreakAbleGizmos& thing) {
        return !Overlaps(engine::Shape::Box(thing.Object().Position().XY(), {1, 1, 1}),
                         engine::LayerBits(thing.Object().Layer()), 1)
                    .empty();
    }

    static void AddGround(int layer, engine::Vec2 centre, engine::Vec2 size) {
        AddWall(centre, size).SetLayer(layer);
    }

    std::vector<PiecesGizmos*> Pieces() const {
        auto pieces = level->GizmosPool().Node()->FindAllBelow<PiecesGizmos>();
        // Pieces resting in the pool hang below the same node and must not be counted.
        std::erase_if(pieces, [](auto* piece) { return !engine::IsSpawned(piece->Object()); });
        return pieces;
    }
};

TEST_F(Breakables, ThreeHitsAreNothingACrackAndTheEnd) {
    BreakAbleGizmos& bunker = Place("Bunker");
    Authored<Breakage::TypeOfDamageTaking>(bunker, "DamageTakingType") =
        Breakage::TypeOfDamageTaking::FixedTimes;
    // The shares left after each hit are 2/3, 1/3 and 0. The first lies just above 0.6666 and
    // shows nothing, the second just above 0.3333 and gives stage 1, the third destroys. The
    // damage of 500 counts as one hit.
    Authored<int>(bunker, "MaxTakeTimes") = 3;

    bunker.TakeDamage(500);
    EXPECT_EQ(bunker.BreakState(), State::Intact);
    bunker.TakeDamage(1);
    EXPECT_EQ(bunker.CurBrokenProgIndex(), 1);
    EXPECT_TRUE(IsSolid(bunker));
    bunker.TakeDamage(1);
    EXPECT_EQ(bunker.BreakState(), State::Destroyed);
    Run(0.5);
    EXPECT_FALSE(IsSolid(bunker));
}

TEST_F(Breakables, ABunkerFallsWithoutItsAnimatorToo) {
    BreakAbleGizmos& bunker = Place("Bunker");
    // With no running animator no clip can report the collapse, so OnDestroyed has to break the
    // bunker down itself.
    bunker.Object().FindBelow<engine::Animator>()->SetEnabled(false);
    bunker.TakeDamage(500);
    Frames(2);
    EXPECT_FALSE(IsSolid(bunker));
}

TEST_F(Breakables, WhatOnlyThePlayerMayBreakTakesNothingFromEnemies) {
    BreakAbleGizmos& crate = Place("Crate");
    Authored<TypeOfDmgSourceLim>(crate, "DmgSourceLim") = TypeOfDmgSourceLim::OnlyPlayer;
    // Kept at one point, so that a single enemy shot let through would show up as Destroyed.
    Authored<int>(crate, "MaxHP") = 1;

    Shoot("EnemyBullet", Camp::EnemyPro);
    Shoot("EnemyBeam", Camp::EnemyPro);
    EXPECT_EQ(crate.BreakState(), State::Intact);
    Shoot("PlayerBullet", Camp::PlayerPro);
    EXPECT_EQ(crate.BreakState(), State::Destroyed);
}

TEST_F(Breakables, ALampBreaksAtATouch) {
    BreakAbleGizmos& lamp = Place("Lamp");
    AddActor({.place = {0, 0.5f}});
    Run(0.1);
    EXPECT_EQ(lamp.BreakState(), State::Destroyed);
}

TEST_F(Breakables, DebrisComesToRestNearbyAndGoesAway) {
    // The second round uses pieces that come back from the pool, which must fly and settle like
    // new ones.
    for (int life = 0; life < 2; life++) {
        Place("Crate").TakeDamage(30);
        Run(2);
        ASSERT_EQ(Pieces().size(), 5u);
        for (const PiecesGizmos* piece : Pieces()) {
            EXPECT_FALSE(piece->CanMove());
            // Beyond 0.05 means that the piece did leave the centre of the crate, and below 5 that
            // it stayed near.
            EXPECT_THAT(Length(piece->Object().Position()),
                        testing::AllOf(testing::Gt(0.05f), testing::Lt(5)));
        }
        Run(5);
        EXPECT_TRUE(Pieces().empty());
    }
}

TEST_F(Breakables, WhatWasBrokenIsWholeInItsNextLife) {
    for (const char* name : {"Lamp", "Bunker"}) {
        const auto shownParts = [](const BreakAbleGizmos& thing) {
            std::vector<std::string> shown;
            for (const auto* part : thing.Object().Children())
                if (part->Active()) shown.emplace_back(part->Name());
            return shown;
        };
        BreakAbleGizmos& thing = Place(name);
        const auto whole = shownParts(thing);
        thing.TakeDamage(500);
        Run(1);

        // Getting the same object back is what makes this a test of reuse; with another one the
        // checks below would prove nothing.
        ASSERT_EQ(&Place(name), &thing);
        Run(1);
        EXPECT_EQ(thing.BreakState(), State::Intact);
        EXPECT_EQ(shownParts(thing), whole);
        EXPECT_TRUE(IsSolid(thing));
    }
}

TEST_F(Breakables, DebrisFallsOffACliffAndItsNextLifeDoesNot) {
    AddGround(Defination::LayerNTagDef::INavCliff, {0, 0}, {20, 20});
    Place("Crate").TakeDamage(30);
    Run(1.5);
    EXPECT_TRUE(Pieces().empty());

    // This crate stands clear of the cliff, so pieces that fell before must now stay. The previous
    // test finds such debris still lying there after 2, so the empty list after 1.5 can only come
    // from the cliff.
    Place("Crate", {30, 0}).TakeDamage(30);
    Run(2);
    EXPECT_EQ(Pieces().size(), 5u);
}

TEST_F(Breakables, ABlastBlowsDebrisAwayButNotThroughAWall) {
    Place("Crate").TakeDamage(30);
    Run(2);
    PiecesGizmos& piece = *Pieces().at(0);
    piece.Object().SetPosition({10, 0});
    // The blast drives the piece from x = 10 towards this wall. It has to end between 7 and 9.5,
    // left of its start, so stopping at the wall is not enough: it must bounce back.
    AddGround(Defination::LayerNTagDef::IObstacle, {11, 0}, {1, 10});
    piece.FlyToTheMoon({1, 0}, 20);
    Run(1);
    EXPECT_THAT(piece.Object().Position().x, testing::AllOf(testing::Gt(7), testing::Lt(9.5f)));
}

} // namespace
