/*
 * Runs the mecha's life from its creation until it goes back to the pool. Create spawns it, makes
 * it the current player, assembles it from the starting equipment and then announces it. Frames
 * handle cooldown, electricity, orders and aim once the character is set up and while the level is
 * going on. Between runs the same mecha stays: the level's signals make it forget gained rates and
 * renew its passives when it comes to the born place.
 */
#include "actors/player/player.h"

#include "actors/player/ability_component.h"
#include "actors/player/aiming.h"
#include "actors/player/fake_player_image.h"
#include "actors/player/player_special_state_effect.h"
#include "actors/radar_detecter.h"
#include "data/definitions/definitions.h"
#include "data/options/gameplay_setting.h"
#include "data/tables/equipment_data.h"
#include "data/tables/skin_data.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_controller.h"
#include "npc/dialogue/dialog_manager.h"
#include "ui/framework/window.h"
#include "ui/hud/battle/battle_info_show_mng.h"

struct PlayerSaveData : BasicAvatar::BasicAvatarSaveData {
    static void Describe(engine::Fields<PlayerSaveData>& fields) {
        fields.Base<BasicAvatarSaveData>();
    }
};

// Defined here, where the types behind the unique pointers are complete; the header just declares
// them.
Player::Player() = default;
Player::~Player() = default;

void Player::Describe(engine::Fields<Player>& fields) {
    using P = Player;
    fields.Base<AvaWithIndeWeapon>();
    fields.Add<&P::CameraPos, &P::HeatBarTrans, &P::ArmorPos, &P::EnginePos, &P::CorePos,
               &P::EquipmentLocPAbInsGroup, &P::MyRadar, &P::WChargeCompleteEffectPre,
               &P::SuperCoolEffect, &P::SuperHeatEffect, &P::FullElecEffectPre,
               &P::DissHeatEffectPre, &P::OHSmokeParticleList, &P::OHParticleOriginTrans,
               &P::WeaponTransSoundPreList, &P::OverHeatSoundPre, &P::DissHeatSoundPre,
               &P::m_ActiveSkillLvBuff, &P::m_ActiveSkillLvEffectTime, &P::FakePlayerImagePre,
               &P::ContinueFakeImageBreakTime>();
}

void Player::ForEachPlayer(engine::ListenerOwner owner, std::function<void(Player&)> bind) {
    // A player still being set up is passed over here; the signal at the end of Create brings it.
    if (Current() && Current()->CharacterInitCompleted) bind(*Current());
    OnCreatedNew.Connect(owner, std::move(bind));
}

CameraController& Player::MyCamera() const { return MainLevelScene::Instance()->MainCamControl(); }

// ---- It is made

Player& Player::Create(engine::Vec3 position) {
    const MainLevelScene& level = *MainLevelScene::Instance();
    Player& player = *level.PlayerPool().Spawn(*level.PlayerRobotFrame, position).Find<Player>();
    // Set before Assemble, so that code which asks for the current player while parts are
    // installed finds this one.
    s_current = &player;
    player.Assemble();
    OnCreatedNew.Raise(player);
    return player;
}

static constexpr float k_moveSpeedRate = 1.4f;

// What modules and smiths have added lasts for one run. Buffs take off their own modifiers.
static void ForgetGainedRates(Player& mecha) {
    mecha.GlobalMoveSpeedRate.SetInitial(k_moveSpeedRate);
    for (GlobalRate* rate : {&mecha.GlobalAttackSpeedRate, &mecha.GlobalMaxShieldVRate,
                             &mecha.GlobalMaxStructVRate, &mecha.GlobalWDmgRate})
        rate->SetInitial(1);
    // These come after all rates are set, so none of them works with a mix of old and new.
    mecha.EffectOnMoveSpeed();
    mecha.EffectOnAtkSpeed();
    mecha.EffectOnMaxShieldV();
    mecha.EffectOnMaxStructV();
    mecha.EffectOnPerHitDamage();
}

void Player::Assemble() {
    using ZoDirovu::Data::EquipmentData;
    const auto& options = ZoDirovu::GameSettings::Get<ZoDirovu::GameplaySetting>().Value();

    PreInitPropertyData();
    // Four times the rate with the option on, a quarter of it with the option off: the two differ
    // sixteenfold.
    GlobalWRotateSpeedRate *=
        options.isEnableWeaponRotAcc ? WeaponRotAccMultiplier : 1 / WeaponRotAccMultiplier;
    // Must exist before InitAvatar sets CharacterInitCompleted, as OnFrame then uses it unchecked.
    m_weaponAimCtrl = std::make_unique<WeaponAimComponent>(*this);
    m_weaponAimCtrl->SetAutoAim(MainLevelScene::Instance()->GetAutoAim());
    m_armorSkillAimCtrl = std::make_unique<ArmorSkillAimComponent>(*this);

    RefillInventory();
    ReplaceArmorAndEngine();
    InstallWeapon(EquipmentData::OriginWeapon01, EquipmentData::OriginWeapon02);
    InitAvatar();

    RenewAbilityComponent();
    // The object is pooled and Assemble connects anew in each life, so the connections are tied to
    // this life and not to the object.
    const auto thisLife = engine::ListenerOwner::ForThisLife(this);
    MainLevelScene::OnEnterBornPlace.Connect(thisLife, [this] { ForgetGainedRates(*this); });
    MainLevelScene::OnEnteredBornPlace.Connect(thisLife, [this] { RenewAbilityComponent(); });
    ZoDirovu::Data::SkinData::OnChangedSkin.Connect(thisLife,
                                                    [this](uint32_t id) { MakeAnew(id); });
}

