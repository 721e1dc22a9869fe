#pragma once

#include "game/modules/node_task.h"

class Player;

namespace ZoDirovu::ModuleStack {

class DeathNumberAffectPropertyTaskConfig final : public RecordDeathNumberTaskConfig {
public:
    static void Describe(engine::Fields<DeathNumberAffectPropertyTaskConfig>& fields);

    // For one level and one death; its bounds are those of the whole influence.
    Kelvane::LimitedFloat InfluenceValue() const { return m_influenceValue; }
    float GetInfluenceValue(int level) const {
        return m_influenceValue * level * ConsecutiveDeathNum();
    }

private:
    Kelvane::LimitedFloat m_influenceValue;
};

// Raises one of the mecha's rates at each launch. The mecha forgets that when it comes home.
class AffectPropertyTask : public NodeTask<DeathNumberAffectPropertyTaskConfig> {
protected:
    virtual void AffectTargetImpl(Player& mecha, float influence) = 0;

private:
    void RunImpl() final;
    void AffectTarget();
};

void RegisterPropertyTasks();

} // namespace ZoDirovu::ModuleStack
