/*
 * Looks automata up in the loaded database, spawns them from the level's pool at the player's
 * place and hands them their summoner. Floating ones then get a place that moves with the player:
 * a follower an anchor of its own under one of three bases, a circling one a spot in the satellite
 * group. The database has to be loaded before a row is asked for.
 */
#include "enemies/automata/automata_manager.h"

#include "actors/player/player.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata.h"
#include "engine/base/random.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"

using namespace engine;

static constexpr int k_placesOnRing = 36;

void AutomataManager::Describe(Fields<AutomataManager>& fields) {
    using M = AutomataManager;
    fields.Add<&M::k_topFollowAreaOffset, &M::k_frontFollowAreaOffset, &M::k_backFollowAreaOffset,
               &M::OriAMNumLim, &M::AttendentAmGroupTrans, &M::FollowAnchorPre,
               &M::TopFollowBaseTrans, &M::FrontFollowBaseTrans, &M::BackFollowBaseTrans,
               &M::AmSatelliteGroup>();
}

Task<> AutomataManager::InitializeAsyncImpl() {
    Report(0);
    ReInitAMMaxNum();
    const Ref database = &Catalogue::Get().Load<ZoDirovu::AutomataDatabase>(
        ZoDirovu::ResourceKey::AutomataGroup::Database);
    m_database = co_await Kelvane::AAExtensions::GetAssetAsync(database);
    Report(1);
}

void AutomataManager::OnLateFrame() {
    if (!CanWorkFlag) return;

    if (const Player* player = Player::Current()) Object().SetPosition(player->Object().Position());
}

Automata* AutomataManager::SpawnAutomataByID(uint32_t id, Component& summoner) {
    const Ref<SceneObject>& prefab = GetData(id).prefabRef;
    return prefab ? SpawnAutomataByPrefab(*prefab, summoner) : nullptr;
}

Automata* AutomataManager::SpawnAutomataByPrefab(const SceneObject& prefab, Component& summoner) {
    const Automata* kind = prefab.Find<Automata>();
    const Player* player = Player::Current();
    // Checked before the pool is touched, so a prefab without an Automata or a missing player
    // leaves nothing spawned.
    if (!kind || !player) return nullptr;

    const Vec3 place = player->Object().Position();
    Automata& am = MainLevelScene::Instance()->AutomataPool().Spawn(*kind, place);
    am.InitAutomata(summoner);
    am.PlaceMeAtAPos(place);
    return &am;
}

void AutomataManager::AssignFollowAnchorForVirAm(AmAb_VirtualTypeMotion& motion) {
    const std::pair<SceneObject*, Vec2> areas[] = {
        {TopFollowBaseTrans.Get(), k_topFollowAreaOffset},
        {FrontFollowBaseTrans.Get(), k_frontFollowAreaOffset},
        {BackFollowBaseTrans.Get(), k_backFollowAreaOffset}};
    // The anchor type is the index, so the rows above must keep the order of its enum.
    const auto [base, extent] = areas[int(motion.FollowAnchorType)];

    // Not a width and a height: how far below and above zero both coordinates may lie.
    const Vec2 place{Draws().Float(-extent.x, extent.y), Draws().Float(-extent.x, extent.y)};
    SceneObject& anchor =
        MainLevelScene::Instance()->GPComponentPool().Spawn(*FollowAnchorPre, base);
    // Relative to the base, so that the anchor moves with it. For the top area's default of 1.2
    // and 0.75, x and y each lie between -1.2 and 0.75.
    anchor.SetLocalPosition(place);
    motion.RecieveMyFollowAnchor(anchor);
}

void AutomataManager::DespawnFollowAnchor(SceneObject* anchor) {
    // Null is accepted, for a motion that holds no anchor.
    if (anchor) Despawn(*anchor);
}

void AutomataManager::AssignSurroundDataForVirAm(AmAb_VirtualTypeMotion& motion) {
    // 36 places lie 10 degrees apart: a draw of 9 gives 90. The draw becomes a float first, so the
    // division is not one of integers.
    AssignSurroundDataForVirAm(motion,
                               float(Draws().IntBelow(0, k_placesOnRing)) * 360 / k_placesOnRing);
}

void AutomataManager::AssignSurroundDataForVirAm(AmAb_VirtualTypeMotion& motion, float angle) {
    SceneObject& satellite = motion.MyAutomataOwner->Object();
    // The parent comes first, because the position below is meant relative to the group. Angle 0
    // lies straight above its centre, at the surround radius.
    satellite.SetParent(AmSatelliteGroup.Get());
    satellite.SetLocalPosition(Rotated({0, motion.SurroundRadius}, angle));
    motion.RecieveMySurroundData(*AmSatelliteGroup);
}
