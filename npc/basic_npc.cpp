/*
 * Gives a person whom the player can address a presence in a room, a side in conversations and a
 * record for the middle of a run. A talk begins with the player's interaction or with SpeakUp and
 * is handed to DialogManager, which calls OnTalkEnd when it is over. In between, the graph's
 * events and checks arrive through the EventCenter, and the wrappers around the handlers decide
 * whether this person is meant. NPCTotalState tells whether the person is present, and its changes
 * also decide when an interaction ban is laid or lifted.
 */
#include "npc/basic_npc.h"

#include "actors/player/player.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "engine/tween/tween.h"
#include "engine/world.h"
#include "game/audio/audio_database.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/event_center.h"
#include "ui/widgets/interface_sound.h"

using CorvalaSupport::EventCenter;
using GraphSpace::EventValues;
using GraphSpace::ReceiveFromCode;
using GraphSpace::ReceiveValues;
using ZoDirovu::SaveDataContainer;

void BasicNPC::Describe(engine::Fields<BasicNPC>& fields) {
    using N = BasicNPC;
    fields.Base<InteractiveObj>();
    fields.Add<&N::NPCTotalState, &N::EntirePart, &N::IfFaceToPlayerWhenTalk,
               &N::AlwaysFaceToPlayer, &N::MyAnimator, &N::CheckCollider,
               &N::CommonInterSEWhenInter, &N::IfAutoEnterTalkAnim, &N::m_talkAnimBool>();
    fields.Add<&N::RelDialogueGraph, &N::DialogGroup, &N::DialogIcon, &N::m_StartDialogID,
               &N::m_FocusAnchor>();
}

void BasicNPC::OnCreate() {
    Figure::OnCreate();
    // Listen is virtual, so it is called from here: in a constructor the override of a derived
    // class would not be reached.
    Listen();
}

// ---- The player comes and goes

void BasicNPC::MoveInto(DungeonRoom& home) {
    InitTheNPC();
    AssignRelativeRoom(&home);
    RecoverInteractPermit(); // the last life of its room has ended with a ban
}

void BasicNPC::AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) {
    InteractiveObj::AssignRelativeRoom(room);
    // The cast gives null for any other kind of room, so moving there also clears a pointer left
    // from before. DealRoom relies on that null.
    MyUnderRoom = dynamic_cast<UnderRoom*>(room.Get());
}

UnderRoom& BasicNPC::DealRoom() const {
    if (!MyUnderRoom) throw std::logic_error(Object().Name() + " does business in an under-room");
    return *MyUnderRoom;
}

void BasicNPC::InitTheNPC() { EnableAnimator(false); }

void BasicNPC::ActiveNPC() {
    EnableAnimator(true);
    MyPlayer = Player::Current();
    ToggleRenderSort(true);
    // The exchange gives the state before the call, so only the step out of Inactive touches the
    // permit. A second call in a row finds Idle and changes no count.
    if (std::exchange(NPCTotalState, TotalStateOfNPC::Idle) == TotalStateOfNPC::Inactive)
        ToggleInteractPermit(true, Object());
}

// Bans count, and a room may be left, or entered, twice in a row.
void BasicNPC::InactiveNPC() {
    EnableAnimator(false);
    ToggleRenderSort(false);
    if (std::exchange(NPCTotalState, TotalStateOfNPC::Inactive) != TotalStateOfNPC::Inactive)
        ToggleInteractPermit(false, Object());
}

void BasicNPC::ShowNPC() {
    ActiveNPC();
    Object().SetActive(true);
}

void BasicNPC::HideNPC() {
    InactiveNPC();
    Object().SetActive(false);
}

void BasicNPC::OnDespawned() {
    InteractiveObj::OnDespawned();
    ToggleRenderSort(false);
}

// ---- Talking

