#pragma once

class Cat;
class ChestReward;
class ExtraCat;
class IngredientTower;
class ManagerMouse;
class SpecialCat;
class VisitorCat;
class WorkerMouse;

// Makes the objects of the cafe. What only one feature makes, it adds to this namespace in a file of its own, and the
// pictures stand in `app/assets/pictures.h`.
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
SceneObject& CreateMenuObject(int menuIndex, float size, float tallest);  // alone before the menu camera
SceneObject* CreateEffect(const std::string& name, SceneObject* parent, vec3 position, float scale = 1);
void CreateScreenEffect(const std::string& name);  // in the middle, over all windows
SceneObject* CreateGamePrefab(const std::string& name, SceneObject* parent);
SceneObject* CreateCollectEffectObject(vec3 position, SceneObject& parent);  // an icon that can fly

Template GetMenuPrefab(int menuIndex);
Timeline GetPlayableAsset(int towerIndex, const std::string& name);  // of a tower: "Work"

}  // namespace ObjectFactory
