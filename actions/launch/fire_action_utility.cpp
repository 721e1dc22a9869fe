/*
 * Builds shot templates from rows of the projectile table and adds the table's trigger conditions
 * to actions. Finished templates are children of the level's inactive node, which doubles as the
 * cache: a request searches there first and assembles a new one only if none fits.
 */
#include "actions/launch/fire_action_utility.h"

#include "abilities/ability_action.h"
#include "engine/templates.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/pro_shell.h"
#include "projectiles/table/projectile_data.h"

#include <array>

const ProjectileModel& FireActionUtility::RowOf(int id) {
    const ProjectileModel* row = ProjectileData::GetData(id);
    if (!row) throw std::runtime_error(fmt::format("CANT CATCH PRO WITH ID : {0}", id));
    return *row;
}

engine::SceneObject& FireActionUtility::SpawnProByTemplate(const ProjectileModel& row,
                                                           float weaponHeatIncreas,
                                                           float weaponCritChance) {
    const std::string name = std::to_string(row.ID);
    const auto* logic = row.LogicPrefab ? row.LogicPrefab->Find<BasicProjectile>() : nullptr;
    const auto* shell = row.ShellPrefab ? row.ShellPrefab->Find<ProShell>() : nullptr;
    if (!logic || !shell) throw std::runtime_error("Projectile " + name + " lacks logic or shell");

    // The template stores this sum, not the weapon's share, so the search has to compare against
    // the sum as well.
    const float critChance = logic->ExtraOriCritChance + weaponCritChance;
    engine::SceneObject& shelf = MainLevelScene::UnactiveNode();
    // The row's ID alone isn't enough for a match. Two weapons with different heat or crit values
    // need templates of their own, or one would fire with the other's bonuses.
    for (engine::SceneObject* kept : shelf.Children()) {
        const auto* shot = kept->Name() == name ? kept->Find<BasicProjectile>() : nullptr;
        if (shot && shot->ExtraOriHeatIncreaseV == weaponHeatIncreas &&
            shot->ExtraOriCritChance == critChance)
            return *kept;
    }

    BasicProjectile& shot = Instantiate(*logic, &shelf);
    shot.AssembleShellAndLogic(Instantiate(*shell, &shelf), row, weaponHeatIncreas);
    shot.ExtraOriCritChance = critChance;
    // The name is the key that the search above looks for; without it each request would assemble
    // another template.
    shot.Object().SetName(name);
    return shot.Object();
}

void FireActionUtility::AddCondition(BasicAbAction& action,
                                     LaunchActData::TRIGGER_CONDITION_FOR_PRO condition) {
    // Indexed by the condition's number, so the order here has to follow the enumeration. A number
    // past the end makes at() throw.
    static constexpr std::array k_classes = {
        "WeaponMustOH",      "WeaponMustNonOH", "WeaponMustOverHeat", "WeaponChargeComplete",
        "NotOverheatProHit", "OverheatProHit",  "ProIsCharged"};
    const engine::ClassInfo& type = *engine::FindClass(k_classes.at(size_t(condition)));
    AbActCondition& added = *action.Object().Add(type).As<AbActCondition>();
    action.ConditionsList.push_back(&added);
    if (action.RelativeAb) added.Init(action); // otherwise its binding is still to come
}
