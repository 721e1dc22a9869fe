/*
 * Carries out orders given as text, so that a play session can be set up without menus.
 * ObeyOneAfterTheOther cuts the text at semicolons, and Obey wraps each piece in an Order, finds
 * its first word in k_orders and calls the function beside it. That function takes its remaining
 * words from the same Order, from left to right. Whatever can't be done is thrown as an exception,
 * which Obey turns into a logged error, and the next order still follows. A pause travels back the
 * same way, as the result of Obey, and is waited for between two orders.
 */
#include "game/range/range_orders.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "data/tables/enemy_data.h"
#include "data/tables/equipment_data.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/automata/automata_manager.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "game/dev/test_panel.h"
#include "game/effects/owned_effects.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "game/modules/module_window.h"
#include "game/range/holdings.h"
#include "game/range/range.h"
#include "game/range/range_room.h"
#include "game/range/room_visits.h"
#include "game/range/run_shortcuts.h"
#include "npc/basic_npc.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "npc/dungeon/tester.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/dropped_equipment_window.h"
#include "ui/screens/reward_window.h"

#include <sstream>

namespace {

using ZoDirovu::Data::AbilityData;
using ZoDirovu::Data::EnemyData;
using ZoDirovu::Data::EquipmentData;

// One order while it is carried out.
class Order {
public:
    // Also wraps a single word that was already taken, to read it again as a number: see NextActor
    // and OpenWindow.
    explicit Order(const std::string& words) : m_words(words) {}

    // Dereferenced as soon as an Order is made, so there must be a player. ObeyOneAfterTheOther
    // looks for one before each order.
    Player& player = *Player::Current();
    double pause = 0; // before the next one

    // For orders that need the abilities of RangeRoom, such as waves and targets. Those that work
    // in whatever room the player is in use Here instead.
    static RangeRoom& Yard() {
        if (!Range::Room()) throw std::invalid_argument("that is done on the range only");
        return *Range::Room();
    }
    DungeonRoom& Here() const { return *player.RelativeDungRoom(); } // it may be on a visit

    // Blanks are skipped before the end is tested, so "wave " counts as having no more words.
    bool HasMore() { return !(m_words >> std::ws).eof(); }
    // Strings end at the next blank, so no name or key may contain one. A number stops at the
    // first character that doesn't fit, and what is left of the word is what the next call reads.
    template <class T> T Next() {
        if (T value; m_words >> value) return value;
        throw std::invalid_argument("a word is missing or is no number");
    }
    // The default stands in for an absent word only. A word that is there but doesn't parse still
    // throws: "wave Desert x" is an error and not a wave of 7.
    template <class T> T NextOr(T otherwise) { return HasMore() ? Next<T>() : otherwise; }
    ZoDirovu::DungeonLevel NextRegion() {
        const auto region = engine::NamesOf<ZoDirovu::DungeonLevel>().Find(Next<std::string>());
        if (!region) throw std::invalid_argument("there is no such region");
        return ZoDirovu::DungeonLevel(region->value);
    }
    // "player", or the number of an enemy.
    BasicAvatar& NextActor() {
        // The number is a position in the list of this moment, not the id of the table. With three
        // enemies 0 to 2 are accepted, and 3 throws like a word that is no number.
        const auto whom = Next<std::string>();
        if (whom == "player") return player;
        const auto& enemies = Here().CurRoomAliveEnemyList.Items();
        if (const auto number = Order(whom).Next<size_t>(); number < enemies.size())
            return *enemies[number];
        throw std::invalid_argument("there is no such enemy; the first is number 0");
    }
    engine::Vec2 NextPlace() {
        // The braces matter: they guarantee that X is read before Y, which the arguments of a
        // function call would not. Both count from the room's own origin and are turned into a
        // place in the world.
        return Here().Object().ToWorld(engine::Vec2{Next<float>(), Next<float>()});
    }

private:
    // Reading uses the words up, so each function must ask for them in the order in which k_orders
    // lists them.
    std::istringstream m_words;
};

// For nothing, and into the hand when it is a weapon.
void GiveThing(Player& player, uint32_t id) {
    // Abilities are looked up first. The price is credited before the attempt and withdrawn when
    // TryInstall refuses, so that a refusal leaves none of the credit behind.
    if (const auto* ability = AbilityData::Instance().Fixed().TryGetValue(id)) {
        CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::SecrectData, (*ability)->price);
        if (!player.AbilityComponent().TryInstall(id))
            CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::SecrectData, -(*ability)->price);
        return;
    }
    // Tested before anything is picked up, so an unknown id changes nothing.
    if (!EquipmentData::ContainsKey(id)) throw std::invalid_argument("no table has that id");

    player.PickEquipment(id);
    // The weapon's slot follows the current index: with index 1 the id is passed first, with
    // another index second, and the other argument stays empty.
    if (EquipmentData::GetEquipmentType(id) != ZoDirovu::EquipmentType::Weapon)
        player.InstallNonWeaponEquipment({id});
    else if (player.CurrentWeaponIndex() == 1)
        player.InstallWeapon(id, {});
    else
        player.InstallWeapon({}, id);
}

