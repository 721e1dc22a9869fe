#pragma once

#include "actors/basic_obj.h"
#include "actors/sprite_custom_render.h"
#include "data/definitions/enums.h"
#include "engine/base/color.h"
#include "engine/tween/tween.h"

#include <span>
#include <vector>

namespace engine {
class Animator;
} // namespace engine

class AbstractProjectile;
class BasicAvatar;
class BasicPassiveAbility;
class BasicWeapon;
class EffectAnimObj;
class Player;
enum class TypeOfTriggerAction;

enum class EquipmentState { Locked, Active, InActive }; // not installed, in use, a stored weapon

// Whatever the mecha can install: weapon, armor, engine, core. There is one living part for each
// id. While it is installed it lends the mecha its passive abilities.
class Equipment : public BasicObj {
public:
    using EquipmentType = ZoDirovu::EquipmentType;
    using SkillType = ZoDirovu::SkillType;
    using EquipmentState = ::EquipmentState;
    enum class TypeOfEffectRenderSort { CoverE, AtTop, AtBottom, UnderE, UNDEFINE };

    static void Describe(engine::Fields<Equipment>& fields);

    // The part of that id, whatever it is doing. A new one wears the skin that is chosen now.
    static Equipment& Create(uint32_t id);
    static void Destory(uint32_t id);
    static void DestoryAllNotInstalled(); // so that the next run finds them as new

    // ---- What it is

    virtual EquipmentType TypeOfEquipment() const = 0;
    uint32_t EquipmentID() const { return m_equipmentID; } // never that of its skin
    int QualityIndex() const { return m_qualityIndex; }
    int Mass() const { return m_mass; }
    EquipmentState TotalState() const { return m_totalState; }
    bool IfInMachineLabProcess() const { return m_ifInMachineLabProcess; }
    Player* RelativePlayer() const { return m_relativePlayer.Get(); } // who installed it last

    engine::Animator* EquipmentAnim() const { return m_equipmentAnim.Get(); } // none on a core
    engine::SceneObject& MySprite() const { return *m_mySprite; }
    engine::SpriteRenderer& MySpriteRender() const { return *m_mySpriteRender; }

    // ---- On and off the mecha

    void Install(engine::SceneObject& owner);
    void Uninstall() { OnBeUnloaded(); }
    void BeEquipedWhenInit(engine::SceneObject& owner); // shown on its owner, and no more

    // Starts its passives, once for each installation, and ends them.
    virtual void SpecialInitAction();
    virtual void SpecialUnloadAction();

    virtual void OnEnterMachineLab() { m_ifInMachineLabProcess = true; }
    void OnLeaveMachineLab() { m_ifInMachineLabProcess = false; }
    void OnBeCollectedToMachineLab();
    virtual void OnPlayerLeaveCurRoom() {}
    void OnPlayerStartMoving();
    void OnPlayerStopMoving();

    // ---- Passives. Local ones hear only of what this part does.

    BasicPassiveAbility* ActiveAssignedPAb(const engine::SceneObject& PAbPre);
    void RemoveAssignedPAbFromLocPAb(BasicPassiveAbility& pab);

    void TriggerOnAtkLocPAb(std::span<const engine::SpawnRef<AbstractProjectile>> launchedProList);
    void TriggerOnDmgEnemyLocalPAb(BasicAvatar& targetAva, int dmgValue, engine::Vec3 dmgPos);
    void TriggerOnProHitAvaLocPAb(BasicAvatar* hittedAva, AbstractProjectile& thePro,
                                  engine::Vec3 hitPos);
    void TriggerOnProHitAandOLocalPAb(BasicAvatar* hittedAva, AbstractProjectile& thePro,
                                      engine::Vec3 hitPos);
    void TriggerOnProRecycleLocalPAb(AbstractProjectile& thePro);
    void TriggerOnKillEnemyLocPAb(BasicAvatar& enemy);
    void TriggerOffKillEnemyLocPAb();
    void StartOnWeaponChargeLocPAb();
    void StopOnWeaponChargeLocPAb();

    // ---- Looks

    virtual void ShowEquip();
    virtual void HideEquip();
    virtual void ShowEquip(float time);
    virtual void HideEquip(float time);
    virtual void BeHidden(); // and locked
    virtual void UpdateERenderSort(int /*baseSpriteSort*/) {}
    void SetAnimToLocked();
    void SetAnimToIdle();
    void OpenCollider(bool isOpen);