bool BasicNPC::IsTalking() const {
    // The end of a talk does not clear DialogManager's m_StartNPC, so being the host is not
    // enough: a talk has to be running as well.
    return DialogManager::IsInDialog() && DialogManager::StartNPC() == this;
}

void BasicNPC::ActualInteractFunc() {
    StartMyDialogue();
    // The sound does not depend on the talk; it is also played when StartMyDialogue has returned
    // early.
    if (CommonInterSEWhenInter) PlayInterfaceSound(&AudioDatabase::CommonNPCInteractive);
}

void BasicNPC::StartMyDialogue() {
    AttendToPlayer();
    // Addressing a person does not interrupt a running talk. SpeakUp does, because StartNPCDialog
    // ends the old one first.
    if (DialogManager::IsInDialog() || !RelDialogueGraph) return;
    DialogManager::StartNPCDialog(*RelDialogueGraph, this, DialogIcon.Get());
}

void BasicNPC::SpeakUp(const Graph& graph, const engine::Picture* icon) {
    // FollowUpWith needs these checks here, for in the frame between its request and this call the
    // person may have become Inactive or the player may have begun to die.
    if (!graph || NPCTotalState == TotalStateOfNPC::Inactive || RelativePlayer()->IsDying()) return;
    DialogManager::StartNPCDialog(*graph, this, icon);
    if (IsTalking()) AttendToPlayer();
}

void BasicNPC::FollowUpWith(const Graph& graph) {
    // The graph is captured by value, so the request holds its own reference until the next frame,
    // while the icon is read only then.
    engine::World::Current().OnNextFrame([this, graph] { SpeakUp(graph, DialogIcon.Get()); },
                                         engine::ListenerOwner::ForThisLife(this));
}

// For an id past the end, at throws std::out_of_range. A negative id becomes a huge size_t and
// throws as well.
void BasicNPC::ChangeStartDialog(int id) { RelDialogueGraph = DialogGroup.at(size_t(id)); }

// ---- What its graphs ask of it

void BasicNPC::OnEvent(std::string name, std::function<void(const EventValues&)> action) {
    EventCenter::GetInstance().AddEventListener<EventValues>(name, this, std::move(action));
    // The name is moved only after the registration has used it; the other way round a moved-from
    // string would be registered.
    m_knownEvents.push_back(std::move(name));
}

// Shares the filter of OnValues, whereas OnFromAnyone goes straight to OnEvent and has none.
void BasicNPC::On(std::string name, std::function<void()> action) {
    OnValues(std::move(name), [action](const EventValues&) { action(); });
}

void BasicNPC::OnFromAnyone(std::string name, std::function<void()> action) {
    OnEvent(std::move(name), [action](const EventValues&) { action(); });
}

void BasicNPC::OnValues(std::string name, std::function<void(const EventValues&)> action) {
    OnEvent(std::move(name), [this, action](const EventValues& values) {
        // Asked when the event arrives, since one registration serves every later talk.
        if (IsTalking()) action(values);
    });
}

void BasicNPC::OnCheck(std::string name, std::function<void(const ReceiveValues&)> answer) {
    EventCenter::GetInstance().AddEventListener<ReceiveValues>(
        name, this, [this, answer](const ReceiveValues& values) {
            if (IsTalking()) answer(values);
        });
    m_knownChecks.push_back(std::move(name));
}

// Finishes the node with the index of the value that reads like the answer. With the values
// "False", "True" and a true result that is index 1; if no value matches, the node is not finished
// here.
void BasicNPC::Answer(std::string name, std::function<bool()> isTrue) {
    OnCheck(std::move(name), [isTrue](const ReceiveValues& values) {
        const std::string_view answer = isTrue() ? "True" : "False";
        for (size_t i = 0; i < values.size(); ++i)
            if (values[i].Value == answer) ReceiveFromCode::FinishThisNode(values, int(i));
    });
}

