#pragma once

namespace engine {
class SceneObject;
}

void AddTablesForRunPages(); // with the scene, so that the start of the program loads them

// The windows of a run, filled with what has the longest words in the present language.
void BuildArmsDealerPage(engine::SceneObject& page);
void BuildMechaSellerPage(engine::SceneObject& page);
void BuildWorkshopPage(engine::SceneObject& page);
void BuildNatureAbilitiesPage(engine::SceneObject& page);
void BuildAcquiredAbilitiesPage(engine::SceneObject& page);
void BuildDroppedEquipmentPage(engine::SceneObject& page);
void BuildAbilityOfferPage(engine::SceneObject& page);
void BuildPreserveAbilityPage(engine::SceneObject& page);
void BuildPresentsPage(engine::SceneObject& page);
void BuildModulesPage(engine::SceneObject& page);
void BuildDefeatPage(engine::SceneObject& page);
void BuildVictoryPage(engine::SceneObject& page);
