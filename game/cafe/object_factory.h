#pragma once

class Cat;
class ChestReward;
class ExtraCat;
class IngredientTower;
class ManagerMouse;
class SpecialCat;
class VisitorCat;
class WorkerMouse;

// Creates the objects of the cafe. Features add functions for their own objects to this namespace, in their own files.
// Functions for pictures are in `app/assets/pictures.h`.
namespace ObjectFactory {

VisitorCat& CreateVisitorCat();
ExtraCat& CreateExtraCat();
SpecialCat& CreateSpecialCat(int catIndex);
WorkerMouse& CreateWorkerMouse(IngredientTower& tower, bool isInvited);
void ColorFur(SceneObject& mouse, Rgba color);
ManagerMouse* CreateManagerMouse(int managerIndex);
SceneObject& CreateTowerObject(int towerIndex, SceneObject& seat);
SceneObject& CreateIngredientObject(int ingredientIndex, SceneObject& parent);
SceneObject& CreateMenuModel(int menuIndex, SceneObject& parent);
SceneObject& CreateMenuObject(int menuIndex, float size, float tallest);  // alone in front of the menu camera
SceneObject* CreateEffect(const std::string& name, SceneObject* parent, vec3 position, float scale = 1);
void CreateScreenEffect(const std::string& name);  // in the middle, over all windows
SceneObject* CreateGamePrefab(const std::string& name, SceneObject* parent);
SceneObject* CreateCollectEffectObject(vec3 position, SceneObject& parent);  // an icon that can fly

Template GetMenuPrefab(int menuIndex);
Timeline GetPlayableAsset(int towerIndex, const std::string& name);  // such as "Work"

}  // namespace ObjectFactory
