#pragma once

#include "game/data/items/content.h"
#include "game/ui/badge_type.h"

// The steps of which the guides of main quests, missions and sudden quests are made. A ring or an arrow stays for the
// seconds given, or without them until all go.
namespace QuestGuide {

constexpr double Moment = 4;  // seconds that a ring stays after a guide was asked for

bool HasBadge(BadgeType type);
Task<bool> Reach(int cafeIndex);  // travels there, if need be, and waits for the camera; false: it was not possible

// ---- pointing; at what is not there, at nothing
void PointAt(const std::string& path, double seconds = 0);  // "Window/Name/#2", as in a GuideSpot
void PointAtFloor(const SceneObject& object, double seconds = 0);
void PointAtBar();  // while a guest waits there
void PointAtSuddenQuest();
void PointAtLazyWorkers();

// ---- what there is to point at
std::vector<SceneObject*> TowersWithCheese();
std::vector<SceneObject*> LazyWorkers();

// ---- whole guides, from the home screen. Each tells why, when it has nothing to show
void ShowBar();
void ShowCheese();
void ShowHiring();
void ShowTipBox();
void ShowCheeseBox();
void ShowSuddenQuest();
void ShowLazyWorkers();

// ---- why there is nothing to show
bool CheckUnlocked(ContentType content);  // false: it has told at which fame the content opens
void TellMissingTower(int towerIndex);

}  // namespace QuestGuide
