/*
 * Runs an enemy that opens loot boxes and carries off their contents while the player tries to
 * stop it. It starts invincible and with its behaviour tree held back, until a staged unlocking
 * has played; then the tree lets it choose a box, and the unlock ability reports here when it
 * starts, ends or is broken off. The chosen box and the list of those left are shared by these
 * steps. The fight room is told of each stage, but is null in rooms of another type, so it is
 * tested before use.
 */
#include "enemies/regular/loot_box_thief.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "dungeon/under_rooms/quests.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "ui/map/little_map_manager.h"
#include "world/interactive/loot_boxes.h"
#include "world/scenery/fake_loot_box.h"

void LootBoxThief::Describe(engine::Fields<LootBoxThief>& fields) {
    using E = LootBoxThief;
    fields.Base<Enemy>();
    fields.Add<&E::TriggerRunDmgRate, &E::FakeLootAnimTime, &E::SuccessEffectPre>();
}

void LootBoxThief::AssignEnemyRelatedRoom(DungeonRoom& room) {
    Enemy::AssignEnemyRelatedRoom(room);
    MyLootFightRoom = room.As<UR_LootBoxFight01>();
}

// Pairs the two lists by index and stops at the shorter one: three boxes with two positions give
// two entries, and the third box is never a target.
void LootBoxThief::GetLootBoxList(std::span<RoomLootBox* const> boxes,
                                  std::span<engine::SceneObject* const> positions) {
    MyLootBoxList.clear();
    for (size_t i = 0; i < std::min(boxes.size(), positions.size()); i++)
        MyLootBoxList.push_back({boxes[i], positions[i]});
}

void LootBoxThief::ActiveAndGetReady() {
    Enemy::ActiveAndGetReady();
    MakeMeUnstoppable();
    MakeMeIgnoreForeceMove();
    if (!MyInviBuff) MyInviBuff = MakeMeInvincible();
    // The hold is put on in the name of this object and has to be lifted under the same name, as
    // the end of the show does.
    ToggleExeBTMainPartPermission(false, Object());
    if (!MyLootFightRoom) DoFakeUnlockAction(); // elsewhere nobody gives it its cue
}

void LootBoxThief::Death() {
    if (!CanDie()) return;

    // A running show would otherwise go on after death, release the tree and talk to the room.
    m_showing.Stop();
    Enemy::Death();
    if (MyLootFightRoom) MyLootFightRoom->OnThiefDieCheck();
}

// The object may be used again in another room, so nothing of this room, its boxes or an
// unfinished unlocking may remain.
void LootBoxThief::OnDespawned() {
    Enemy::OnDespawned();
    MyLootFightRoom = nullptr;
    MyLootBoxList.clear();
    m_chosen = {};
    IsUnlocing = false;
}

// ---- Shows

void LootBoxThief::DoFakeUnlockAction() { m_showing = Start(ShowItsTrick()); }

engine::Routine LootBoxThief::ShowItsTrick() {
    PlayBodyTargetAnimState("Unlocking");
    SetTargetAnimBool("Unlock", true);
    if (MyLootFightRoom) {
        MyLootFightRoom->ShowUnlockProcessBar(FakeLootAnimTime);
        MyLootFightRoom->TheLootBoxForShow->SetLockEffectUnlocking(true);
    }
    co_await engine::Seconds(double(FakeLootAnimTime));

    if (MyLootFightRoom) {
        MyLootFightRoom->CloseUnlockProcessBar();
        MyLootFightRoom->TheLootBoxForShow->BeOpened();
        MyLootFightRoom->TheLootBoxForShow->SetLockEffectUnlocked();
    }
    SetTargetAnimBool("Unlocking", false);
    co_await Celebrate();
    co_await engine::Seconds(0.3);

    // The player can hurt it only after the tree is free and the room knows that the show is over.
    ToggleExeBTMainPartPermission(true, Object());
    if (MyLootFightRoom) MyLootFightRoom->AfterThiefFakeUnlockShow();
    EndBuff(MyInviBuff);
}

engine::Routine LootBoxThief::Celebrate() {
    PlayBodyTargetAnimState("SuccessAct");
    SetTargetAnimBool("Success", true);
    SpawnEffectAtSpecificPos(SuccessEffectPre.Get(), VEffectTrans_Top->Position(),
                             TypeOfEffectRenderSort::AtTop);
    co_await engine::Seconds(1.3);
    SetTargetAnimBool("Success", false);
}