void Give(Order& order) {
    // At least one id is needed, so a bare "give" throws. The ids before a bad one have taken
    // effect by then: "give 1000410 x" installs the first and then fails.
    do GiveThing(order.player, order.Next<uint32_t>());
    while (order.HasMore());
}

void OpenWindow(Order& order) {
    using Kelvane::Window;
    // The four fixed words are tried first. Anything else must be an id, so a misspelt word ends
    // in the error about numbers.
    const auto what = order.Next<std::string>();
    if (what == "offer") return Window::Get<AcquiredAbilityChoiceWindow>().Enter();
    if (what == "presents") return Window::Get<ItemLikeEnhanceChoiceWindow>().Enter();
    if (what == "modules") return Window::Get<PeripheralModuleModifierWindow>().Enter();
    if (what == "reward") return Window::Get<RewardWindow>().Enter();
    // The window is given its find before it is entered.
    Window::Get<PickDroppedEquipmentWindow>().UpdateViewData(Order(what).Next<uint32_t>());
    Window::Get<PickDroppedEquipmentWindow>().Enter();
}

void Take(Order& order) {
    const auto id = order.Next<uint32_t>();
    // The same table as in GiveThing decides whether the id is an ability; all others are handled
    // as equipment.
    if (AbilityData::Instance().Fixed().ContainsKey(id))
        order.player.AbilityComponent().TryUninstall(id);
    else
        order.player.UninstallEquipment({id});
}

void InstallPassive(Order& order) {
    const auto& source = engine::Catalogue::Get().LoadTemplate(order.Next<std::string>());
    // The ability is looked for on the template itself, and nothing is spawned here. A key that
    // leads to some other template is refused.
    const auto* pab = source.Find<BasicPassiveAbility>();
    if (!pab) throw std::invalid_argument("that is no passive ability");
    pab->InstallOn(order.player);
}

void VisitBoss(uint32_t id) {
    // The boss is recognised by the id on the prefab that its room names, and the first room that
    // matches is taken. Each boss room must therefore have a prefab with an Enemy on it, as both
    // are dereferenced.
    for (const engine::Template* room : AllRooms())
        if (const auto* found = room->Root().Find<BasicBossRoom>();
            found && found->BossPrefab->Find<Enemy>()->EnemyId == id)
            return void(VisitRoom(*room, Visit::AsItIs));
    throw std::invalid_argument("no room has that boss");
}

void CallUpEnemy(Order& order) {
    const auto id = order.Next<uint32_t>();
    const auto& enemies = EnemyData::Instance().Fixed();
    // An id that isn't in the table passes this test by and is refused by CallUp further down. For
    // a boss the place isn't read, and the range isn't needed either, since Yard is asked for
    // later.
    if (enemies.ContainsKey(id) && enemies.At(id)->prefab &&
        enemies.At(id)->prefab->Find<BasicBoss>())
        return VisitBoss(id); // it would miss its room
    const auto place =
        order.HasMore() ? order.NextPlace() : order.Yard().FreePlaceAwayFromThePlayer();
    // CallUp begins the fight only once the enemy exists, so a refused id leaves the room in
    // peace.
    if (!order.Yard().CallUp(id, place)) throw std::invalid_argument("there is no such enemy");
}

