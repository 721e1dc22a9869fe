/*
 * Turns fingers on the play field into orders for the current player: walking, firing and
 * equipment skills. Handlers look up Player::Current() afresh, so a missing or exchanged player
 * needs no extra care. Pointer events begin and end an action, while the per-frame and physics
 * steps carry it on for as long as IsTouching() holds. A skill stick also redraws itself each
 * frame from the equipment in its slot, and its current look decides if a drag reaches the base
 * joystick.
 */
#include "ui/controls/player_sticks.h"

#include "abilities/gear_skill.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "data/options/gameplay_setting.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/key_fingers.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/action_buttons.h"
#include "ui/framework/gauge.h"

using ZoDirovu::GameplaySetting;
using ZoDirovu::GameSettings;

static void MovePlayer(engine::Vec2 direction) {
    if (Player* player = Player::Current()) player->Move(direction);
}

void MovementJoystick::OnCreate() {
    VariableJoystick::OnCreate();
    SetMode(GameSettings::Get<GameplaySetting>().Value().movementJoystickType);
}

void MovementJoystick::OnPhysicsStep() {
    // Normalizing drops how far the stick is pushed: (0.3, 0) and (1, 0) both order (1, 0).
    if (IsTouching()) MovePlayer(Normalized(Direction()));
}

void MovementJoystick::OnPointerUp(engine::Pointer& pointer) {
    VariableJoystick::OnPointerUp(pointer);
    // The physics step falls silent once the finger is up, so a zero direction must be sent or the
    // last one would stand as the final order.
    MovePlayer({});
}

// ---- FiringJoystick

static engine::Vec2 WayToMouse(engine::Vec2 mouse) {
    const Player* player = Player::Current();
    if (!player) return {};
    const engine::Vec2 target = CameraManager::Instance()->MainCamera().ToWorld(mouse).XY();
    // The origin depends on the target, so the target is worked out first. With a target of (5, 3)
    // and an origin of (2, 3) the way is (3, 0).
    return target - player->AimOriginFor(target);
}

void FiringJoystick::OnCreate() {
    VariableJoystick::OnCreate();
    // WayToMouse looks up the player at each call, so it need not be set again when the player
    // changes.
    engine::World::Current().Get<engine::KeyFingers>().WayInWorld = WayToMouse;
}

void FiringJoystick::OnPointerDown(engine::Pointer& pointer) {
    VariableJoystick::OnPointerDown(pointer);
    Player* player = Player::Current();
    if (!player) return;
    player->ClickNormalKeyFunc();
    // Stays on for the length of the touch; OnPointerUp takes it back.
    player->ToggleOnTriggerExtraFuncOnWeaponFire();
    if (BasicWeapon* weapon = player->CurrentWeapon()) weapon->NormalKeyAction();
}

// Between two bursts the lock follows the nearest enemy; during one it holds still.
void FiringJoystick::OnFrame() {
    Player* player = Player::Current();
    if (!player) return;
    // With any strategy but the automatic one As() gives null, and an untouched stick does
    // nothing.
    if (IsTouching()) {
        player->HoldNormalKeyFunc();
        if (BasicWeapon* weapon = player->CurrentWeapon()) weapon->HoldNormalKeyAction();
    } else if (auto* aim =
                   player->WeaponAimControlComp().CurrentStrategy().As<AimAutomaticallyStrategy>())
        aim->SearchLockableEnemy();
}

void FiringJoystick::OnPointerUp(engine::Pointer& pointer) {
    VariableJoystick::OnPointerUp(pointer);
    Player* player = Player::Current();
    if (!player) return;
    player->ToggleOffTriggerExtraFuncOnWeaponFire();
    // A cancelled pointer interrupts the fire instead of counting as a release, so the weapon can
    // tell the two apart.
    if (BasicWeapon* weapon = player->CurrentWeapon())
        pointer.isCancelled ? weapon->InterruptFire() : weapon->ReleaseNormalKeyAction();
}

// ---- SkillStick

void SkillStick::Describe(engine::Fields<SkillStick>& fields) {
    fields.Base<VariableJoystick>();
    fields.Add<&SkillStick::m_handleIcon, &SkillStick::m_skillIcon, &SkillStick::m_lockedIcon>();
}

void SkillStick::OnCreate() {
    VariableJoystick::OnCreate();
    // Must be found before SetApperance() runs, which skips a missing image and would leave the
    // background as it was.
    m_backgroundImg = Background().Object().Find<engine::Image>();
    SetApperance(ApperanceStyle::Button);
}

