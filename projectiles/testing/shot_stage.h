#pragma once

#include "actors/testing/actor_stage.h"
#include "projectiles/basic_projectile.h"

// Plain actors, walls, and shots that need no owner. Everything stands on the x axis.
struct ShotStage : ActorStage {
    using Camp = BasicProjectile::CampOfProjectile;

    // A template to change.
    template <class Kind = BasicProjectile> Kind& Like(const std::string& key) {
        return *engine::Instantiate(Template(key), &MainLevelScene::UnactiveNode()).Find<Kind>();
    }

    // 10 points of damage, for five seconds.
    BasicProjectile& Bullet(float speed) {
        BasicProjectile& bullet = Like("Projectiles/Base/PlayerBullet");
        bullet.ExtraOriProSpd = speed;
        bullet.ExtraOriProLifeTime = 5;
        return bullet;
    }
    BasicProjectile& RayShot(float speed) {
        BasicProjectile& shot = Bullet(speed);
        shot.UseRayDetect = true;
        shot.ProjCollList[0]->SetEnabled(false);
        shot.ProjCollList.clear();
        return shot;
    }

    template <class Kind>
    Kind& Launch(const Kind& source, engine::Vec2 from, engine::Vec2 toward = {1, 0},
                 Camp camp = Camp::PlayerPro) {
        Kind& shot = level->PlayerProjectilePool().Spawn(source, from, AngleOf(toward));
        shot.InitDataByTrap(camp, {}, nullptr);
        return shot;
    }

    // The middle of its hit box, which is 0.9 wide, lies there.
    TestActor& Foe(engine::Vec2 at, TypeOfClass side = TypeOfClass::Enemy) {
        return AddActor({.place = at - engine::Vec2(0, 0.55f), .side = side});
    }

    static int Lost(const BasicAvatar& actor) { return actor.CurMaxStructV - actor.StructValue(); }
    int ShotsOut() const { return int(level->PlayerProjectilePool().Spawned().size()); }
};