void BasicNPC::AnswerWithOutput(std::string name, std::function<std::optional<int>()> output) {
    OnCheck(std::move(name), [output](const ReceiveValues& values) {
        // An empty optional leaves the node unfinished. Index 0 counts as an answer, because the
        // optional is tested and not the number.
        if (const auto index = output()) ReceiveFromCode::FinishThisNode(values, *index);
    });
}

// ---- Looks

void BasicNPC::OnFrame() {
    // An Inactive person keeps its last facing, so nobody turns after a player who has left the
    // room.
    if (NPCTotalState == TotalStateOfNPC::Idle && AlwaysFaceToPlayer) FaceToPlayer();
}

void BasicNPC::EnableAnimator(bool toggle) {
    if (MyAnimator) MyAnimator->SetEnabled(toggle);
}

void BasicNPC::AttendToPlayer() {
    if (IfFaceToPlayerWhenTalk) FaceToPlayer();
    if (IfAutoEnterTalkAnim) EnterTalkingAnim();
    ToggleInterTip(false);
}

// Who stays may talk again, by a finger, too.
void BasicNPC::OnTalkEnd() {
    ExitTalkingAnim();
    if (const Player* player = RelativePlayer(); player && player->CurInteractObj() == this)
        ToggleInterTip(true);
}

void BasicNPC::CheckPlayerSide() {
    if (!MyPlayer) MyPlayer = Player::Current(); // the hall's people are there before the player
    if (!MyPlayer) return;
    // A tie counts as right: with the person at x = 3, a player at 3 gives index 0 and scale 1,
    // and a player at 2.9 gives index 1 and scale -1.
    const bool isRight = MyPlayer->Object().Position().x >= Object().Position().x;
    PlayersideType = isRight ? TypeOfPlayerSide::OnPlayerRight : TypeOfPlayerSide::OnPlayerLeft;
}

void BasicNPC::FaceToPlayer() {
    CheckPlayerSide();
    FlipNPCBody(PlayersideType == TypeOfPlayerSide::OnPlayerRight ? 0 : 1);
}

void BasicNPC::FlipNPCBody(int index) {
    if (EntirePart) EntirePart->SetLocalScale({index == 0 ? 1.0f : -1.0f, 1, 1});
}

void BasicNPC::EnterTalkingAnim() {
    if (MyAnimator) MyAnimator->SetBool(m_talkAnimBool, true);
}

void BasicNPC::ExitTalkingAnim() {
    engine::Tween(this).Wait(k_delayCameraFollowAfterTalking).Then([this] {
        // Looked up when the wait is over, for the level may be gone by then.
        if (auto* level = MainLevelScene::Instance())
            level->ToggleCameraFollowPlayer(true, Object());
    });
    if (MyAnimator) MyAnimator->SetBool(m_talkAnimBool, false);
}

// ---- Its record in the middle of a run

void BasicNPC::BasicNPCSaveData::Describe(engine::Fields<BasicNPCSaveData>& fields) {
    using D = BasicNPCSaveData;
    fields.Add<&D::TotalState, &D::IfAutoEnterTalkAnim, &D::StartDialog>();
}

SaveDataContainer BasicNPC::ExtractMidway() {
    // The values are matched by position, so their order must stay that of the members of
    // BasicNPCSaveData.
    return SaveDataContainer(BasicNPCSaveData{NPCTotalState, IfAutoEnterTalkAnim, m_StartDialogID});
}

void BasicNPC::ResetMidway(const SaveDataContainer& container) {
    const auto record = container.Unbox<BasicNPCSaveData>();
    NPCTotalState = record.TotalState;
    IfAutoEnterTalkAnim = record.IfAutoEnterTalkAnim;
    m_StartDialogID = record.StartDialog;
    // The record holds only the id, and the graph is found again from it. A person without a group
    // keeps its graph, since at would throw on the empty vector.
    if (!DialogGroup.empty()) ChangeStartDialog(m_StartDialogID);
}