    void ColorFlashOnHitted();
    void StopColorFlashOnHitted();
    void ToggleShutdownFlash(bool flashes);
    void ToggleUnstoppableFlash(bool flashes);
    void StartPureColorKeepFlash(engine::Color color);
    void StopPureColorKeepFlash();

    EffectAnimObj& SpawnEffectAtPos(const engine::SceneObject& effectPre,
                                    const engine::SceneObject& pos,
                                    TypeOfEffectRenderSort renderType);
    void PlayTrailEffect();
    void StopTrailEffect();

    // ---- Projectiles that stay attached to it

    void AddMyFollowPro(AbstractProjectile& pro, engine::SceneObject& followPos);
    void RemoveMyFollowPro(AbstractProjectile& pro);
    void OnMySpawnedProEndLife(AbstractProjectile& pro) { RemoveMyFollowPro(pro); }
    void RemoveAllRelationWithMySpawnedPro() { FollowGearProDict.clear(); }

    void OnSpawned(engine::Pool& pool) override;

protected:
    virtual void InitData(uint32_t gearID);
    virtual void OnBeEquiped();
    virtual void OnBeUnloaded();

    bool HasDoneSpecialInit() const { return m_CompleteSpecialInitAction; }
    void SetTotalState(EquipmentState state) { m_totalState = state; }
    void MountOn(engine::SceneObject& mountPoint);
    void FlipFollowers(bool facesRight);
    void AlsoFlash(SpriteCustomRender& sprite) { m_flashing.push_back(&sprite); }

    // For the local passives of one trigger.
    void WorkLocal(TypeOfTriggerAction trigger);
    void WorkLocal(TypeOfTriggerAction trigger, BasicWeapon& weapon);
    void EndLocal(TypeOfTriggerAction trigger);
    void TotallyFailLocal(TypeOfTriggerAction trigger);
    void MakeAllLocalLTWPAbWork();
    void FailureAllLocalLTWPAb();

    // The twinkle of an overheated weapon.
    void SpritePositiveTurn();
    void ClearSpriteColorAnim();

private:
    using Passives = std::vector<engine::SpawnRef<BasicPassiveAbility>>;

    template <class Call> void ForEachLocal(TypeOfTriggerAction trigger, Call call);
    template <class Tell> void TellLocal(TypeOfTriggerAction trigger, Tell tell);
    void RemoveAllPassives();
    void FadeTo(float alpha, float time, void (Player::*report)());
    void InitMyPrefabBindPAb(BasicPassiveAbility& pab);
    Passives& ListFor(const BasicPassiveAbility& pab, bool isLocal);
    bool IsOwnerSpawned() const;

    uint32_t m_equipmentID = 0;
    engine::Ref<engine::SceneObject> m_mySprite;
    engine::Ref<engine::Animator> m_equipmentAnim;
    std::vector<engine::Ref<engine::SceneObject>> MyPAbPreGroup;       // templates, to be copied
    std::vector<engine::Ref<BasicPassiveAbility>> MyPrefabBindPAbList; // its own children
    engine::Ref<EffectAnimObj> TrailParticle;
    TypeOfEffectRenderSort TrailParticleSortType = TypeOfEffectRenderSort::UNDEFINE;
    bool IfStopTrailOnStopMoving = true;
    float m_TwinkleBreakTime = 0.3f; // each way
    engine::Color m_oHColor{1, 235 / 255.0f, 4 / 255.0f, 1};

    int m_qualityIndex = 0;
    int m_mass = 0;
    EquipmentState m_totalState = EquipmentState::Locked;
    bool m_ifInMachineLabProcess = false;
    bool m_CompleteSpecialInitAction = false;
    engine::Ref<Player> m_relativePlayer;
    engine::Ref<engine::SpriteRenderer> m_mySpriteRender;
    std::vector<engine::Ref<SpriteCustomRender>> m_flashing;
    engine::Tween SpriteAlpha;
    engine::Tween m_twinkle;

    Passives AllGlobalLTWPAbList;
    Passives AllLocalLTWPAbList;
    Passives AllMyGlobalPAbList;
    Passives AllLocalTPAbList; // a handful at most: those of one trigger are picked as it fires
    std::vector<engine::SpawnRef<AbstractProjectile>> FollowGearProDict;
};
