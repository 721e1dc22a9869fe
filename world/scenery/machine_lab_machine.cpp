/*
 * Walks the player into a machine and runs its two programmes. An interaction leads to the walk,
 * after which the player is suspended and the camera moves. A programme starts with the door; its
 * clips then call TFAnimEvent, which forwards to the machine to start the bracket, stop it and
 * finally reset the door. MlmState tells these later steps which programme is running.
 */
#include "world/scenery/machine_lab_machine.h"

#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/audio_manager.h"
#include "game/stage/camera_controller.h"
#include "npc/dialogue/dialog_manager.h"
#include "ui/map/little_map_manager.h"
#include "ui/widgets/interface_sound.h"

void MachineLabMachine::Describe(engine::Fields<MachineLabMachine>& fields) {
    using M = MachineLabMachine;
    fields.Base<InteractiveObj>();
    fields.Add<&M::MlmState, &M::BottomAnimator, &M::BracketAnimator, &M::DoorAnimator,
               &M::DoorSprite, &M::StandPos, &M::CameraPos, &M::MyAnimEvent>();
}

void MachineLabMachine::Init() {
    InteractiveObj::Init();
    // The event component forwards its clips' calls through this reference, so it must be set
    // before a clip plays.
    if (MyAnimEvent) MyAnimEvent->MyMachineLabM = this;
}

void MachineLabMachine::UpdateSpriteRenderSort(int order) {
    BasicObj::UpdateSpriteRenderSort(order);
    if (DoorSprite) DoorSprite->SetOrder(order + 1);
}

// ---- Walking in

bool MachineLabMachine::CheckInteractCondition() const {
    // Expects a related player. One without a weapon, or whose weapon has no fire ability, isn't
    // held back by the firing check.
    const Player& player = *RelativePlayer();
    const BasicWeaponFireAb* fire =
        player.CurrentWeapon() ? player.CurrentWeapon()->MyFireAb() : nullptr;
    return !DialogManager::IsInDialog() &&
           player.ReleaseAAbState != StateOfReleaseAAb::ReleasingSkill &&
           !(fire && fire->FireWorkState() == WorkStateOfFire::Working);
}

void MachineLabMachine::ActualInteractFunc() {
    // Bans are listed by who asked for them, so the machine looks for its own object among them.
    const auto bans = RelativePlayer()->BanActPermitObjList().Requesters();
    if (std::ranges::count(bans, engine::Identity(&Object()))) return; // it is inside already

    RelativePlayer()->StopMovingSE();
    Start(ForcePlayerEnterFacility());
    PlayInterfaceSound(&AudioDatabase::InterWithMachineLab);
}

engine::Routine MachineLabMachine::ForcePlayerEnterFacility() {
    static constexpr float k_walk = 0.6f, k_cameraMove = 0.3f; // seconds

    // The map is banned in the name of this object, and OpenMachineLab must lift the ban with the
    // same one.
    LittleMapManager::CloseMapAndBanShow(Object());
    RelativePlayer()->EnterEquipmentActionMode(Object());
    RelativePlayer()->AutoMove(StandPos->Position(), k_walk, CharacterToward::Left);
    // Waits exactly as long as the walk takes, so that the player is suspended and the camera
    // moves only after the arrival.
    co_await engine::Seconds(double(k_walk));

    OpenMachineLab();
    ToggleOutLine(false);
    RelativePlayer()->MyCamera().MoveToAssignedPos(CameraPos->Position(), k_cameraMove);
}

void MachineLabMachine::OpenMachineLab() {
    LittleMapManager::ToggleLMapShowPermission(true, Object());
    RelativePlayer()->SuspendAllBehaviour();
}

// ---- Its programmes

static void SetAtWork(engine::Animator& part, MachineLabMachine::StateOfMLM programme, bool works) {
    using enum MachineLabMachine::StateOfMLM;
    // Idle has no bool of its own; Transform uses "Work01" and ShieldAction "Work02".
    if (programme != Idle) part.SetBool(programme == Transform ? "Work01" : "Work02", works);
}

void MachineLabMachine::BeginProgramme(StateOfMLM programme) {
    // A request that comes while the door is busy is dropped before MlmState changes. Otherwise
    // OnWorkAnimEnd would clear the bool of the wrong programme.
    if (DoorAnimator->State().name != "Idle") return;

    MlmState = programme;
    SetAtWork(*DoorAnimator, programme, true);
    AudioManager::Instance()->PlayMLabDoorCloseSE(Object().Position());
}

void MachineLabMachine::PlayBracketWorkAnim() {
    SetAtWork(*BracketAnimator, MlmState, true);
    // The handle is about to be overwritten, and a sound still playing could then no longer be
    // stopped through it.
    StopWorkingSE();
    MyWorkingSE = AudioManager::Instance()->PlayMLabWorkingSE(Object().Position());
}

// The programme comes from the clip's call and not from MlmState: OperateTheEquipment clears
// "Work01", FinishShieldAction "Work02".
void MachineLabMachine::StopBracket(StateOfMLM programme) {
    SetAtWork(*BracketAnimator, programme, false);
    StopWorkingSE();
}

void MachineLabMachine::PlayDoorOpenSE() const {
    AudioManager::Instance()->PlayMLabDoorOpenSE(Object().Position());
}

void MachineLabMachine::OnWorkAnimEnd() {
    BottomAnimator->SetBool("Static", false);
    // MlmState still names the programme that BeginProgramme set, so this clears the same bool on
    // the door.
    SetAtWork(*DoorAnimator, MlmState, false);
    StopWorkingSE();
}

void MachineLabMachine::StopWorkingSE() { StopSound(MyWorkingSE); }

// ---- What its clips call

void TFAnimEvent::Describe(engine::Fields<TFAnimEvent>& fields) {
    using E = TFAnimEvent;
    fields.Event<&E::PlayBracketWorkAnim, &E::OperateTheEquipment, &E::FinishShieldAction,
                 &E::CheckAndChangeActPre, &E::PlayDoorOpenSE, &E::OnWorkAnimEnd>();
}

void TFAnimEvent::OperateTheEquipment() {
    MyMachineLabM->OperateTheEquipment();
    m_ChangeByHere = true;
}

void TFAnimEvent::FinishShieldAction() {
    MyMachineLabM->FinishShieldAction();
    m_ChangeByHere = true;
}

void TFAnimEvent::CheckAndChangeActPre() {
    // Reads and clears the flag in one step, so one finished piece of work is passed on once,
    // however often the clip calls.
    if (std::exchange(m_ChangeByHere, false)) MyMachineLabM->DelyToggleAct();
}