void CallUpAutomaton(Order& order) {
    const auto id = order.Next<uint32_t>();
    // Checked here because the id is merely handed on to the effect below.
    if (!std::ranges::count(AutomataManager::Instance().AllData(), id, &AutomataManager::Model::id))
        throw std::invalid_argument("there is no such automaton");

    const auto& flash = engine::Catalogue::Get().LoadTemplate("EffectGroup/AmSummon");
    EffectPool()
        .Spawn(*flash.Find<AmSummonEffect>(), order.player.Position())
        .AssignRelativeObj(id);
}

void SendWave(Order& order) {
    // Without words the range chooses region and size, and a win counts towards the next wave. A
    // wave of a named region leaves that count alone.
    if (!order.HasMore()) return order.Yard().SendNextWave();
    const auto region = order.NextRegion();
    // Seven is the smallest size that brings an elite, if the region has any: see
    // RangeRoom::SendWave.
    order.Yard().SendWave(region, order.NextOr(7));
}

void GoToSubLevel(Order& order) {
    const auto region = order.NextRegion();
    SkipToSubLevel(region, order.NextOr(0));
}

// Throws instead of returning null, so callers can use the result at once.
template <class Person> Person& HostOf(DungeonRoom& room) {
    if (auto* host = room.Object().FindBelow<Person>()) return *host;
    throw std::invalid_argument("there is nobody for that in this room");
}

void StepUpToPerson(Order& order) {
    // Without a name the first person found below the room is taken, whatever their class.
    if (!order.HasMore()) return StepUpAndUse(HostOf<BasicNPC>(order.Here()));

    const auto name = order.Next<std::string>();
    // The word is compared with the name of the person's class, and must match it exactly.
    for (auto* person : order.Here().Object().FindAllBelow<SafeRoomNPC>())
        if (person->Class().name == name) {
            person->ActiveNPC();
            return StepUpAndUse(*person);
        }
    throw std::invalid_argument("nobody of that name waits here");
}

void GoToRoom(Order& order) {
    const auto& room = engine::Catalogue::Get().Load<engine::Template>(order.Next<std::string>());
    // The key may lead to any template, so the room is looked for before the player is sent there.
    if (!room.Root().Find<DungeonRoom>()) throw std::invalid_argument("that is no room");
    // Just the exact word "calm" gives peace; another word there is taken as if it were absent.
    VisitRoom(room, order.NextOr<std::string>("") == "calm" ? Visit::InPeace : Visit::AsItIs);
}

void GoToBoss(Order& order) { VisitBoss(order.Next<uint32_t>()); }

void HitBoss(Order& order) {
    // Null in a room of another kind. A boss room can also be without its boss, hence the second
    // test.
    const auto* room = order.Here().As<BasicBossRoom>();
    if (!room || !room->CurMainBoss) throw std::invalid_argument("there is no boss here");

    BasicBoss& boss = *room->CurMainBoss;
    // Damage and gauge are read in separate statements, which keeps POINTS before GAUGE. Without
    // the second word the gauge is raised by 0.
    boss.GetHittedJudgement({}, {.damage = order.Next<int>(), .position = boss.Position()});
    boss.IncreaseHitDownValue(order.NextOr(0));
}

void DropBox(Order& order) {
    const auto kind = order.Next<std::string>();
    LootManager& loot = LootManager::LootMngIns();
    // Without coordinates the loot manager looks for a place in the room.
    const engine::Vec3 place =
        order.HasMore() ? order.NextPlace() : loot.SearchLootDropPosition(order.Here());
    if (kind == "money")
        loot.CreateCurrencyLootBox(order.Here(), place);
    else if (kind == "gear")
        loot.CreateGearLootBox(order.Here(), place);
    else if (kind == "random")
        loot.CreateRandomLootBox(order.Here(), place);
    else
        throw std::invalid_argument("there is no such box");
}

void PutThing(Order& order) {
    // Loaded in a statement of its own, so that KEY is taken before X and Y. Here the place can't
    // be left out.
    const auto& thing = engine::Catalogue::Get().LoadTemplate(order.Next<std::string>());
    MainLevelScene::Instance()->InteractObjPool().Spawn(thing, order.NextPlace());
}

