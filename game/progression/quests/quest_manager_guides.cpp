/*
 * Starts guides on request and shows hints to beginners on the home screen. A request looks up the
 * way announced for the quest's type, checks for obstacles, and then runs its Lead step; for a
 * mission, a routine first closes windows and travels to the right cafe. Hints run in two named
 * routines that ResetNoInputTime stops and starts again. Both watch the number of guides on the
 * screen, so that they add none while another is showing.
 */
#include "game/app/scenes/scene_control.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/quests/quest_on_show.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"

// Leads players to their main quests and missions when they ask, and gives hints to beginners. The features announce
// the ways, see quest_guide.h.

using namespace QuestGuide;

namespace {

constexpr int FirstWaterTowerQuest = 1004;

template <class Way>
int CafeOf(const Way& way) {
  constexpr int secondCafe = 1;
  int here = SceneControl::CurrentCafeIndex();
  // From cafe 0, NotFirstCafe leads to cafe 1, while a player in cafe 3 stays there. SecondCafe
  // leads to cafe 1 from everywhere.
  bool mustTravel = way.Place == QuestPlace::SecondCafe || (way.Place == QuestPlace::NotFirstCafe && here == 0);
  return mustTravel ? secondCafe : here;
}

// If the way is blocked, tells the player why. Obstacles in another cafe show only there.
template <class Way>
bool IsOpen(const Way* way) {
  if (!way) return false;
  // A lock is reported before any other obstacle, so the player sees one message at most.
  auto hindrance = way->WhyLocked();
  bool isHere = CafeOf(*way) == SceneControl::CurrentCafeIndex();
  if (hindrance.empty() && way->WhyNot && isHere) hindrance = way->WhyNot();
  if (!hindrance.empty()) ContextControl::ToastSystemMessage(hindrance);
  return hindrance.empty();
}

// The routine keeps only pointers, so the mission's row has to outlive the journey.
Task<> Follow(const MissionWay* way, const DataTable::OnboardingQuest* mission) {
  UINavigation::PopUntil(WindowName::Home);
  if (co_await Reach(CafeOf(*way))) way->Lead(*mission);
}

}  // namespace

bool QuestManager::BeginGuideCoolDown() {
  constexpr double pause = 0.5;
  // The exchange sets the flag and tells whether it was set already, so a second tap within the
  // half second is refused without prolonging the pause.
  if (std::exchange(_isGuidePausing, true)) return false;
  After(Seconds(pause), [this] { _isGuidePausing = false; });
  return true;
}

void QuestManager::StartQuestGuide() {
  auto quest = _isMainQuestCompleted ? nullptr : QuestOnShow::Get();
  if (!quest || !BeginGuideCoolDown()) return;
  auto way = QuestWay::Find(quest->QuestType);
  if (IsOpen(way)) way->Lead(*quest);
}

void QuestManager::StartOnboardingQuestGuide(const DataTable::OnboardingQuest& mission) {
  // The cool-down is asked last because asking starts it: a cleared mission or a running guide
  // must not use it up.
  if (IsOnboardingQuestMissionCleared(mission.QuestIndex) || _guiding || !BeginGuideCoolDown()) return;
  auto way = MissionWay::Find(mission.QuestType);
  if (IsOpen(way)) _guiding = StartRoutine(Follow(way, &mission));
}

void QuestManager::PointAtQuest() const {
  if (!_mainQuest) return;
  if (_isMainQuestCompleted)
    PointAt("Home/CenterTopLayout/MainQuest");
  else if (auto way = QuestWay::Find(_mainQuest->QuestType); way && way->Hint)
    way->Hint(*_mainQuest);
}

// ---- hints for idle beginners

bool QuestManager::IsGuideRequired() const {
  constexpr int firstQuests = 2, beginnerStars = 2;
  auto second = Saved::Cafes()->CafeModelDict.Find(1);
  return !second || PlaceOfMainQuest(Saved::Quests()->GetMainQuestIndex()) < firstQuests ||
         second->CalculateFameMedalIndex() < beginnerStars;
}

// Everything is stopped before the check, so a player who has just outgrown the hints also loses
// those on the screen.
void QuestManager::ResetNoInputTime() {
  ContextControl::DestroyAllHighlightGuide();
  StopRoutine("Hints");
  StopRoutine("FirstWaterTower");
  if (!IsGuideRequired()) return;
  StartRoutine("FirstWaterTower", FirstWaterTowerGuideRoutine());
  StartRoutine("Hints", ShowHintsWhenIdle());
}

// This hint does not wait until the player is idle: it shows whenever the player can afford the tower.
Task<> QuestManager::FirstWaterTowerGuideRoutine() {
  co_await Seconds(1);
  if (!_mainQuest || _mainQuest->QuestIndex != FirstWaterTowerQuest || _isMainQuestCompleted) co_return;
  for (bool isPointing = false; UINavigation::IsCurrent(WindowName::Home); co_await NextFrame()) {
    bool canBuild = NotificationContainerContext::IsActive(BadgeType::Facility);
    if (canBuild && ContextControl::HighlightGuideCount() == 0) PointAtQuest();
    // isPointing holds the value of the previous frame, so the guides are removed once, when the
    // tower stops being affordable.
    if (std::exchange(isPointing, canBuild) && !canBuild) ContextControl::DestroyAllHighlightGuide();
  }
  ContextControl::DestroyAllHighlightGuide();
}

Task<> QuestManager::ShowHintsWhenIdle() {
  constexpr double shown = 10;
  constexpr int fewTowers = 8;
  bool isPointing = false;  // other guides are left alone
  for (double idle = 0; UINavigation::IsCurrent(WindowName::Home); co_await NextFrame()) {
    bool isNew = Saved::Towers()->TowerModelDict.Count() <= fewTowers;
    bool isIdle = Input::Touches().empty() && !SceneControl::IsSceneMoving();  // home opens before a journey ends
    // The time falls back to 0 on a touch, during a journey, or after 10 seconds. With 8 towers or
    // fewer the hint thus shows from about second 1 to 10, with more from 5 to 10, and then the
    // wait begins again.
    idle = isIdle && idle < shown ? idle + Clock::Delta() : 0;
    if (idle == 0 && std::exchange(isPointing, false)) ContextControl::DestroyAllHighlightGuide();
    if (idle <= (isNew ? 1 : 5) || ContextControl::HighlightGuideCount() > 0) continue;
    PointAtQuest();
    // The quest may have no hint, or its target may not be there, so the count tells whether a
    // guide really appeared.
    isPointing = ContextControl::HighlightGuideCount() > 0;
  }
  if (isPointing) ContextControl::DestroyAllHighlightGuide();
}
