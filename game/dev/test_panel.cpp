/*
 * Builds the developer's panel and carries out what its buttons ask. OnCreate turns a table of
 * names and functions into buttons and fills the drop-down of enemies; OnFrame only keeps the
 * marks of the two switches up to date. The operations look up the current player, room or level
 * at the moment of the click, so the panel holds no reference to them. Its own state is the list
 * of enemy ids and the flag for the enemies' behaviour.
 */
#include "game/dev/test_panel.h"

#include "actors/player/player.h"
#include "data/tables/enemy_data.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/rooms/starting_rooms.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/templates.h"
#include "engine/ui/dropdown.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "ui/text/localized_text.h"
#include "world/transport/transport_machine.h"

using ZoDirovu::CurrencyType;

// ---- The panel

void TestButtonMng::Describe(engine::Fields<TestButtonMng>& fields) {
    using T = TestButtonMng;
    fields.Add<&T::SpawnEnemyDropDown, &T::m_buttons, &T::m_buttonTemplate>();
}

void TestButtonMng::OnCreate() {
    // The static operations go in as plain functions; the last two need this panel's drop-down or
    // flag and so capture it.
    const std::pair<const char*, std::function<void()>> operations[] = {
        {"RecoverHP", Test_RecoverHP},
        {"HurtSelf", Test_HurtSelf},
        {"TogglePlayerUndead", Test_TogglePlayerUndead},
        {"RecoverElec", Test_RecoverElec},
        {"AddAAbStr", Test_AddAAbStr},
        {"ReduAAbStr", Test_ReduAAbStr},
        {"GetSD", Test_GetSD},
        {"GetHE", Test_GetHE},
        {"SpawnAllGear", Test_SpawnAllGear},
        {"JumpToBoss", Test_JumpToBoss},
        {"JumpToMerchant", Test_JumpToMerchant},
        {"CleanCurRoom", Test_CleanCurRoom},
        {"CleanCurEnemy", Test_CleanCurEnemy},
        {"ToggleAllEnemyBehav", [this] { Test_ToggleAllEnemyBehav(); }},
        {"SummonEnemy", [this] { Test_SummonEnemy(); }},
    };
    for (const auto& [name, operation] : operations) AddButton(name, operation);
    ListEnemies();
}

// The two switches are marked while they are on, whoever has thrown them.
void TestButtonMng::OnFrame() {
    const Player* player = Player::Current();
    // The paths begin with the names given in OnCreate, so renaming one of these two operations
    // means changing its path here too.
    m_buttons->Child("TogglePlayerUndead/Mark")->SetActive(player && player->AvaDeathLock());
    // The flag is true while the enemies may act, so this mark shows the opposite: it is hidden at
    // first and appears after the first toggle.
    m_buttons->Child("ToggleAllEnemyBehav/Mark")->SetActive(!ToggleEnemyBehavFlag);
}

void TestButtonMng::AddButton(const std::string& name, std::function<void()> operation) {
    engine::Button& button = engine::Instantiate(*m_buttonTemplate, m_buttons.Get());
    // The one name serves three ends: the table's key, the object's name by which OnFrame finds
    // the button, and the entry of its localized text.
    button.Object().SetName(name);
    button.Object().FindBelow<LocalizedText>()->SetEntry(name);
    button.OnClicked.Connect(this, std::move(operation));
}

void TestButtonMng::ListEnemies() {
    static constexpr uint32_t k_leftOut[] = {0, 1001, 1002, 2001, 2002};
    static constexpr uint32_t k_firstBoss = 3101; // they and all that is theirs need their own room

    std::vector<std::string> options;
    for (const auto& [id, row] : ZoDirovu::Data::EnemyData::Instance().Fixed()) {
        // Id 1001 is skipped by the list and 3101 by the limit, while 3100 would pass if the table
        // had it.
        if (id >= k_firstBoss || std::ranges::count(k_leftOut, id)) continue;
        // Text and id are added in the same step, so that position n of the drop-down is position
        // n of the id list. Test_SummonEnemy relies on this.
        options.push_back(row->comment);
        toTestEnemyIDList.push_back(id);
    }
    SpawnEnemyDropDown->SetOptions(std::move(options));
}

void FoldButton::Describe(engine::Fields<FoldButton>& fields) {
    fields.Add<&FoldButton::m_folded>();
}

void FoldButton::OnCreate() {
    // Each click turns the object's own active flag round, whatever its parents are doing.
    Object().Find<engine::Button>()->OnClicked.Connect(
        this, [this] { m_folded->SetActive(!m_folded->ActiveSelf()); });
}

// ---- The player

void TestButtonMng::Test_RecoverHP() {
    Player& player = *Player::Current();
    player.BeHealed(player, TypeOfDmgOrHeal::Normal, 300000);
}