// Each kind of buff finds here what it needs to be seen for a while.
void PlaceBuff(Order& order) {
    // The name is completed to a key below the shared buffs, so buffs kept elsewhere can't be
    // reached.
    const auto& buffPre =
        engine::Catalogue::Get().LoadTemplate("BuffGroup/Shared/" + order.Next<std::string>());
    const auto placeOn = [&](BasicAvatar& target) {
        // The same values go to every buff: up to three layers for a duration of 8. The player is
        // passed along with them, also when he is the target.
        target.PlaceBuff(buffPre, order.player,
                         {.effectValue = 0.3f, .hops = {{3, 0.5f}}, .duration = 8, .maxLayers = 3},
                         BuffStacking());
    };
    if (order.HasMore()) return placeOn(order.NextActor());
    // Does nothing when no enemy is there.
    for (Enemy& enemy : order.Here().CurRoomAliveEnemyList) placeOn(enemy);
}

void PlayTalk(Order& order) {
    auto& graph = engine::Catalogue::Get().Load<GraphSpace::DialogueGraph>(
        "People/Talks/" + order.Next<std::string>());
    // The first person in the world, not just in this room. There may be none, and then both
    // person and icon are passed as null.
    auto* person = engine::World::Current().FindFirst<BasicNPC>();
    DialogManager::StartNPCDialog(graph, person, person ? person->DialogIcon.Get() : nullptr);
}

// The words and the help serve the printed list alone. What is really accepted is decided by obey,
// so both must be changed together. As obey is a plain function pointer, a lambda in the table
// can't capture anything.
struct KnownOrder {
    std::string_view name, words, help;
    void (*obey)(Order&);
};

// Obey takes the first entry whose name is equal, so names must stay unique. Their sequence
// matters for the printed list only.
constexpr KnownOrder k_orders[] = {
    {"stock", "ID...", "puts pieces into the inventory",
     [](Order& order) {
         while (order.HasMore()) order.player.PickEquipment(order.Next<uint32_t>());
     }},
    {"money", "AMOUNT", "gives secret data",
     [](Order& order) {
         // A negative amount is passed on as it is, the way GiveThing withdraws a price.
         CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::SecrectData, order.Next<int>());
     }},
    {"open", "offer|presents|modules|reward|ID", "opens a window; that of a find for an id",
     OpenWindow},
    {"give", "ID...", "installs weapons, armors, engines, cores and abilities", Give},
    {"take", "ID", "takes one off again", Take},
    {"passive", "KEY", "installs the template of a passive ability", InstallPassive},
    {"enemy", "ID [X Y]", "calls up an enemy, and the fight begins", CallUpEnemy},
    {"automaton", "ID", "calls up one of the player's automata", CallUpAutomaton},
    {"wave", "[REGION [SIZE]]", "sends the next wave, or one of that region", SendWave},
    {"room", "KEY [calm]", "takes the player into any room, to its fight or in peace", GoToRoom},
    {"boss", "ID", "takes the player to the fight with that boss", GoToBoss},
    {"hit", "POINTS [GAUGE]", "hurts the boss, and fills its knock-down gauge", HitBoss},
    {"box", "money|gear|random [X Y]", "drops a loot box", DropBox},
    {"put", "KEY X Y", "puts something to use there, such as World/RepairPackage", PutThing},
    {"say", "PERSON/GRAPH", "plays a conversation, with the person who is there", PlayTalk},
    {"fight", "", "begins a fight without enemies",
     [](Order& order) { order.Yard().BeginFight(); }},
    {"clear", "", "wins the fight", [](Order&) { TestButtonMng::Test_CleanCurRoom(); }},
    {"kill", "", "the enemies who are there; the next wave comes",
     [](Order&) { TestButtonMng::Test_CleanCurEnemy(); }},
    {"level", "REGION [NUMBER]", "goes on with that sub-level of the run, counted from 0",
     GoToSubLevel},
    {"next", "", "walks on out of a cleared room: door, gate, guide or cabin",
     [](Order&) { WalkOn(); }},
    {"down", "", "walks into the sub-level's under-room", [](Order&) { WalkDown(); }},
    {"talk", "[NAME]", "steps up to the person of this room, or to one of the safe room's three",
     StepUpToPerson},
    {"accept", "", "the quest of this room, without a word",
     [](Order& order) { HostOf<AWCTesterNPC>(order.Here()).LeaveAndStartQuest(); }},
    {"explore", "", "as if the player came into a new room",
     [](Order& order) { order.player.TriggerOnEnterUnexpRoomPAb(); }},
    {"targets", "on|off", "puts the targets up or away",
     [](Order& order) { order.Yard().SetTargetsUp(order.Next<std::string>() == "on"); }},
    {"buff", "NAME [player|NUMBER]", "puts a shared buff on all enemies, or on one actor",
     PlaceBuff},
    {"holds", "[NUMBER]", "tells what acts on the player or an enemy: buffs, bans and passives",
     [](Order& order) {
         // Without a word it is the player. Both branches refer to the actor itself, so nothing is
         // copied.
         BasicAvatar& actor = order.HasMore() ? order.NextActor() : order.player;
         engine::Log::Write({engine::LogKind::Info, WhatItHolds(actor), {}});
     }},
    {"go", "X Y", "puts the player there",
     [](Order& order) { order.player.AssignNewPosition(order.NextPlace()); }},
    {"hurt", "POINTS", "hits the player",
     [](Order& order) {
         order.player.GetHittedJudgement(
             {}, {.damage = order.Next<int>(), .position = order.player.Position()});
     }},
    {"heal", "", "restores shield, structure and electricity, and cools the weapons",
     [](Order& order) { order.player.RecoverToBestState(true); }},
    {"strength", "POINTS", "of the skills: 100 for their second level, 200 for the third",
     [](Order& order) {
         // Set and not added: 200 after 100 gives 200. The field is written directly, so the call
         // after it has to follow.
         order.player.OriAAbStrength = order.Next<int>();
         order.player.EffectOnAAbStrength();
     }},
    {"invincible", "", "for the rest of this run",
     [](Order& order) { order.player.MakeMeInvincible(); }},
    {"wait", "SECONDS", "before the next order",
     [](Order& order) { order.pause = order.Next<double>(); }},
};

