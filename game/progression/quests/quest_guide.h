#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/quest.h"
#include "game/foundation/announced.h"

using DataTable::MainQuestType;
using DataTable::OnboardingMission;

enum class QuestPlace { CurrentCafe, NotFirstCafe, SecondCafe };

// A step that takes the row of the quest, or needs nothing.
template <class Quest>
struct QuestStep : std::function<void(const Quest&)> {
  QuestStep() = default;
  QuestStep(std::invocable<const Quest&> auto step) : std::function<void(const Quest&)>(step) {}
  QuestStep(std::invocable auto step) : QuestStep([=](const Quest&) { step(); }) {}
};

namespace QuestGuide {
std::string WhyLocked(ContentType content);  // at which fame it opens, or "" when it is open
}

// How the player gets from a quest to where it is done. The feature that stands there announces it:
// ANNOUNCE(QuestWay{.Type = MainQuestType::OpenCafe, .Content = ContentType::WorldMap, .Lead = OpenWorldMap});
template <class Quest>
struct QuestWayOf {
  decltype(Quest::QuestType) Type;
  std::optional<ContentType> Content = {};     // that has to be open
  std::string (*WhyNot)() = nullptr;           // what else is in the way, or ""; the player is told, and stays
  QuestStep<Quest> Lead = {};                  // when asked, from the home screen
  QuestStep<Quest> Hint = {};                  // unasked, to beginners with a main quest: it only points
  QuestStep<Quest> Prepare = {};               // when a main quest follows another one
  QuestPlace Place = QuestPlace::CurrentCafe;  // for missions, which travel there first

  std::string WhyLocked() const { return Content ? QuestGuide::WhyLocked(*Content) : ""; }
  static const QuestWayOf* Find(decltype(Quest::QuestType) type) {  // or none
    auto& ways = Announced<QuestWayOf>();
    auto way = std::ranges::find(ways, type, &QuestWayOf::Type);
    return way == ways.end() ? nullptr : &*way;
  }
};
using QuestWay = QuestWayOf<DataTable::MainQuest>;
using MissionWay = QuestWayOf<DataTable::OnboardingQuest>;

// The steps that ways share. A ring or an arrow stays for the seconds given, or without them until all go.
namespace QuestGuide {

constexpr double Moment = 4;  // seconds that a ring stays after a guide was asked for
constexpr double Glance = 2;  // the same in a window

void PointAt(const std::string& path, double seconds = 0);  // "Window/Name/#2", as in a GuideSpot; or at nothing
void PointAtFloor(SceneObject& object, double seconds = 0);
void Soon(Action point);  // when the window has come
void PointSoonAt(const std::string& path, double seconds = Glance);

void TellMissingTower(int towerIndex);

Task<bool> Reach(int cafeIndex);  // travels there, if need be, and waits for the camera; false: it was not possible
bool IsCameraAtRest();            // also after what was in focus

}  // namespace QuestGuide
