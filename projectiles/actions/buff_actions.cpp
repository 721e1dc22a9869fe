/*
 * Applies healing or a buff to an avatar that a shot hits. Both actions need the shot bound by
 * InitProAction first. For a buff, Source() picks who is credited, Values() packs the numbers that
 * its type needs, and MostLayers() gives the stacking limit. The visual effect comes last, and is
 * left out when the heal is zero or PlaceBuff returns false.
 */
#include "projectiles/actions/buff_actions.h"

#include "abilities/buffs/buff.h"
#include "actors/avatar/basic_avatar.h"
#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/automata/automata.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

void ProActHeal::Describe(Fields<ProActHeal>& fields) {
    using A = ProActHeal;
    fields.Add<&A::IsHealValuePercent, &A::HealValue, &A::HealType, &A::HealEffectObj>();
}

void ProActHeal::HitAvatarFunction(BasicAvatar& targetAva, Vec3) {
    if (targetAva.IsDead()) return;
    // A flat heal multiplies by 1. A percent heal with HealValue 0.25 and a maximum of 10 gives
    // 2.5, rounded up to 3, so a small positive share still heals one point.
    const float whole = IsHealValuePercent ? float(targetAva.MaxPointsOf(HealType)) : 1;
    const int heal = CeilToInt(HealValue * whole);
    if (heal == 0) return;
    targetAva.BeHealed(Shot(), HealType, heal);
    ShowOn(targetAva, HealEffectObj);
}

void ProActAddBuff::Describe(Fields<ProActAddBuff>& fields) {
    using A = ProActAddBuff;
    fields
        .Add<&A::BuffPre, &A::BuffType, &A::BuffLastTime, &A::BuffEffectValue, &A::BehavLimitType,
             &A::DotBreak, &A::WithMaxLayer, &A::MaxLayer, &A::LayerAdd, &A::Effect_AddComplete>();
}

void ProActAddBuff::HitAvatarFunction(BasicAvatar& targetAva, Vec3) {
    const BuffStacking stacking{.layers = LayerAdd,
                                .maxLayers = WithMaxLayer ? MostLayers() : std::nullopt};
    if (targetAva.PlaceBuff(*BuffPre, Source(), Values(), stacking))
        ShowOn(targetAva, Effect_AddComplete);
}

// What the shot of an automaton sets on fire burns for the player.
SourceRef ProActAddBuff::Source() const {
    const SourceRef shot = Shot();
    BasicAvatar* shooter = shot.AvatarBehind();
    const auto* automata = shooter ? shooter->As<Automata>() : nullptr;
    // A shooter that isn't an Automata, or has no RelativePlayer, leaves the shot itself as the
    // source.
    return automata && automata->RelativePlayer ? *automata->RelativePlayer : shot;
}

BuffValues ProActAddBuff::Values() const {
    switch (BuffType) {
    case BUFF_TYPE::PROPERTY:
        // One layer is fixed here, whatever MaxLayer says.
        return {.effectValue = BuffEffectValue, .duration = BuffLastTime, .maxLayers = 1};
    case BUFF_TYPE::BEHAV_LIM:
        return {.limit = BehavLimitType, .duration = BuffLastTime};
    case BUFF_TYPE::DOT:
        return {.hops = {{BuffEffectValue, DotBreak}},
                .duration = BuffLastTime,
                .maxLayers = WithMaxLayer ? MostLayers() : std::nullopt};
    }
    // A BUFF_TYPE without a case above ends here.
    throw std::logic_error(fmt::format("Type missing! : {}", NameOf(BuffType)));
}

std::optional<int> ProActAddBuff::MostLayers() const {
    const bool isPlayers = Shot().GetProCamp() == BasicProjectile::CampOfProjectile::PlayerPro;
    return isPlayers && BuffType == BUFF_TYPE::DOT
               ? ZoDirovu::Data::BuffPrefabBase::Instance().PlayerHotDotCurMaxSupNum()
               : MaxLayer;
}
