// What the classes of buffs allow, but no author can have meant: all templates are searched.

#include "abilities/buffs/duration_buff.h"
#include "abilities/buffs/electric_mark.h"
#include "abilities/buffs/state_buffs.h"
#include "actions/buffs/add_buff.h"
#include "actors/testing/actor_test.h"
#include "data/definitions/definitions.h"

#include <gmock/gmock.h>

namespace {

// Of the class that does the work of such a kind.
bool IsFitFor(Buff& buff, TotalTypeOfBuff kind) {
    using Kind = TotalTypeOfBuff;
    // Null for a buff of another class, so both checks of a lasting kind below fail for it without
    // reading its effect type.
    const auto* lasting = buff.As<DurationBuff>();
    const bool heals =
        lasting && lasting->DurationEffectType == DurationBuff::TypeOfDurationEffect::Healing;
    // Null is the default of BuffTotalType, so a template whose kind was not filled in is
    // reported. There is no default branch; the return after the switch answers for a number
    // outside the enum.
    switch (kind) {
    case Kind::Null:
        return false;
    case Kind::PropertyBuff:
    case Kind::PropertyDebuff:
        return buff.As<PropertyBuff>();
    case Kind::HotBuff:
    case Kind::DotDebuff:
        // Both kinds share one class, so the effect type has to agree as well: a healing buff
        // gives true == true for HotBuff, but true == false for DotDebuff, and is refused.
        return lasting && heals == (kind == Kind::HotBuff);
    case Kind::BehavLimit:
        return buff.As<BehavLimitDebuff>();
    case Kind::SpecialState:
        return buff.As<SpecialStateBuff>();
    case Kind::AdditShield:
        return buff.As<AdditShieldBuff>();
    }
    return false;
}

bool UnderstandsTheValues(Buff& buff, AbActAddOneBuff::TypeOfAddedBuff values) {
    using Values = AbActAddOneBuff::TypeOfAddedBuff;
    // Such a template goes by its own values whoever places it, so the action may be set to any
    // type of values.
    if (!buff.IfGetPropertyFromOwner) return true;
    switch (values) {
    case Values::PropertyNoSup:
    case Values::PropertyWithSup:
        return buff.As<PropertyBuff>();
    case Values::DurationNoSup:
    case Values::DurationWithSup:
        return buff.As<DurationBuff>();
    case Values::SpecialState:
        return buff.As<SpecialStateBuff>();
    case Values::BehavLimit:
        return buff.As<BehavLimitDebuff>();
    case Values::ExtraShield:
        return buff.As<AdditShieldBuff>();
    }
    return false;
}

// Gathers a line for each broken rule instead of asserting at once, so that one test can demand an
// empty list of the game's templates and the other can look for a certain reason in a spoiled
// copy.
std::vector<std::string> BuffTrapsIn(const engine::SceneObject& root) {
    std::vector<std::string> found;
    const auto need = [&](bool holds, const engine::Component& where, std::string_view reason) {
        if (!holds)
            found.push_back(fmt::format("{}, {}: {}", root.Name(), where.Object().Name(), reason));
    };

    for (Buff* buff : root.FindAllBelow<Buff>()) {
        // A sleeping child is a template of its own, as in an enhancement.
        need(buff == root.Find<Buff>() || !buff->Object().ActiveSelf(), *buff,
             "a template is one buff, on its root");
        need(IsFitFor(*buff, buff->BuffTotalType), *buff, "its kind is not that of its class");
        // The buff sits on the root, so its sprite needs another object that can be hidden without
        // putting the buff to sleep.
        need(!buff->MySpriteRenderer || &buff->MySpriteRenderer->Object() != &root, *buff,
             "hiding its sprite would switch the buff off");
        need(buff->VisionEffectWay != Buff::WayOfVisionEffect::ControlByAvatar ||
                 buff->BuffTotalType == TotalTypeOfBuff::DotDebuff || buff->As<ShutDownBuff>() ||
                 buff->As<SpecialStateBuff>(),
             *buff, "no actor shows a buff of this kind");
    }
    // A mark is found by its trigger collider, layer and tag, and these have to be on the root
    // itself. The null check comes first, since a missing checker is to be reported, not followed.
    if (const auto* mark = root.Find<ElectricMark>()) {
        using namespace Defination::LayerNTagDef;
        const engine::Collider* checker = mark->m_NearByChecker.Get();
        need(checker && &checker->Object() == &root && checker->IsTrigger() &&
                 root.Layer() == IEffectObjArea && root.Tag() == Tag_ElectricMark,
             *mark, "other marks cannot find it");
    }
    for (const auto* action : root.FindAllBelow<AbActAddOneBuff>()) {
        if (!action->RelativeBuffPre) continue; // a parent, or one that is given its buff by code
        Buff* buff = action->RelativeBuffPre->Find<Buff>();
        // A prefab without a buff on its root ends up here too, under the same reason.
        need(buff && UnderstandsTheValues(*buff, action->AddedBuffType), *action,
             "its buff takes other values than it gives");
        const auto* property = buff ? buff->As<PropertyBuff>() : nullptr;
        // A missing property is charged to the action, not to the template: Bonus has none by
        // itself and passes until an action places it.
        need(!property || property->PropertyType != TypeOfProperty::Null, *action,
             "its buff changes no property");
    }
    return found;
}

struct BuffAuthoringTest : ActorTest {};

TEST_F(BuffAuthoringTest, NoTemplateOfTheGameFallsIntoATrap) {
    for (const engine::Template* each : engine::Catalogue::Get().WithLabels<engine::Template>({}))
        EXPECT_THAT(BuffTrapsIn(each->Root()), testing::IsEmpty()) << each->Key();
}

TEST_F(BuffAuthoringTest, EachTrapIsFoundInABuffThatWasSpoiled) {
    const struct {
        const char* buff;
        void (*spoil)(Buff&);
        const char* reason;
    } cases[] = {
        {"Repair", [](Buff& b) { b.BuffTotalType = TotalTypeOfBuff::DotDebuff; }, "its kind"},
        {"Chill", [](Buff& b) { b.VisionEffectWay = Buff::WayOfVisionEffect::ControlByAvatar; },
         "no actor shows"},
        {"Freeze", [](Buff& b) { b.MySpriteRenderer = &b.Object().Add<engine::SpriteRenderer>(); },
         "switch the buff off"},
        {"Mark", [](Buff& b) { b.Object().SetLayer(0); }, "cannot find it"},
        {"Freeze", [](Buff& b) { b.Object().Add<AbActAddOneBuff>().RelativeBuffPre = &b.Object(); },
         "other values"},
        {"Bonus", [](Buff& b) { b.Object().Add<AbActAddOneBuff>().RelativeBuffPre = &b.Object(); },
         "no property"},
    };
    for (const auto& [buff, spoil, reason] : cases) {
        // A copy takes the damage, for Freeze is spoiled twice in different ways and its shared
        // template must stay whole for the second.
        engine::SceneObject& copy =
            engine::Instantiate(SharedBuff(buff), &engine::SceneObject::Templates());
        spoil(*copy.Find<Buff>());
        // ElementsAre wants exactly one line, so a spoiling may break one rule and has to keep the
        // others.
        EXPECT_THAT(BuffTrapsIn(copy), testing::ElementsAre(testing::HasSubstr(reason))) << buff;
    }
}

} // namespace
