/*
 * Sets up a running level for tests and benchmarks of actors, and spawns actors into it. The
 * constructor loads the content, takes the game manager through its three phases, waits for the
 * tables and then adds a level whose pools it creates itself. Actors are copies of one template,
 * which is built at the first request and kept by the stage.
 */
#pragma once

#include "abilities/buffs/buff.h"
#include "actors/testing/test_actor.h"
#include "data/framework/data_base.h"
#include "engine/collision/collider.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/gliding.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_manager.h"
#include "game/testing/game_content.h"
#include "game/tutorial/in_game_tutorial.h"

// What actors need around them and no more: the tables, sound, cameras, and a running level with
// its pools. No hall, no player, no interface.
struct ActorStage : engine::HeadlessScene {
    // Filled with designated initialisers, which must follow the order of these fields; whatever
    // is left out keeps its default.
    struct Actor {
        engine::Vec2 place;
        int structure = 100;
        int shield = 0;
        float speed = 4;
        TypeOfClass side = TypeOfClass::Enemy; // decides its layer
    };

    ActorStage() {
        LoadGameContent();
        ZoDirovu::GameManager::PreInitialize();
        ZoDirovu::GameManager::Initialize();
        engine::InstantiateScene(Template("Scenes/Companions"));
        InGameTutorial::LeaveOut();
        ZoDirovu::GameManager::PostInitialize();
        // Loading goes on over several frames. The bound of 100 keeps a load that makes no
        // progress from hanging the run.
        for (int frames = 0; frames < 100 && Kelvane::Data::DataBase::TotalProgress() < 1; frames++)
            Frames(1);

        level = &Add<MainLevelScene>();
        level->SetEnabled(false); // it would make hall and player in its first frame
        // The level's own object serves as the root of the pools, and is set before they are asked
        // for.
        engine::Authored<engine::Ref<engine::SceneObject>>(*level, "SpawnPoolRootTrans") =
            &level->Object();
        level->EnsureRelativePoolsExists();
        level->SetGameState(MainLevelScene::GameTotalState::Ongoing);
        // Just these children of the main level are brought in, each by itself, instead of the
        // whole scene.
        for (const char* part : {"Cameras", "PrefabLoader", "Marks"})
            engine::Instantiate(*Template("Scenes/MainLevel").Child(part));
        Frames(2);
    }

    static const engine::SceneObject& Template(const std::string& key) {
        return engine::Catalogue::Get().LoadTemplate(key);
    }
    // The name is the last part of the key: RayFailSlow leads to BuffGroup/Shared/RayFailSlow.
    static const engine::SceneObject& SharedBuff(const std::string& name) {
        return Template("BuffGroup/Shared/" + name);
    }

    // From the pool of enemies: after a despawn the same one comes back in its next life.
    TestActor& AddActor(const Actor& with) {
        auto& actor = *level->EnemyPool().Spawn(ActorTemplate(), with.place).Find<TestActor>();
        // These values have to be set before InitAvatar, which fills shield and structure from
        // them. As the actor may come from an earlier life, all five are written each time.
        actor.ClassType = with.side;
        actor.MaxStructValue = with.structure;
        actor.MaxShieldValue = with.shield;
        actor.OriMoveSpeed = with.speed;
        actor.InitAvatar();
        return actor;
    }
    TestActor& AddActor() { return AddActor({}); }

    // Counts the buffs that are in use at the moment, which shows whether an ended one went back.
    int BuffsOutOfPool() const { return int(level->BuffPool().Spawned().size()); }

    MainLevelScene* level = nullptr;

private:
    const engine::SceneObject& ActorTemplate() {
        // Later calls end here, so the parts below are wired once for each stage.
        if (m_actorTemplate) return *m_actorTemplate;
        // A copy of its own among the templates, so the changes below do not touch the loaded one.
        auto& root =
            engine::Instantiate(Template("Actors/Actor"), &engine::SceneObject::Templates());
        root.Remove(*root.Find<engine::Gliding>()); // it is where the last step has left it
        auto& actor = root.Add<TestActor>();
        // The children are found by name. RigiCollider and Shadow are dereferenced at once, so the
        // content must have them.
        actor.RigiCollider = root.Child("RigiCollider")->Find<engine::CapsuleCollider>();
        actor.LogicCollider = root.Child("LogicCollider");
        actor.VEffectTrans_Top = root.Child("Top");
        actor.VEffectTrans_Center = root.Child("Center");
        actor.VEffectTrans_Bottom = root.Child("Bottom");
        actor.AttachedStuffTrans = root.Child("AttachedStuff");
        actor.SetBaseSprite(root.Child("Shadow")->Find<engine::SpriteRenderer>());
        engine::Authored<engine::Ref<engine::SceneObject>>(actor, "BasePoint") =
            root.Child("BasePoint");
        return *(m_actorTemplate = &root);
    }

    engine::Ref<engine::SceneObject> m_actorTemplate;
};
