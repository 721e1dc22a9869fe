/*
 * Spawns the boss as any boss room does, then hands it the places of this room; the base call must
 * come first, because it sets CurMainBoss.
 */
#include "dungeon/boss_rooms/bomber_room.h"

#include "enemies/bosses/bomber/bomber.h"
#include "engine/fields.h"

void BossRoom_Bomer::Describe(engine::Fields<BossRoom_Bomer>& fields) {
    using R = BossRoom_Bomer;
    fields.Base<BasicBossRoom>();
    fields.Add<&R::NormalCenter, &R::DamageCenter, &R::LeftTop, &R::RightBottom>();
}

void BossRoom_Bomer::SpawnTheBoss() {
    BasicBossRoom::SpawnTheBoss();
    CurMainBoss->As<Boss_Bomber>()->UpdateData(*BossSpawnTrans, *NormalCenter, *DamageCenter,
                                               *LeftTop, *RightBottom);
}