engine::Routine LootBoxThief::CelebrateAndGoOn() {
    // Keeps the tree from choosing the next box during the celebration.
    ToggleExeBTMainPartPermission(false, Object());
    co_await Celebrate();
    co_await engine::NextFrame();

    ToggleExeBTMainPartPermission(true, Object());
    // The box just opened has already been taken from the list, so an empty one means that nothing
    // is left to steal.
    if (MyLootBoxList.empty()) DespawnByTransportEffect();
}

// ---- Stealing

engine::SceneObject* LootBoxThief::SelectUnlockBox() {
    std::vector<Loot> choices = MyLootBoxList;
    // Leaves out the previous choice, so it moves on to another box after a failure. If that was
    // the only one left, the choice becomes empty and null is returned; the next call then finds
    // the same box again.
    std::erase(choices, m_chosen);
    m_chosen = choices.empty() ? Loot()
                               : choices[size_t(engine::Draws().IntBelow(0, int(choices.size())))];
    return m_chosen.place.Get();
}

void LootBoxThief::EnterUnlocking(float seconds) {
    IsUnlocing = true;
    // Each attempt counts its own damage, so hits from before it don't help to break it off.
    accumulatedDmg = 0;
    if (MyLootFightRoom) MyLootFightRoom->ShowUnlockProcessBar(seconds);
    if (m_chosen.box) m_chosen.box->SetLockEffectUnlocking(true);
}

void LootBoxThief::ExitUnlocking() {
    // Makes a second call harmless, and one without an unlocking in progress too.
    if (!std::exchange(IsUnlocing, false)) return;

    if (MyLootFightRoom) MyLootFightRoom->CloseUnlockProcessBar();
    if (m_chosen.box) m_chosen.box->SetLockEffectUnlocking(false);
}

void LootBoxThief::OnGetDamageSpecFunc(const SourceRef&, TypeOfDmgOrHeal, int damage) {
    if (!IsUnlocing) return;

    accumulatedDmg += damage;
    // The damage of this attempt is measured against the full shield and structure together. With
    // maxima of 100 and 300 and a rate of 0.1, 39 points change nothing and 40 break it off. The
    // casts keep the fraction, which whole numbers would cut to 0.
    if (float(accumulatedDmg) / float(MaxStructValue + MaxShieldValue) < TriggerRunDmgRate) return;

    SuspendAllBehaviour();
    PlayPerformanceAnim("FailedUnlock");
}

void LootBoxThief::CompleteUnlock() {
    // Comes first, so that switching off the unlocking effect doesn't undo the unlocked one set
    // below.
    ExitUnlocking();
    std::erase(MyLootBoxList, m_chosen);
    if (MyLootFightRoom)
        LittleMapManager::ChangeMapIcon(*MyLootFightRoom, LittleMapManager::RoomIconType::LootBox,
                                        LittleMapManager::ActionType::Remove);
    if (m_chosen.box) {
        m_chosen.box->SetLockEffectUnlocked();
        m_chosen.box->DespawnBoxByEffect();
    }

    m_showing = Start(CelebrateAndGoOn());
    if (MyLootBoxList.empty() && MyLootFightRoom) MyLootFightRoom->OnAllLootBoxHasBeenStolen();
}

// ---- LootThiefUnlock

void LootThiefUnlock::AssignRelativeObj(const AbilityOwner& owner) {
    BasicEnemyAbility::AssignRelativeObj(owner);
    // The methods below use this without a test, so the ability belongs only on a LootBoxThief.
    MyLootThief = Owner().As<LootBoxThief>();
    // Picking as many as there are gives the index of every action once, in random order.
    CanUseActIndexList = engine::Shuffles().Pick(int(Actions().size()), int(Actions().size()));
}

void LootThiefUnlock::ExeAbilityFunc() {
    BasicEnemyAbility::ExeAbilityFunc();
    MyLootThief->EnterUnlocking(DurationTime);
}

void LootThiefUnlock::EndAbility() {
    BasicEnemyAbility::EndAbility();
    MyLootThief->CompleteUnlock();
    // Each finished unlocking uses up one action from the back of the list: with 2, 0, 1 it plays
    // 1, then 0, then 2, and after that none.
    if (CanUseActIndexList.empty()) return;

    const int next = CanUseActIndexList.back();
    CanUseActIndexList.pop_back();
    Actions()[size_t(next)]->ReadyToExeAction();
}

void LootThiefUnlock::SuspendAbility() {
    BasicEnemyAbility::SuspendAbility();
    // A broken attempt leaves the box in the list and uses up no action.
    MyLootThief->ExitUnlocking();
}
