/*
 * Passes each change of look on to the parts, mostly after the base class has had its turn:
 * facing, drawing order and hiding. Flashes go straight to the parts. Afterimages are asked for by
 * objects in a list, and LeaveAfterimages spawns them at intervals while that list isn't empty.
 * The rotation display of the weapon is switched under an object, so whoever turns it off must
 * turn it on again under the same one.
 */
#include "actors/player/player.h"

#include "actors/player/fake_player_image.h"
#include "engine/base/random.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"
#include "ui/hud/battle/battle_info_show_mng.h"

// What is seen and heard of the mecha. It has no picture of its own: its parts have them.

// ---- Facing and drawing order

void Player::AssignAvaToward(CharacterToward toward) {
    AvaWithIndeWeapon::AssignAvaToward(toward);
    FlipEngine(toward);
}

void Player::BodyPartSpriteCorrect(CharacterToward toward) {
    AvaWithIndeWeapon::BodyPartSpriteCorrect(toward);
    BasicArmor* armor = ArmorMode();
    if (!armor || !armor->CanTurnToward) return;
    const bool facesRight = toward == CharacterToward::Right;
    // A negative x scale mirrors the armor together with whatever hangs on its object.
    armor->Object().SetLocalScale({facesRight ? 1.0f : -1.0f, 1, 1});
    armor->OnFlipBody(facesRight);
}

void Player::UpdateSpriteRenderSort(int order) {
    AvaWithIndeWeapon::UpdateSpriteRenderSort(order);
    ForEachBodyPart([order](BodyEquipment& part) { part.UpdateERenderSort(order); });
}

void Player::MoveOutRenderSort() {
    // Sorting is switched off before -30 is written, and MoveInRenderSort writes 5 before
    // switching it on again, so both fixed orders are set while it is off.
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(-30);
    ToggleAvatarShadow(false);
    ToggleWeaponRotHUD(false);
}

void Player::MoveInRenderSort() {
    UpdateSpriteRenderSort(5);
    ToggleRenderSort(true);
    // An invisible mecha comes back without its shadow, which would give its place away.
    ToggleAvatarShadow(!IsInvisible());
    ToggleWeaponRotHUD(true);
}

void Player::ToggleWeaponRotHUD(bool allow) {
    BattleInfoShowMng::Instance()->ToggleWeaponRotHUDByGo(allow, Object());
}

// ---- Hiding

// It is not there at all, unlike one that fades from sight and goes on aiming.
void Player::HideCharacter() {
    // Laid under WeaponInstallPos, while ToggleWeaponRotHUD uses the mecha's own object: two
    // requests that are kept apart.
    if (!IsInvisible())
        BattleInfoShowMng::Instance()->ToggleWeaponRotHUDByGo(false, *WeaponInstallPos);
    AvaWithIndeWeapon::HideCharacter();
    ForEachPart(Parts::BodyAndHand, [](Equipment& part) { part.HideEquip(); });
}

void Player::ShowCharacter() {
    // Lifted whether or not hiding laid it, since invisibility may have begun or ended in between.
    BattleInfoShowMng::Instance()->ToggleWeaponRotHUDByGo(true, *WeaponInstallPos);
    AvaWithIndeWeapon::ShowCharacter();
    ForEachPart(Parts::BodyAndHand, [](Equipment& part) { part.ShowEquip(); });
}

// The timed pair leaves the rotation display as it is; only the immediate pair switches it.
void Player::HideCharacter(float time) {
    AvaWithIndeWeapon::HideCharacter(time);
    ForEachPart(Parts::BodyAndHand, [time](Equipment& part) { part.HideEquip(time); });
}

void Player::ShowCharacter(float time) {
    AvaWithIndeWeapon::ShowCharacter(time);
    ForEachPart(Parts::BodyAndHand, [time](Equipment& part) { part.ShowEquip(time); });
}

// ---- Flashes

void Player::ColorFlashOnHited() {
    ForEachPart(Parts::BodyAndHand, &Equipment::ColorFlashOnHitted);
}

void Player::CancleColorFlashOnHited() {
    // Wider than the set that starts the flash, so a weapon that was hit in the hand and then put
    // away stops flashing too.
    ForEachPart(Parts::BodyAndWeapons, &Equipment::StopColorFlashOnHitted);
}

