#pragma once

#include "data/holders/automata_database.h"
#include "data/tables/framework.h"

class AmAb_VirtualTypeMotion;
class Automata;

// Calls up the player's automata, and gives those that float their places around the player. Its
// object goes wherever the player goes, and the places with it.
class AutomataManager final : public ZoDirovu::Data::Data<AutomataManager> {
public:
    using Model = ZoDirovu::AutomataDatabase::Model;

    static constexpr int k_order = -10; // the places move before those who float towards them
    static void Describe(engine::Fields<AutomataManager>& fields);

    const Model& GetData(uint32_t id) const { return m_database->Get(id); }

    std::span<const Model> AllData() const { return m_database->Datas(); }

    // At the player's place, and not yet at work. Absent when there is no such automaton.
    Automata* SpawnAutomataByID(uint32_t id, engine::Component& summoner);
    Automata* SpawnAutomataByPrefab(const engine::SceneObject& prefab, engine::Component& summoner);

    void ChangeAMMaxNum(int more) { CurAMNumLim = OriAMNumLim + more; }
    void ReInitAMMaxNum() { CurAMNumLim = OriAMNumLim; }

    void AssignFollowAnchorForVirAm(AmAb_VirtualTypeMotion& motion);
    void DespawnFollowAnchor(engine::SceneObject* anchor);
    void AssignSurroundDataForVirAm(AmAb_VirtualTypeMotion& motion); // anywhere on the ring
    void AssignSurroundDataForVirAm(AmAb_VirtualTypeMotion& motion, float angle);

    void OnLateFrame() override;

    bool CanWorkFlag = true;
    int OriAMNumLim = 30;
    int CurAMNumLim = 30;
    engine::Ref<engine::SceneObject> AttendentAmGroupTrans; // the player mirrors it when it turns

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    engine::Vec2 k_topFollowAreaOffset{1.2f, 0.75f};
    engine::Vec2 k_frontFollowAreaOffset{0.6f, 0.93f};
    engine::Vec2 k_backFollowAreaOffset{0.6f, 0.099f};
    engine::Ref<engine::SceneObject> FollowAnchorPre;
    engine::Ref<engine::SceneObject> TopFollowBaseTrans;
    engine::Ref<engine::SceneObject> FrontFollowBaseTrans;
    engine::Ref<engine::SceneObject> BackFollowBaseTrans;
    engine::Ref<engine::SceneObject> AmSatelliteGroup;

    engine::Ref<ZoDirovu::AutomataDatabase> m_database;
};