void TestButtonMng::Test_HurtSelf() {
    Player& player = *Player::Current();
    player.GetHittedJudgement(player, {.damage = 30, .position = player.Position()});
}

void TestButtonMng::Test_RecoverElec() {
    Player& player = *Player::Current();
    // A tenth of the maximum for each click: 20 at a limit of 200.
    player.RecoverElecOnce(0.1f * player.CurElecMaxLim);
}

void TestButtonMng::Test_TogglePlayerUndead() {
    Player& player = *Player::Current();
    player.SetAvaDeathLock(!player.AvaDeathLock());
}

static void ChangeSkillStrength(float points) {
    Player& player = *Player::Current();
    // The delta is changed first, so that EffectOnAAbStrength works with the new sum. A click on
    // each of the two buttons, 30 and then -30, leaves the delta where it was.
    player.GlobalAAbStrengthDeltaV += points;
    player.EffectOnAAbStrength();
}

void TestButtonMng::Test_AddAAbStr() { ChangeSkillStrength(30); }
void TestButtonMng::Test_ReduAAbStr() { ChangeSkillStrength(-30); }

void TestButtonMng::Test_GetSD() { CurrencyManager::AddCurrency(CurrencyType::SecrectData, 50); }
void TestButtonMng::Test_GetHE() { CurrencyManager::AddCurrency(CurrencyType::DizedevEmblem, 10); }

// ---- The room

// A boss that merely died would leave its bar behind, and the camera would miss its end.
static void DefeatTheBossOr(void (DungeonRoom::*otherwise)()) {
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    if (!room) return;

    // There are three cases. A room without a boss, or one already cleared, gets the call that was
    // passed in. A boss room in battle has its boss defeated. A boss room before its battle gets
    // only a warning in the log.
    auto* bossRoom = room->As<BasicBossRoom>();
    if (!bossRoom || room->IsCleared())
        (room->*otherwise)();
    else if (bossRoom->IsInBattle())
        bossRoom->OnBossBeDefeated();
    else
        engine::LogWarning("the battle with the boss has not begun");
}

void TestButtonMng::Test_CleanCurRoom() { DefeatTheBossOr(&DungeonRoom::ClearThisRoom); }
void TestButtonMng::Test_CleanCurEnemy() { DefeatTheBossOr(&DungeonRoom::KillAllAliveEnemy); }

void TestButtonMng::Test_SummonEnemy() {
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    // With an empty list there is no id for the index below to pick.
    if (!room || toTestEnemyIDList.empty()) return;

    const uint32_t id = toTestEnemyIDList[size_t(SpawnEnemyDropDown->Value())];
    // The enemy appears at the room's transport machine if there is one, otherwise at the position
    // of the room itself.
    const engine::SceneObject& place = room->MyTPM ? room->MyTPM->Object() : room->Object();
    if (Enemy* enemy = MainLevelScene::Instance()->SpawnEnemy(id, place.Position())) {
        // The enemy is given its room before it is made ready to act.
        enemy->AssignEnemyRelatedRoom(*room);
        enemy->ActiveAndGetReady();
    }
}

void TestButtonMng::Test_ToggleAllEnemyBehav() {
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    if (!room) return;

    // The flag turns only once a room is known, so a click outside any room leaves the mark as it
    // was. The new value goes to the enemies that are on the room's alive list at this moment.
    ToggleEnemyBehavFlag = !ToggleEnemyBehavFlag;
    for (Enemy& enemy : room->CurRoomAliveEnemyList)
        enemy.ToggleExeBTMainPartPermission(ToggleEnemyBehavFlag, Object());
}

// ---- The sub-level

static engine::Vec3 WhereToArriveIn(DungeonRoom& finalRoom) {
    // Only boss rooms and safe rooms can be arrived in. Any other kind throws, with the room's
    // name in the message.
    if (finalRoom.As<BasicBossRoom>()) return finalRoom.ArrivalPlace();
    if (auto* safe = finalRoom.As<SafeDungeonRoom>()) return safe->PlayerBornPoint().Position();
    throw std::logic_error("there is no jump into " + finalRoom.Object().Name());
}

void TestButtonMng::Test_JumpToBoss() {
    const QzDungeonGenerator* generator = QzDungeonGenerator::Find();
    const DungeonRoom* here = DungeonRoom::OfThePlayer();
    DungeonRoom* room = generator && here ? generator->FinalRoom() : nullptr;
    // There is nothing to do without a final room, or when the player already stands in it.
    if (!room || room == here) return;

    // Worked out before anything moves: should it throw, player and camera are still where they
    // were.
    const engine::Vec3 place = WhereToArriveIn(*room);
    Player::Current()->AssignNewPosition(place);
    MainLevelScene::Instance()->MainCamControl().ResetCamPos(place);
    // The player did not walk in, so the room is told of the arrival directly, once player and
    // camera are in place.
    room->OnPlayerEnterRoom();
}
