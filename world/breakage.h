/*
 * Holds the settings and the running damage of something that shots can break, and leaves its
 * looks to the derived class. The three calls that deal damage are final, so counting, cracking
 * and destruction run the same way for each kind of thing, and what differs goes through the
 * hooks. A derived class registers the settings with DescribeBreakage and calls Mend when a new
 * life begins.
 */
#pragma once

#include "engine/base/vec.h"
#include "engine/class_info.h"
#include "engine/ref.h"
#include "world/breakable_obj.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class SceneObject;
} // namespace engine

class EffectAnimObj;

// How a thing takes damage, cracks in two stages and goes to pieces, be it a gizmo or a trap.
class Breakage : public IBreakableObj {
public:
    using TypeOfDmgSourceLim = ::TypeOfDmgSourceLim;
    // FixedTimes counts each call as one hit whatever its damage, ActualValue adds the damage up,
    // and DestroyOnceTrigger breaks at the first call.
    enum class TypeOfDamageTaking { FixedTimes, ActualValue, DestroyOnceTrigger };
    // Broken means cracked at stage 1 or 2; it still takes damage.
    enum class StateOfBreak { Intact, Broken, Destroyed };

    static constexpr int k_lastStage = 3;

    StateOfBreak BreakState() const { return m_breakState; }
    const auto& PickUps() const { return InteractObjList; } // what lies there once it is broken
    // BrokenOnce leaves this as it is, so a thing without stages can be destroyed and still report
    // 0. Ask BreakState whether it is gone.
    int CurBrokenProgIndex() const { return m_stage; }
    TypeOfDmgSourceLim CurDmgSourceLim() const final { return DmgSourceLim; }

    void TakeDamage(int actualDmg) final;
    void BreakActionByDmg(int breakProgIndex) final;
    void BrokenOnce() final;

protected:
    // Protected and not virtual: nothing outside can delete an object through a Breakage pointer.
    ~Breakage() = default;

    // Takes the fields of the derived class, but has to live here because many of the members it
    // names are private.
    template <class Thing> static void DescribeBreakage(engine::Fields<Thing>& fields) {
        using B = Breakage;
        fields.template Add<&B::DmgSourceLim, &B::DamageTakingType, &B::IfHasBrokenProgress,
                            &B::BreakProg01BoolName, &B::BreakProg02BoolName, &B::BreakDownBoolName,
                            &B::MaxHP, &B::MaxTakeTimes, &B::IfHasEffectWhenDes,
                            &B::EffectPreWhenDes, &B::EffectPos, &B::IfHasPiecesWhenDes,
                            &B::PiecesList, &B::IfHasInteractObjWhenDes, &B::InteractObjList,
                            &B::InteractObjPos, &B::CloseShadowWhenDes, &B::LightEffectList>();
    }

    virtual void OnHit() = 0;
    virtual void OnCracked(int stage) = 0;
    virtual void OnDestroyed() = 0; // once, until it is mended

    // Resets only damage, stage and state. Lights and sprites that were switched off are not
    // touched.
    void Mend();
    void ShowStage(engine::Animator& animator) const;
    void SpawnPiecesWhenDes(engine::Vec3 place) const;
    void ToggleLights(bool areOn) const;
    // Pieces, pick-ups and the effect, which is drawn at that order; the lights go out.
    void GoToPieces(engine::Vec3 place, int order) const;
    static void ShowEffect(const EffectAnimObj* effect, const engine::SceneObject* marker,
                           engine::Vec3 otherwise, int order);

    TypeOfDamageTaking DamageTakingType = TypeOfDamageTaking::FixedTimes;
    bool IfHasBrokenProgress = false;
    std::string BreakDownBoolName = "BreakDown";
    bool CloseShadowWhenDes = false;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    TypeOfDmgSourceLim DmgSourceLim = TypeOfDmgSourceLim::Unlim;
    std::string BreakProg01BoolName = "Progress01";
    std::string BreakProg02BoolName = "Progress02";
    // DamageTakingType decides whether this or MaxTakeTimes is the limit; a value below 1 counts
    // as 1.
    int MaxHP = 1;
    int MaxTakeTimes = 1;
    bool IfHasEffectWhenDes = false;
    engine::Ref<EffectAnimObj> EffectPreWhenDes;
    engine::Ref<engine::SceneObject> EffectPos;
    bool IfHasPiecesWhenDes = false;
    Objects PiecesList;
    bool IfHasInteractObjWhenDes = false;
    Objects InteractObjList;
    engine::Ref<engine::SceneObject> InteractObjPos;
    Objects LightEffectList;

    int m_taken = 0; // hits or damage
    int m_stage = 0;
    StateOfBreak m_breakState = StateOfBreak::Intact;
};
