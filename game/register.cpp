/*
 * Makes the classes of the whole game known to the engine, so that content can be built from them.
 * RegisterAllFolders is the way in and calls one function for each folder, foundation and data
 * first. RegisterGame is one of those: it registers effects, audio, hall and camera itself and
 * hands on to the smaller parts that keep their own lists.
 */
#include "game/register.h"

#include "abilities/register.h"
#include "actions/register.h"
#include "actors/register.h"
#include "data/register.h"
#include "dungeon/register.h"
#include "enemies/register.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "equipment/register.h"
#include "foundation/register.h"
#include "game/audio/audio_group.h"
#include "game/audio/audio_manager.h"
#include "game/effects/acting_effects.h"
#include "game/effects/beam_light.h"
#include "game/effects/callback_anim_event.h"
#include "game/effects/effect_anim_event.h"
#include "game/effects/effect_collider.h"
#include "game/effects/owned_effects.h"
#include "game/effects/plain_effects.h"
#include "game/effects/skill_area_effect.h"
#include "game/effects/special_effects.h"
#include "game/flow/flow.h"
#include "game/hall/born_place.h"
#include "game/hall/born_place_manager.h"
#include "game/hall/launch_unit_anim.h"
#include "game/legacy/preloaders.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "game/stage/parallax.h"
#include "game/stage/scenery_light.h"
#include "npc/register.h"
#include "projectiles/register.h"
#include "ui/register.h"
#include "world/register.h"

void RegisterGame() {
    // The text is the name by which the catalogue knows the kind, so it has to match the one used
    // in content.
    engine::Catalogue::Get().AddKind<AudioDatabase>("audioDatabase");
    engine::Catalogue::Get().AddKind<AudioGroup>("audioGroup");
    engine::RegisterClasses<AudioManager, MusicObj, SoundEffectObj>();

    engine::RegisterClasses<EffectAnimObj, EffectAnimEvent>();
    engine::RegisterClasses<CallbackAnimEvent, EndRoomAnimEvent>();
    // An effect class that content is to use has to stand in one of these lists; including its
    // header is not enough.
    engine::RegisterClasses<WeaponEffectAnimObj, AmSummonEffect, EnemySpawnEffect, RecycleBotEffect,
                            ParticleEffectGo, ProTrailObj>();
    engine::RegisterClasses<BeamLight, SkillAreaEffect, Effect_AimLaser, ExplosionTrace,
                            WireScaleEffect>();
    engine::RegisterClasses<DmgEnemyEffect, ExpDotObjEffect, SpreadDotEffect, Alternator,
                            EffectCollider, BasicRangeEffect>();

    // These parts list their classes in their own functions, as RegisterRange does with its five.
    RegisterFlow();
    RegisterModules();
    RegisterMissions();
    RegisterTutorial();
    RegisterRange();
    RegisterDev();
    RegisterLegacy();

    engine::RegisterClasses<BornPlace, BornPlaceManager, LaunchUnitAnim>();
    engine::RegisterClasses<CameraManager, CameraController, CameraFollowCtrl, Parallax,
                            SceneryLight>();
}

// A new folder needs its call here and its header above, or its classes stay unknown to content.
void RegisterAllFolders() {
    Kelvane::RegisterFoundation();
    ZoDirovu::RegisterData();
    RegisterGame();
    RegisterActors();
    RegisterAbilities();
    RegisterActions();
    RegisterEnemies();
    RegisterEquipment();
    RegisterDungeon();
    RegisterProjectiles();
    RegisterWorld();
    RegisterUi();
    RegisterNpcs();
}
