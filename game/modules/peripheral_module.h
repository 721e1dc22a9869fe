#pragma once

#include "foundation/persistence/persistable.h"
#include "game/modules/module_stack.h"

// A module stack as the archive knows it: the level of each node, by its id.
class PeripheralModule : public engine::Identified, public Kelvane::IPersistable {
public:
    explicit PeripheralModule(const Modules::ModuleStack& stack) : m_stack(stack.WorkingCopy()) {}

    const Modules::ModuleStack& Stack() const { return *m_stack; }

    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override; // what it doesn't name is unbought

private:
    std::unique_ptr<Modules::ModuleStack> m_stack;
};

// The modules that learn from lost runs. The deaths that they have counted are saved, too.
class RespawnPeripheralModule final : public PeripheralModule {
public:
    explicit RespawnPeripheralModule(const Modules::ModuleStack& stack);

    std::string Key() const override { return "RespawnPeripheralModule"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;
};
