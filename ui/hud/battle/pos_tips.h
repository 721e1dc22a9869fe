#pragma once

#include "ui/hud/battle/basic_battle_info_ui.h"

class Enemy;

// A mark at the edge of the screen that points at something out of view.
class GenPosTip : public BasicBattleInfoUI {
public:
    static void Describe(engine::Fields<GenPosTip>& fields);

    void InitGenPosTip(engine::SceneObject& sourceObj);

    void OnFrame() override { UpdateSelfPosition(); }

private:
    void UpdateSelfPosition();

    engine::Ref<engine::SceneObject> RotateParent; // turns on a circle; without it the whole does
    float RotatePartDis = 0;
    float OffsetValue = 10; // inside of the edge

    engine::SpawnRef<engine::SceneObject> RelObj;
};

class EnemyPosTip : public GenPosTip {
public:
    void InitEnemyPosTip(Enemy& enemy);
};
