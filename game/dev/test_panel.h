#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {
class Button;
class Dropdown;
} // namespace engine

// A panel of buttons with which a developer pokes the running game. What needs a room does nothing
// while the player is in none.
class TestButtonMng : public engine::Component {
public:
    static void Describe(engine::Fields<TestButtonMng>& fields);

    // ---- The player
    static void Test_RecoverHP();
    static void Test_HurtSelf();
    static void Test_RecoverElec();
    static void Test_TogglePlayerUndead();
    static void Test_AddAAbStr();
    static void Test_ReduAAbStr();
    static void Test_GetSD();
    static void Test_GetHE();
    static void Test_SpawnAllGear() {} // the desk of the range hands out what is wanted

    // ---- The room. In that of a boss the first two defeat it, once its battle has begun.
    static void Test_CleanCurRoom();
    static void Test_CleanCurEnemy(); // those who are there: the next wave comes
    void Test_SummonEnemy();
    void Test_ToggleAllEnemyBehav();

    // ---- The sub-level
    static void Test_JumpToBoss();
    static void Test_JumpToMerchant() {} // no sub-level has a merchant's room

    void OnCreate() override;
    void OnFrame() override;

private:
    void ListEnemies();
    void AddButton(const std::string& name, std::function<void()> operation);

    engine::Ref<engine::Dropdown> SpawnEnemyDropDown;
    engine::Ref<engine::SceneObject> m_buttons;
    engine::Ref<engine::Button> m_buttonTemplate;

    std::vector<uint32_t> toTestEnemyIDList; // in the order of the drop-down
    bool ToggleEnemyBehavFlag = true;
};

// Shows and hides something at a click on the button beside it.
class FoldButton : public engine::Component {
public:
    static void Describe(engine::Fields<FoldButton>& fields);
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> m_folded;
};
