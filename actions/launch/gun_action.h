#pragma once

#include "actions/launch/launch_action.h"
#include "engine/routine.h"

#include <optional>

class EffectAnimObj;
class SoundEffectObj;

// The launcher behind a muzzle, whoever holds it: a weapon, an enemy, an automaton or a trap. It
// fires single shots or fans, and may keep hold of them: a blade or a beam that follows the muzzle
// and hits in a rhythm until the action fails.
//
//     void ExecuteAction() override {
//         Fire(m_muzzle->Position(), m_muzzle->Right());
//         SpawnRadarToSearchTrackObj(*this);
//         ShowLaunchEffect(TypeOfEffectRenderSort::CoverOwner, isMirrored);
//         PlayLaunchSound(m_muzzle->Position());
//         FireShake();
//         KeepHoldOfShots();
//     }
class GunAction : public LaunchAction {
public:
    enum class StyleOfProSpread { SinglePro, Scatter };

    static void Describe(engine::Fields<GunAction>& fields);

    // Its shots follow the muzzle or pulse: they would never end in other hands.
    bool HoldsItsShots() const { return m_followsMuzzle || IfBreakToggleProAtkDuringWork; }
    // How long each hit and each pause lasts; absent if its shots don't pulse.
    std::optional<float> PulseTime() const {
        if (!IfBreakToggleProAtkDuringWork) return {};
        return ProJudgeOpenTime;
    }

protected:
    void InitAbActionProperty() override;
    void StopWork() override;

    // Forgets the earlier shots and launches one, or the fan.
    void Fire(engine::Vec3 place, engine::Vec2 toward);
    bool IsSingleShot() const { return ProSpreadStyle == StyleOfProSpread::SinglePro; }
    engine::Vec2 FiredToward() const { return m_firedToward; }

    // Degrees between the aim and one shot of the fan. By default the fan begins at its right edge
    // and leans to the left.
    virtual float ScatterTurn(int index) const;
    float ScatterStep() const { return ScatterAngle / float(ScatterProNum); }
    float ScatterJitter() const; // a new draw around 0, at most 0.8 to either side

    // Grants piercing, bounces and homing. Overriders go on with flip, following and order.
    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;

    // Each does nothing without its template, and the effect nothing without EffectSpawnTrans.
    EffectAnimObj* ShowLaunchEffect(TypeOfEffectRenderSort sort, bool isMirrored = false);
    SoundEffectObj* PlayLaunchSound(engine::Vec3 place) const;
    virtual engine::Vec2 ShakeToward() const { return m_firedToward; }
    void FireShake() const;

    // If it holds its shots: runs, watches the muzzle for walls and opens and closes their
    // judgement.
    void KeepHoldOfShots();
    virtual engine::Vec3 WatchedMuzzle() const { return m_firedFrom; }
    // Each new opening is a new attack: by default a shake and the owner's passives, if any can
    // hit.
    virtual void OnJudgementReopened(bool anyCanHit);

    // These three and m_wallsStopShots go by different names: subclasses describe them with AddAs.
    bool m_followsMuzzle = false;
    bool m_endsShotsWithIt = false; // on failure and suspension; always when it holds them
    bool m_slowsScatter = true;

    StyleOfProSpread ProSpreadStyle = StyleOfProSpread::SinglePro;
    int ScatterProNum = 2;
    float ScatterAngle = 35;
    float ScatterAngleRandomIntensity = 0.5f;
    bool IfKeepCheckLaunchPosInObs = false;
    bool IfBreakToggleProAtkDuringWork = false;
    float ProJudgeOpenTime = 0.25f;
    float ProJudgeCloseTime = 0.25f;
    engine::Ref<engine::SceneObject> LaunchEffectPre;
    engine::Ref<engine::SceneObject> EffectSpawnTrans;
    bool IfEffectFollowSpawnPos = false;
    engine::Ref<SoundEffectObj> LaunchSFXPre;
    bool IfRandomShakeToward = false;
    float ShakeSpeed = 0; // 0 doesn't shake
    float ShakeDistance = 0;
    int ShakeNumber = 0;

private:
    engine::Routine HoldShots();
    void CheckFirePosIfInObsDuringProFollow();
    void ToggleSpawnedProAtkJudge(bool opens);

    engine::Vec3 m_firedFrom;
    engine::Vec2 m_firedToward{1, 0};
    engine::RoutineHandle m_holding;
};
