/*
 * Ties two sliders to buffs, one on the player and one on every tracked enemy. When a slider
 * moves, the buff placed before is ended and a new one is placed with the slider's value. The
 * static calls reach the panel through Adjuster, which OnCreate sets. The enemy side keeps pairs
 * of enemy and buff, so that it knows which buff to replace on whom.
 */
#include "game/dev/speed_adjusters.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "foundation/flow/async_util.h"
#include "game/flow/level/main_level_scene.h"

// ---- The player

void PlayerAtkSpdAdjuster::Describe(engine::Fields<PlayerAtkSpdAdjuster>& fields) {
    using P = PlayerAtkSpdAdjuster;
    fields.Add<&P::AtkSpdSlider, &P::AtkSpdBuff, &P::Lab_CurValue>();
}

void PlayerAtkSpdAdjuster::OnCreate() {
    Adjuster = this;
    AtkSpdSlider->OnValueChanged.Connect(this, [this](float) { FollowSlider(); });
}

void PlayerAtkSpdAdjuster::AddBuff() {
    engine::LogInfo("player is missing: {}, adjuster is missing: {}", !Player::Current(),
                    !Adjuster);
    // Each failed try books just one more, so the chain ends at the first try that finds both.
    if (Player::Current() && Adjuster)
        Adjuster->FollowSlider();
    else
        Kelvane::AsyncUtil::Invoke(1, AddBuff);
}

void PlayerAtkSpdAdjuster::FollowSlider() {
    const float value = AtkSpdSlider->Value();
    // The old buff goes first, so that two never add up. The label is brought up to date even
    // without a player: 1.5 reads "1.50".
    TakeBuffBack();
    if (Player* player = Player::Current())
        m_SpawnedBuff = player->PlaceBuff(*AtkSpdBuff, {}, {.effectValue = value});
    Lab_CurValue->SetText(fmt::format("{:.2f}", value));
}

void PlayerAtkSpdAdjuster::TakeBuffBack() { EndBuff(m_SpawnedBuff); }

// ---- The enemies

void SpdAdjuster::Describe(engine::Fields<SpdAdjuster>& fields) {
    fields.Add<&SpdAdjuster::SpdSlider, &SpdAdjuster::SpdBuff>();
}

// The panel may be unfolded in the middle of a fight.
void SpdAdjuster::OnCreate() {
    // Has to be set before the loop below, as AddBuff returns at once without an Adjuster.
    Adjuster = this;
    SpdSlider->OnValueChanged.Connect(this, [this](float) { FollowSlider(); });
    if (const MainLevelScene* level = MainLevelScene::Instance())
        for (Enemy& enemy : level->ActivedEnemies()) AddBuff(enemy);
}

void SpdAdjuster::AddBuff(Enemy& enemy) {
    if (!Adjuster) return;
    auto& tracked = Adjuster->m_tracked;
    // An enemy already in the list is left alone, so a second call for it does not stack a second
    // buff.
    if (std::ranges::count(tracked, &enemy, [](auto& entry) { return entry.enemy.Get(); })) return;

    const BuffValues values{.effectValue = Adjuster->SpdSlider->Value()};
    tracked.push_back({&enemy, enemy.PlaceBuff(*Adjuster->SpdBuff, {}, values)});
}

void SpdAdjuster::RemoveBuff(const Enemy& enemy) {
    if (!Adjuster) return;
    // Only the pair is forgotten here; the buff itself is not ended.
    std::erase_if(Adjuster->m_tracked, [&](auto& entry) { return entry.enemy.Get() == &enemy; });
}

void SpdAdjuster::FollowSlider() {
    // Pairs whose enemy is gone have to leave first, because the loop dereferences each enemy.
    std::erase_if(m_tracked, [](const Tracked& entry) { return !entry.enemy; });
    for (auto& [enemy, buff] : m_tracked) {
        EndBuff(buff);
        buff = enemy->PlaceBuff(*SpdBuff, {}, {.effectValue = SpdSlider->Value()});
    }
}