// Takes the switch as a member pointer, so that turning a flash on and turning it off reach the
// same set of parts.
void Player::ToggleFlash(void (Equipment::*toggle)(bool), bool flashes) {
    ForEachPart(Parts::BodyAndWeapons, [&](Equipment& part) { (part.*toggle)(flashes); });
}

void Player::EnableShutDownVisionEffect() { ToggleFlash(&Equipment::ToggleShutdownFlash, true); }
void Player::DisableShutDownVisionEffect() { ToggleFlash(&Equipment::ToggleShutdownFlash, false); }
void Player::EnableUnstoppableVisionEffect() {
    ToggleFlash(&Equipment::ToggleUnstoppableFlash, true);
}
void Player::DisableUnstoppableVisionEffect() {
    ToggleFlash(&Equipment::ToggleUnstoppableFlash, false);
}

void Player::StartRedFlashOnDeath() {
    // Channels run from 0 to 1, hence the division: 27 of 255 is about 0.106.
    static constexpr engine::Color k_red{254 / 255.0f, 0, 27 / 255.0f, 1};
    ForEachPart(Parts::BodyAndHand, [](Equipment& part) { part.StartPureColorKeepFlash(k_red); });
}

// A switch that was running may have put another weapon into its hand since.
void Player::StopRedFlashOnDeath() {
    ForEachPart(Parts::BodyAndWeapons, &Equipment::StopPureColorKeepFlash);
}

// ---- Afterimages

FakePlayerImage& Player::SpawnFakeImage() const {
    // Only the prefab and the place are set here. The two callers that want a certain alpha,
    // colour or fade assign it right after; LeaveAfterimages takes the image as it comes.
    return GpCompPool().Spawn(*FakePlayerImagePre, Position());
}

void Player::SpawnNormalFakeImageOnce(int originAlpha, float lastTime, bool ifFade) {
    SpawnFakeImage().AssignNormalProp(originAlpha, lastTime, ifFade);
}

void Player::SpawnColorFakeImageOnce(engine::Color imageColor, int originAlpha, float lastTime,
                                     bool ifFade) {
    SpawnFakeImage().AssignPureColorProp(imageColor, originAlpha, lastTime, ifFade);
}

void Player::ToggleSpawnFakeImageFlag(const engine::SceneObject& requester, bool on) {
    // Erased first, so a requester stands in the list at most once and a single call with false
    // withdraws it, however often it asked.
    std::erase(CallForFakeImageObjList, engine::Identity(&requester));
    if (on) CallForFakeImageObjList.push_back(&requester);
    m_fakeImagePassedTime = ContinueFakeImageBreakTime; // the first one comes at once
}

void Player::LeaveAfterimages() {
    // No time is counted while nobody asks.
    if (CallForFakeImageObjList.empty()) return;
    m_fakeImagePassedTime += FrameTime();
    if (m_fakeImagePassedTime < ContinueFakeImageBreakTime) return;
    // Set to zero, not reduced by the interval: with an interval of 0.1 and 0.13 passed, one image
    // comes and the 0.03 is dropped. A long frame never brings several at once.
    m_fakeImagePassedTime = 0;
    SpawnFakeImage();
}

// ---- Effects and sounds

EffectAnimObj& Player::AttachEffect(const engine::SceneObject& effectPre,
                                    TypeOfEffectRenderSort sort) {
    EffectAnimObj& effect =
        *SpawnEffectAtSpecificPos(&effectPre, VEffectTrans_Center->Position(), sort, true);
    // Placed at the centre first and then hung on it, so the effect goes along with the mecha.
    effect.Object().SetParent(VEffectTrans_Center.Get());
    return effect;
}

void Player::PlayDissHeatEffect() {
    AttachEffect(*DissHeatEffectPre, TypeOfEffectRenderSort::CoverOwner);
}

void Player::PlayDissHeatSound() { PlaySound(DissHeatSoundPre, Position()); }

void Player::PlayOverHeatSound() { PlaySound(OverHeatSoundPre, Position()); }

void Player::PlayWeaponTransformSound() {
    // The handle is overwritten below; a sound still playing could not be stopped through it
    // afterwards.
    StopWeaponTransformSound();
    // The draw is used as an index, so the list must hold at least one sound.
    const int which = engine::Draws().IntBelow(0, int(WeaponTransSoundPreList.size()));
    m_TransSoundEffect = PlaySound(WeaponTransSoundPreList[which], Position());
}

void Player::StopWeaponTransformSound() { StopSound(m_TransSoundEffect); }
