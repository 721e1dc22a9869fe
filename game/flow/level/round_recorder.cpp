/*
 * Tallies one run from the events of player, enemies, level and dungeon, then freezes the sums and
 * works out the pay. The first start subscribes the counters; the end drops them and reads what is
 * known just then: the currency, the rooms and the mecha's equipment and abilities. Earned has to
 * come after the sub-level count is corrected, as it pays by that count.
 */
#include "game/flow/level/round_recorder.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "equipment/equipment.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/abstract_projectile.h"

namespace ZoDirovu {

using RunRecord = GameRoundInfomationRecorder;
using RecordStatus = InformationRecorderStatus;

RunRecord::~GameRoundInfomationRecorder() {
    if (m_status == RecordStatus::Idle || m_status == RecordStatus::Recording)
        engine::LogWarning("正在销毁一个状态为 {} 的 GameRoundInfomationRecorder",
                           engine::NameOf(m_status));
}

void RunRecord::StartRecord() {
    // The time is stamped and the handlers are connected at the first start alone. Doing so again
    // after a pause would count each event twice.
    if (m_status == RecordStatus::Idle) {
        m_startTime = engine::LocalTime();
        Listen();
    }
    if (m_status != RecordStatus::End) m_status = RecordStatus::Recording;
}

void RunRecord::PauseRecord() {
    if (m_status == RecordStatus::Recording) m_status = RecordStatus::Pause;
}

void RunRecord::Listen() {
    const auto countShot = [this](const SourceRef& source, int damage) {
        // Damage that came without a shot, or from a trap's shot, is not credited.
        if (source.shot && source.shot->OwnerType() != AbstractProjectile::TypeOfOwner::Trap)
            m_causedDamage += damage;
    };
    const auto countCleared = [this](DungeonRoom& room) {
        m_clearedRoomNum++;
        // These counts come on top of the total: a cleared boss room raises both m_clearedRoomNum
        // and m_bossKilledNum.
        if (room.RoomClass == DungeonRoom::ClassOfRoom::UnderRoom) m_clearedBattleUnderRoomNum++;
        if (room.RoomClass == DungeonRoom::ClassOfRoom::BossRoom) m_bossKilledNum++;
    };
    const auto keep = [this](engine::Connection handler) { m_handlers.emplace_back(handler); };

    keep(Player::OnTookDamage.Connect([this](int damage) { m_tookDamage += damage; }));
    keep(Enemy::OnTookDamage.Connect(countShot));
    keep(MainLevelScene::OnEnterSubLevel.Connect([this] { m_subLevelNum++; }));
    // Without a generator at the first start, the room counts stay 0.
    if (QzDungeonGenerator* dungeon = QzDungeonGenerator::Find()) {
        keep(dungeon->OnClearedRoom.Connect(countCleared));
        keep(dungeon->OnDiscoveredRoom.Connect([this](DungeonRoom&) { m_discoveredRoomNum++; }));
    }
}

void RunRecord::EndRecord(bool isGameClear) {
    // A second end changes nothing, and a paused record has to be resumed before it can end.
    if (m_status != RecordStatus::Recording) return;

    m_status = RecordStatus::End;
    m_handlers.clear();
    m_isClearedGame = isGameClear;
    // The sub-level entered last was not finished: 3 entered and lost leave 2, while 7 entered and
    // won stay 7.
    if (!isGameClear) m_subLevelNum--;
    m_roundDuration = engine::LocalTime() - m_startTime;
    m_finalSectDataNum = CurrencyManager::Instance()->SecDataNum();
    // The optional must hold a value before the loop may add to it through the dereference.
    m_roomNum = 0;
    for (const auto& config : DungeonData::Instance().LevelConfigs())
        *m_roomNum +=
            config.battleUnderRoomNumber + config.eventUnderRoomNumber + config.NormalRoomNumber();
    RecordTheMecha();
    _roundReward = Earned();
}

void RunRecord::RecordTheMecha() {
    const Player& player = *Player::Current();
    m_natureAbilityIds = player.AbilityComponent().GetInstalledIds(AbilityObtainWay::Nature);
    m_acquiredAbilityIds = player.AbilityComponent().GetInstalledIds(AbilityObtainWay::Acquire);
    for (uint32_t id : player.InventoryEquipmentIds())
        if (!Data::EquipmentData::InitialEquipmentIds().contains(id)) m_pickedEquipmentNum++;
    for (const Equipment* part : player.InstalledEquipments())
        m_currentEquipmentIds.push_back(part->EquipmentID());
}

float RunRecord::ProgressRate() const {
    // An empty optional compares as less than 0, so the rate is 0 before the end, and with no
    // rooms there is no division by zero.
    return m_roomNum > 0 ? float(m_discoveredRoomNum) / float(*m_roomNum) : 0;
}

RunRecord::Reward RunRecord::Earned() const {
    const int points =
        m_bossKilledNum * 20 + m_discoveredRoomNum * 5 + m_clearedBattleUnderRoomNum * 10;
    // Difficulty 1 gives the factor 1; 2 would give 0.5 + 2 = 2.5.
    const float forDifficulty = float(Difficulty() - 1) * 0.5f + float(Difficulty());
    // The integer division adds one paid level for every full four: 7 finished pay (7 + 1) * 10 =
    // 80, but 3 pay 30.
    return {.dizedevEmbleReward = (m_subLevelNum + m_subLevelNum / 4) * 10 + m_extraDizedevReward,
            .mechaExpReward = m_extraExpRewardFactor * (float(points) * forDifficulty)};
}

} // namespace ZoDirovu
