/*
 * Writes down what acts on an actor at this moment, one line for each buff, ban and installed
 * passive. WhatItHolds walks through the lists of the actor, adds those that only a player or an
 * enemy has, and leaves the wording to the helpers above it. Nothing is changed or kept, so the
 * text is true only for the moment of the call.
 */
#include "game/range/holdings.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"

#include <fmt/format.h>

// With its parent's, since many a requester is called "Action".
static std::string NameOf(const engine::Identity& requester) {
    // Finds nothing when the requester no longer exists. Both casts then give null as well, which
    // leads to the answer below.
    const engine::Identified* thing = requester.Find();
    const auto* component = dynamic_cast<const engine::Component*>(thing);
    // A requester may be a component, which is named after its object, or a scene object itself.
    const auto* object =
        component ? &component->Object() : dynamic_cast<const engine::SceneObject*>(thing);
    if (!object) return "somebody who is gone";
    return object->Parent() ? object->Parent()->Name() + "/" + object->Name() : object->Name();
}

static std::string Described(const Buff& buff) {
    // Only buffs that end by time have a rest worth telling.
    const std::string rest = buff.DurationType == TypeOfDuration::ByTime
                                 ? fmt::format("{:.1f} s left", buff.RemainTime())
                                 : "until it is removed";
    // Reads like "Name x2, 3.5 s left, by Owner".
    return fmt::format(
        "{} x{}, {}, by {}", buff.SourceBuffPrefab->Name(), buff.CurSuperposTimes, rest,
        buff.MyAvatarOwner ? buff.MyAvatarOwner->Object().Name() : "nobody who lives");
}

static std::string Described(const BasicPassiveAbility& passive) {
    std::string text = passive.Object().Name();
    if (passive.TriggerActionType != TypeOfTriggerAction::Null)
        text += fmt::format(", {}", engine::NameOf(passive.TriggerActionType));
    // PassedCDTime counts upwards: with 1.5 of 5 s passed, this says "ready in 3.5 of 5.0 s".
    // While it cools down, nothing is said of its being at work.
    if (passive.IsInCD)
        return text + fmt::format(", ready in {:.1f} of {:.1f} s",
                                  passive.CurCDTime - passive.PassedCDTime, passive.CurCDTime);
    return text + (passive.IfHasToggledWork ? ", at work" : ", ready");
}

std::string WhatItHolds(BasicAvatar& actor) {
    std::string text = actor.Object().Name() + " holds:";
    const auto add = [&](std::string_view kind, const std::string& line) {
        // The kind is padded to 16 characters, so that the second column lines up.
        text += fmt::format("\n  {:16} {}", kind, line);
    };
    const auto addBans = [&](std::string_view kind, const Kelvane::BanList& bans) {
        // One line for each requester, since a ban lasts until the last of them has withdrawn it.
        for (const engine::Identity& requester : bans.Requesters()) add(kind, NameOf(requester));
    };

    for (const BuffList* held : actor.ListsOfAllKinds())
        for (const Buff& buff : *held) add("buff", Described(buff));

    addBans("may not walk", actor.LimitMovingGOList);
    addBans("may not fire", actor.LimitFireGOList);
    addBans("may not turn", actor.LimitFlipBodyGoList);
    if (const auto* player = actor.As<Player>()) {
        addBans("may not act", player->BanActPermitObjList());
        // Armor and engine may be absent, and their bans with them.
        if (player->ArmorMode()) addBans("no armor skill", player->ArmorMode()->SkillReleaseBans());
        if (player->EngineMode()) addBans("no dash", player->EngineMode()->SkillReleaseBans());
    }
    if (const auto* enemy = actor.As<Enemy>()) addBans("may only wait", enemy->ExeBTMainPartBans());

    for (const auto* passive : actor.Object().FindAllBelow<BasicPassiveAbility>())
        if (passive->InstallState == StateOfInstall::Installed) add("passive", Described(*passive));
    // The colon of the heading is still the last character if no line was added.
    return text.ends_with(':') ? text + " nothing" : text;
}