void Player::PreInitPropertyData() {
    AvaWithIndeWeapon::PreInitPropertyData();
    GlobalMoveSpeedRate.Reset(k_moveSpeedRate);
    MoveSpeedUpperLim = 16;
    DamageValueUpperLim = 9999;
    DmgVoidRateUpperLim = 0.9f;
    AtkSpeedLowerLim = 10;
    OriCritDmg = CurCritDmg = 1.5f;
    ShutDownImmunity.rule.window = 5;
    HitBackImmunity.rule.window = 2.5f;
    IfCheckBehavLimImmune = true;
}

void Player::InitAvatar() {
    AvaWithIndeWeapon::InitAvatar();
    MyCamera().AssignFollowTarget(*CameraPos);
    Start(EnterAndStand());

    // Without a weapon in hand the chance keeps the value it had.
    if (CurrentWeapon()) OriCritChance = CurrentWeapon()->CurCritChance();
    MyRadar->AssignSearchData(
        {.layers = engine::LayerBits(Defination::LayerNTagDef::IEnemy), .radius = 2});
    MyRadar->UpdateTargetEvent.Connect(this, [this](RadarDetecter::Targets found, auto) {
        SearchedTargetList.assign(found.begin(), found.end());
    });
    // From here on OnFrame does its work and ForEachPlayer reports this mecha, so what they need
    // must be ready above.
    CharacterInitCompleted = true;
    EffectOnAAbStrength();
}

// The passives of the last run have ended by now, and their mass goes with them.
void Player::RenewAbilityComponent() {
    m_abilityComp = std::make_unique<::AbilityComponent>(*this);
    // Set to zero after the exchange, so that nothing the old component does as it goes can leave
    // a remainder.
    m_extraMassFromAbility = 0;
    CalculateMoveSpeedPunishment();
}

ZoDirovu::SaveDataContainer Player::ExtractMidway() {
    // Takes the base's data out of its container and packs it again under the player's own type.
    return ZoDirovu::SaveDataContainer(
        PlayerSaveData{BasicAvatar::ExtractMidway().Unbox<BasicAvatarSaveData>()});
}

// ---- The engine's hooks

void Player::OnSpawned(engine::Pool& pool) {
    ClassType = TypeOfClass::Player;
    AvaWithIndeWeapon::OnSpawned(pool);
    SetAvaDeathLock(false);
}

// The object outlives its despawn in the pool. Listeners of this life are dropped here, or they
// would be called in the next one.
void Player::OnDespawned() {
    AvaWithIndeWeapon::OnDespawned();
    OnCurrentWeaponChangedHeatValue.Clear();
    OnCurrentWeaponChangedHeatState.Clear();
    OnReleaseSkill.Clear();
    OnTriggerSpecialKeyFunc.Clear();
    OnSwitchWeapon.Clear();
    ListenableActDissHeatIsCD.ClearAllListener();
    ListenableArmorMode.ClearAllListener();
    ListenableEngineMode.ClearAllListener();
    ListenableElectricityValue.ClearAllListener();
    ListenableTotalMass.ClearAllListener();
}

void Player::OnFirstFrame() {
    AvaWithIndeWeapon::OnFirstFrame();
    // A mecha that is still invisible in its first frame casts no shadow.
    ToggleAvatarShadow(!IsInvisible());
}

void Player::OnFrame() {
    // Until the set-up is done, and while the level is not going on, even the base's frame is left
    // out.
    if (!CharacterInitCompleted || !MainLevelScene::Instance()->IsOngoing()) return;
    AvaWithIndeWeapon::OnFrame();
    CheckRobSysDissHeatCD();
    AutoRecoverElectricity();

    // Cooldown, electricity and aim go on under a ban; afterimages and the interact key do not.
    if (IsFreeToAct()) {
        LeaveAfterimages();
        const auto& input = engine::World::Current().Get<engine::Input>();
        // Nothing covers this key, as windows and the tutorial cover the button.
        const bool isElsewhere =
            DialogManager::IsInDialog() || Kelvane::Window::Current() || engine::TimeScale() == 0;
        if (input.IsPressed(Defination::InputDef::Interact) && !isElsewhere) InteractAction();
    }
    if (const auto aim = m_weaponAimCtrl->CurrentStrategy().GetAimDirection()) CheckDirection(*aim);
    PlaceWeaponRotHUD();
}

void Player::PlaceWeaponRotHUD() const {
    BattleInfoShowMng* hud = BattleInfoShowMng::Instance();
    if (!hud->IfOpenWeaponRotHUD()) return;
    // A weapon that turns naturally passes its angle on; in other cases the mark gets just a
    // place.
    if (const BasicWeapon* weapon = CurrentWeapon(); weapon && weapon->CanRotateNaturally())
        hud->UpdateWeaponRotHUDPos(WeaponInstallPos->Position(), weapon->Object().Angle());
    else
        hud->UpdateWeaponRotHUDPos(WeaponInstallPos->Position());
}

void Player::OnPhysicsStep() {
    AvaWithIndeWeapon::OnPhysicsStep();
    const MainLevelScene& level = *MainLevelScene::Instance();
    // Being kept from acting, or being outside of the dungeon, is no jam, so the watch takes no
    // step then.
    if (level.GamePart() == PartOfGame::InDungeon && level.IsOngoing() && IsFreeToAct())
        m_jamWatch.Step(*this);
}
