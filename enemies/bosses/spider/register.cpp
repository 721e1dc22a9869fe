/*
 * Makes the spiders, their spawner, their sound relay and their room known to the engine.
 */
#include "enemies/register.h"

#include "dungeon/boss_rooms/spider_room.h"
#include "enemies/bosses/spider/spider.h"
#include "engine/fields.h"

void RegisterSpider() {
    engine::RegisterClasses<Boss_Spider, Boss_MiddleSpider, Boss_SmallSpider,
                            Boss_SmallSpiderSpawner, SpiderAdditSEAnimEvent, BossRoom_Spider>();
}
