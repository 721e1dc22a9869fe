#pragma once

#include "npc/dialogue/event_values.h"
#include "npc/figure.h"

#include <optional>

namespace engine {
class Picture;
}
namespace GraphSpace {
class DialogueGraph;
}

class UnderRoom;

enum class TotalStateOfNPC { Inactive, Idle, Dialogue };

// Somebody to talk to, in the hall or in a room. A kind of person is its fields, and what it does
// for its graphs:
//     void Baker::Listen() {
//         Answer("BakerHasBread", [this] { return m_loaves > 0; });
//         On("BakerSell", [this] { --m_loaves; });
//     }
class BasicNPC : public Figure {
public:
    using Graph = engine::Ref<GraphSpace::DialogueGraph>;
    enum class TypeOfPlayerSide { OnPlayerLeft, OnPlayerRight };

    struct BasicNPCSaveData {
        TotalStateOfNPC TotalState = TotalStateOfNPC::Inactive;
        bool IfAutoEnterTalkAnim = false;
        int StartDialog = 0;

        static void Describe(engine::Fields<BasicNPCSaveData>& fields);
    };

    static constexpr float k_delayCameraFollowAfterTalking = 0.25f;

    static void Describe(engine::Fields<BasicNPC>& fields);

    TotalStateOfNPC NPCTotalState = TotalStateOfNPC::Inactive;
    engine::Ref<engine::Animator> MyAnimator;
    Graph RelDialogueGraph; // of the next talk
    std::vector<Graph> DialogGroup;
    engine::Ref<const engine::Picture> DialogIcon;

    bool IsTalking() const; // the running conversation is this one's
    std::span<const std::string> KnownEvents() const { return m_knownEvents; }
    std::span<const std::string> KnownChecks() const { return m_knownChecks; }

    // ---- For its room, or the hall

    void MoveInto(DungeonRoom& home); // in each life of the room
    void AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) override;
    void InitTheNPC(); // inert until the player comes
    virtual void ActiveNPC();
    void InactiveNPC();
    void ShowNPC();
    void HideNPC();

    // ---- Talking

    void StartMyDialogue();
    virtual void OnTalkEnd();
    void ChangeStartDialog(int id);

    // ---- Looks

    void EnableAnimator(bool toggle);
    void FaceToPlayer();
    void FlipNPCBody(int index); // 0 faces right
    virtual void EnterTalkingAnim();
    virtual void ExitTalkingAnim();

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    void OnCreate() override;
    void OnFrame() override;
    void OnDespawned() override;

protected:
    // Once, when it is made: the place for On and Answer. They hear only its own talk, for names
    // are all that the event centre knows, and two of a kind may live in one sub-level.
    virtual void Listen() {}
    void On(std::string name, std::function<void()> action);
    void OnFromAnyone(std::string name, std::function<void()> action); // also without a talk
    void OnValues(std::string name, std::function<void(const GraphSpace::EventValues&)> action);
    void Answer(std::string name, std::function<bool()> isTrue); // with "True" or "False"
    void AnswerWithOutput(std::string name, std::function<std::optional<int>()> output);

    virtual void SpeakUp(const Graph& graph, const engine::Picture* icon); // if the player is there
    void FollowUpWith(const Graph& graph); // in the next frame, when this talk is over
    void ActualInteractFunc() override;
    UnderRoom& DealRoom() const; // throws where there is no under-room: no deal is struck there

    engine::Ref<Player> MyPlayer;
    engine::Ref<UnderRoom> MyUnderRoom; // absent in other rooms
    engine::Ref<engine::Collider> CheckCollider;
    engine::Ref<engine::SceneObject> m_FocusAnchor; // where the camera looks while a shop is open
    std::string m_talkAnimBool = "Talk";
    int m_StartDialogID = 0;

private:
    void OnEvent(std::string name, std::function<void(const GraphSpace::EventValues&)> action);
    void OnCheck(std::string name, std::function<void(const GraphSpace::ReceiveValues&)> answer);
    void AttendToPlayer();
    void CheckPlayerSide();

    engine::Ref<engine::SceneObject> EntirePart; // mirrored to face the player
    bool IfFaceToPlayerWhenTalk = false;
    bool AlwaysFaceToPlayer = false;
    bool CommonInterSEWhenInter = true;
    bool IfAutoEnterTalkAnim = true;

    TypeOfPlayerSide PlayersideType = TypeOfPlayerSide::OnPlayerLeft;
    std::vector<std::string> m_knownEvents, m_knownChecks;
};