std::string AllOrders() {
    std::string text = "these are the orders:";
    // Name and words are padded to 27 characters: "hit POINTS [GAUGE]" has 18 and gets 9 blanks.
    // Longer ones, such as that of "open", aren't cut but push their help to the right.
    for (const auto& [name, words, help, obey] : k_orders)
        text += fmt::format("\n  {:27} {}", fmt::format("{} {}", name, words), help);
    return text;
}

// Gives the seconds to wait.
double Obey(const std::string& words) try {
    Order order(words);
    // An empty piece is no error, so a semicolon may stand at the end or be doubled.
    if (!order.HasMore()) return 0;
    const auto known = std::ranges::find(k_orders, order.Next<std::string>(), &KnownOrder::name);
    if (known == std::end(k_orders)) throw std::invalid_argument(AllOrders());
    known->obey(order);
    // Stays 0 unless the order was "wait".
    return order.pause;
} catch (const std::exception& failure) {
    // Exceptions from any of the functions above arrive here, whether thrown by this code or by
    // what it calls, as long as they derive from std::exception. Returning 0 lets the next order
    // follow without a wait.
    engine::LogError("\"{}\": {}", words, failure.what());
    return 0;
}

// The stream is taken by value, so the coroutine owns the text for as long as it waits.
engine::Task<> ObeyOneAfterTheOther(std::istringstream orders) {
    // Asked again before each order, since the player or the room may be gone after an order or a
    // pause. The orders that are left are then dropped.
    const auto isInARoom = [] {
        return Player::Current() && Player::Current()->RelativeDungRoom();
    };
    // "heal; wait 2; wave" gives three pieces: the second returns 2, so the wave is sent two
    // seconds later. A pause of 0 or less doesn't suspend at all.
    for (std::string words; isInARoom() && std::getline(orders, words, ';');)
        if (const double pause = Obey(words); pause > 0) co_await engine::Seconds(pause);
}

} // namespace

void ObeyOrders(std::string_view orders) {
    // The view is copied, as its text may be gone before the last order is read. The task isn't
    // kept, so a caller can't tell from here when the orders are done or whether one failed.
    ObeyOneAfterTheOther(std::istringstream(std::string(orders)));
}
