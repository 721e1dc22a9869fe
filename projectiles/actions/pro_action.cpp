/*
 * Binds actions to their shot and gives them shared helpers for passives and effects, and also
 * holds the hits on bunkers. InitProAction has to run before a hit, since Shot() throws while no
 * shot is bound. The bunker actions build on each other: the base one plays a sound and deals
 * damage, the derived one calls it and then adds effects and passives.
 */
#include "projectiles/actions/pro_action.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/basic_projectile.h"
#include "world/breakable_obj.h"

using namespace engine;

static constexpr auto k_coverOwner = BasicProjectile::TypeOfEffectRenderSort::CoverOwner;

void BasicProAction::InitProAction(BasicProjectile& relativePro) {
    m_relativePro = &relativePro;
    // A flag switched off in one life is on again in the next.
    m_workFlag = true;
}

BasicProjectile& BasicProAction::Shot() const {
    if (!m_relativePro) throw std::logic_error("忘记给事件绑关联发射物了 ： " + Object().Name());
    return *m_relativePro;
}

void BasicProAction::TriggerRelativeProOnHitPAb(BasicAvatar& targetAva, Vec3 hitPos) const {
    BasicProjectile& shot = Shot();
    // Raises four triggers for one hit, so a hit action should call this once per hit.
    shot.TriggerOwnerProHitAvaPAb(targetAva, hitPos);
    shot.TriggerOnHitLocalProPAb(targetAva, hitPos);
    shot.TriggerOwnerProHitAandOPAb(&targetAva, hitPos);
    shot.TriggerOnHitAandOLocalPab(&targetAva, hitPos);
}

void BasicProAction::ShowOn(BasicAvatar& avatar, const Ref<EffectAnimObj>& effect) const {
    // The spawned effect is used below without a check, so an unset one has to leave here.
    if (!effect) return;
    Shot()
        .SpawnHitEffectObj(effect, avatar.VEffectTrans_Center->Position(), {}, k_coverOwner,
                           avatar.BaseSprite()->Order())
        ->AttachToAvatar(avatar);
}

void BasicProHitBunkerAction::Describe(Fields<BasicProHitBunkerAction>& fields) {
    fields.Add<&BasicProHitBunkerAction::SpecialEffectObj,
               &BasicProHitBunkerAction::SoundOnHitObsPre>();
}

void BasicProHitBunkerAction::HitBunkerFunction(IBreakableObj& bunker, Vec3, int) {
    // Sounds where the shot is, not at the hit position, which this base version ignores.
    PlaySound(SoundOnHitObsPre, Shot().Object().Position());
    bunker.TakeDamage(Shot().CurProDmg());
}

void ProAct_Bunker_DmgNSpanwEffect::Describe(Fields<ProAct_Bunker_DmgNSpanwEffect>& fields) {
    fields.Base<BasicProHitBunkerAction>();
    fields.Add<&ProAct_Bunker_DmgNSpanwEffect::NeedVFX>();
}

void ProAct_Bunker_DmgNSpanwEffect::HitBunkerFunction(IBreakableObj& bunker, Vec3 hitPos,
                                                      int sortOrder) {
    // The damage may break the bunker, so what follows works with hitPos and sortOrder alone and
    // doesn't touch the bunker again.
    BasicProHitBunkerAction::HitBunkerFunction(bunker, hitPos, sortOrder);
    BasicProjectile& shot = Shot();
    // NeedVFX governs just the shot's usual hit effect; SpecialEffectObj is asked for either way.
    if (NeedVFX) shot.SpawnEffectOnHitTarget(shot.Object().Position(), sortOrder);
    shot.SpawnHitEffectObj(SpecialEffectObj, hitPos, {1, 0}, k_coverOwner, sortOrder);
    shot.TriggerObstaclePAb(hitPos);
}
