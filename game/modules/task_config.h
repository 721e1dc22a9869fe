#pragma once

#include "foundation/objects/interfaces.h"
#include "game/flow/currency/currency_manager.h"

namespace ZoDirovu::ModuleStack {

class ModuleNode;

// The numbers of one node, and its level: 0 until it is bought.
class TaskConfig : public Kelvane::IInitialize<ModuleNode> {
public:
    static void Describe(engine::Fields<TaskConfig>& fields);

    Price UpgradeCost{CurrencyType::DizedevEmblem, 0}; // of each level; negative
    int MaxLevel = 1;
    int InitialLevel = 1; // what the first purchase gives
    Kelvane::LimitedInt CurrentLevel;

    bool IsInitialized() const override { return m_owner; }
    ModuleNode* Owner() const override { return m_owner; }

    // A node's words with its numbers: "what it gives|what the next level would".
    std::string ToString(std::string_view rawDesc) const;

    void Init(ModuleNode& owner) override; // only the first call counts
    virtual void Activate() { CurrentLevel.Set(InitialLevel); }
    void Upgrade() { ++CurrentLevel; }

protected:
    virtual void InitImpl(ModuleNode&) {}

private:
    ModuleNode* m_owner = nullptr;
};

// Counts the player's deaths from its purchase on, and anew when the last boss has fallen.
class RecordDeathNumberTaskConfig : public TaskConfig {
public:
    int ConsecutiveDeathNum() const { return m_consecutiveDeathNum; }
    void AssignDeathNumber(int number) { m_consecutiveDeathNum = number; }

    void Activate() override;

private:
    int m_consecutiveDeathNum = 0;
    engine::ScopedConnection m_dying, m_winning;
};

} // namespace ZoDirovu::ModuleStack

namespace Modules = ZoDirovu::ModuleStack;
