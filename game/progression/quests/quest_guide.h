#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/onboarding_quest.h"
#include "game/data/tables/quest.h"
#include "game/foundation/announced.h"

using DataTable::MainQuestType;
using DataTable::OnboardingMission;

enum class QuestPlace { CurrentCafe, NotFirstCafe, SecondCafe };

// A step is a function that takes the row of the quest, or no argument.
template <class Quest>
struct QuestStep : std::function<void(const Quest&)> {
  QuestStep() = default;
  QuestStep(std::invocable<const Quest&> auto step) : std::function<void(const Quest&)>(step) {}
  QuestStep(std::invocable auto step) : QuestStep([=](const Quest&) { step(); }) {}
};

namespace QuestGuide {
std::string WhyLocked(ContentType content);    // the fame at which it opens, or "" if it is open
std::string OpensAt(int cafeIndex, int fame);  // in words
}  // namespace QuestGuide

// Leads the player from a quest to the place where it is done. The feature at that place announces it:
// ANNOUNCE(QuestWay{.Type = MainQuestType::OpenCafe, .Content = ContentType::WorldMap, .Lead = OpenWorldMap});
template <class Quest>
struct QuestWayOf {
  decltype(Quest::QuestType) Type;
  std::optional<ContentType> Content = {};     // must be unlocked
  std::string (*OpensLater)() = nullptr;       // if that is not enough: when it opens, or ""
  std::string (*WhyNot)() = nullptr;           // another obstacle, or ""; the player is told, and stays
  QuestStep<Quest> Lead = {};                  // when the player asks, from the home screen
  QuestStep<Quest> Hint = {};                  // a hint for beginners with a main quest: it only points
  QuestStep<Quest> Prepare = {};               // just before a main quest follows another one
  QuestPlace Place = QuestPlace::CurrentCafe;  // for missions: the player travels there first

  std::string WhyLocked() const {
    auto later = OpensLater ? OpensLater() : "";
    return later.empty() && Content ? QuestGuide::WhyLocked(*Content) : later;
  }
  static const QuestWayOf* Find(decltype(Quest::QuestType) type) {  // or null
    auto& ways = Announced<QuestWayOf>();
    auto way = std::ranges::find(ways, type, &QuestWayOf::Type);
    return way == ways.end() ? nullptr : &*way;
  }
};
using QuestWay = QuestWayOf<DataTable::MainQuest>;
using MissionWay = QuestWayOf<DataTable::OnboardingQuest>;

// Steps that several ways share. A ring or arrow stays for the given seconds, or with 0 until all guides are removed.
namespace QuestGuide {

constexpr double Moment = 4;  // seconds that a ring stays when the player asked for a guide
constexpr double Glance = 2;  // the same in a window

void PointAt(const std::string& path, double seconds = 0);  // "Window/Name/#2", as in a GuideSpot; if it is there
void PointAtFloor(SceneObject& object, double seconds = 0);
void Soon(Action point);  // after a second, when the window has opened
void PointSoonAt(const std::string& path, double seconds = Glance);

void TellMissingTower(int towerIndex);

Task<bool> Reach(int cafeIndex);  // travels there if necessary, and waits for the camera; false if it failed
bool IsCameraAtRest();            // not while it returns from focus mode

}  // namespace QuestGuide