BodyEquipment* SkillStick::GetRelativeBodyEquipment() const {
    const Player* player = Player::Current();
    Equipment* part = player ? player->GetInstalledEqupment(RelativeEquipmentSlot()) : nullptr;
    // The cast is unchecked: RelativeEquipmentSlot() has to name a slot whose equipment is a
    // BodyEquipment. An empty slot or no player stays null.
    return static_cast<BodyEquipment*>(part);
}

void SkillStick::OnFrame() {
    if (!Player::Current()) return;
    if (BodyEquipment* body = GetRelativeBodyEquipment(); body && IsTouching())
        body->KeyFunc_SkillKeyKeepDown();
    // Comes after the key has been held, so the icon shows what this frame's hold has left.
    UpdateSkillStatus();
}

void SkillStick::UpdateSkillStatus() {
    const BodyEquipment* body = GetRelativeBodyEquipment();
    BasicBEActiveAb* skill = body ? body->SkillOfStick() : nullptr;
    if (!skill) return SetCurrentSkillStatus(SkillStatus::NoSkill);
    skill->CheckAAbExeCondition();
    // One failed condition is enough to grey the icon: a skill with enough electricity that is
    // still in cooldown counts as not useable.
    const bool isReady =
        skill->CheckIfHasEnoughElec() && !skill->IsInCD && skill->ReleaseExtraCond();
    SetCurrentSkillStatus(isReady ? SkillStatus::HasSkillWithUseable
                                  : SkillStatus::HasSkillWithOutUseable);
}

void SkillStick::SetCurrentSkillStatus(SkillStatus status) {
    _curSkillStatus = status;
    if (!m_handleIcon) return;
    // Three states share two pictures: NoSkill is the locked one in white, HasSkillWithOutUseable
    // the skill's own at half brightness, HasSkillWithUseable the same in full white.
    const bool isGrey = status == SkillStatus::HasSkillWithOutUseable;
    const auto& icon = status == SkillStatus::NoSkill ? m_lockedIcon : m_skillIcon;
    m_handleIcon->SetPicture(icon.Get());
    m_handleIcon->SetColor(isGrey ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::k_white);
}

void SkillStick::SetApperance(ApperanceStyle style) {
    // Kept even without a background image, because OnDrag() goes by it.
    _apperance = style;
    if (m_backgroundImg) m_backgroundImg->SetEnabled(style == ApperanceStyle::JoyStick);
}

void SkillStick::OnPointerDown(engine::Pointer& pointer) {
    if (BodyEquipment* body = GetRelativeBodyEquipment(); body && body->CanReleaseSkill()) {
        // Only a skill confirmed by letting go has to be aimed, so it alone turns the button into
        // a stick. It stays one until Reset().
        if (body->ReleaseSkillActType() == TypeOfReleaseSkillAct::ComfirmReleaseOnKeyUp)
            SetApperance(ApperanceStyle::JoyStick);
        body->KeyFunc_PressSkillKey();
    }
    // The base hears of the press even if no skill can be released.
    VariableJoystick::OnPointerDown(pointer);
}

void SkillStick::OnPointerUp(engine::Pointer& pointer) {
    // Letting go over the cancel button calls the skill off just as a cancelled pointer does. The
    // hit is null when there is nothing under the finger.
    const bool isCalledOff =
        pointer.isCancelled || (pointer.hit && pointer.hit->Find<CancelSkillButton>());
    // The equipment is told before the base handles the release, so what it reads of the stick is
    // still as the finger left it.
    if (BodyEquipment* body = GetRelativeBodyEquipment())
        isCalledOff ? body->CancelSkillKey() : body->KeyFunc_SkillKeyUp();
    VariableJoystick::OnPointerUp(pointer);
}

void SkillStick::OnDrag(engine::Pointer& pointer) {
    if (_apperance == ApperanceStyle::JoyStick) VariableJoystick::OnDrag(pointer);
}

void SkillStick::Reset() {
    VariableJoystick::Reset();
    SetApperance(ApperanceStyle::Button);
    const BodyEquipment* body = GetRelativeBodyEquipment();
    BasicBEActiveAb* skill = body ? body->MyActiveAbility() : nullptr;
    // An area left on show would outlast the aiming that this reset ends.
    if (skill && skill->HasShownSkillArea()) skill->CloseSkillHUD();
}

void ArmorSkillStick::Describe(engine::Fields<ArmorSkillStick>& fields) {
    fields.Base<SkillStick>();
    fields.Add<&ArmorSkillStick::m_electricGauge>();
}

void ArmorSkillStick::OnFrame() {
    SkillStick::OnFrame();
    // The gauge gets a share of the current maximum, so the same charge fills less of it when the
    // maximum grows.
    if (const Player* player = Player::Current())
        m_electricGauge->UpdateViewData(player->ElectricityValue() / player->CurElecMaxLim);
}
