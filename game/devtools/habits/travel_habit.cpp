#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/cafe_map.h"
#include "game/devtools/habits/tasks.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/grown_floor.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_container_context.h"

namespace {

// Plays in the newest cafe or, once that is renovated and complete, in the one with the lowest towers. Every few hours
// it first visits another cafe that has something to do: room for a tower, a cat's order, or another renovation. Every
// second visit goes to the cafe that the newest one's quest asks to build in.
// It reads the cats' news before it leaves, because their stories would take it away again.
class TravelHabit : public Habit {
 public:
  TravelHabit() {
    Handle(WindowName::WorldMap, [this] { return PlayOnMap(); });
  }

  void Watch() override {
    int here = SceneControl::CurrentCafeIndex();
    _touchesHere = std::exchange(_here, here) == here ? _touchesHere + 1 : 0;
  }

  bool PlayAtHome() override {
    int home = HomeCafe();
    if (_here != home) return !IsBusyHere() && GoTo(home);
    auto cafe = OtherCafeThatWaits(home);
    return cafe && !NotificationContainerContext::IsActive(BadgeType::CatBook) &&
           _visits.Try([&] { return GoTo(*cafe); });
  }

 private:
  static constexpr int LongestVisit = static_cast<int>(4 * 60 / Pause);  // touches

  static int NewestCafe() {
    int newest = 0;
    for (auto& cafe : Saved::Cafes()->CafeModelDict) newest = std::max(newest, cafe.Index);
    return newest;
  }

  int HomeCafe() {
    int newest = NewestCafe();
    bool isDone = GameLogic::Cafe().GetPrestigeCount(newest) > 0 && !GrownFloor::NextTower(newest) &&
                  Saved::Quests()->GetMainQuestCollected(newest);
    if (!isDone) return newest;
    _moves.Try([&] {
      auto levels = [](int cafe) { return GameLogic::Cafe().CalculateTowerLevelOverall(cafe); };
      _lateHome = std::ranges::min(std::views::iota(1, newest + 1), {}, levels);
      return true;
    });
    return _lateHome;
  }

  static bool IsWaiting(int cafe) {
    return GrownFloor::NextTower(cafe) || !Saved::Quests()->GetSpecialOrderQuest(cafe).empty() ||
           GameLogic::Cafe().CanPrestige(cafe);
  }

  static int CafeOfQuest() {
    int newest = NewestCafe();
    auto index = Saved::Quests()->MainQuestIndexDict.Find(newest);
    auto quest = index ? DataContainer::Instance()->GetMainQuest(*index) : nullptr;
    if (!quest || quest->QuestType != MainQuestType::BuildTower) return newest;
    int cafe = quest->Condition_0, tower = quest->Condition_1, copy = quest->Condition_2;
    return Saved::Towers()->HasTower(tower, cafe, copy) ? newest : cafe;
  }

  // The cafes take turns.
  std::optional<int> OtherCafeThatWaits(int home) const {
    int all = NewestCafe() + 1, wanted = CafeOfQuest();
    if (wanted != home && IsWaiting(wanted) && !_wasForQuest) return wanted;
    for (int step = 1; step <= all; step++)
      if (int cafe = (_lastVisited + step) % all; cafe != home && IsWaiting(cafe)) return cafe;
    return std::nullopt;
  }

  bool IsBusyHere() const { return _touchesHere < LongestVisit && (IsWaiting(_here) || Tasks::HasWorkHere()); }

  bool GoTo(int cafe) {
    _wanted = cafe;
    if (cafe != HomeCafe()) {
      _wasForQuest = !_wasForQuest && cafe == CafeOfQuest();
      if (!_wasForQuest) _lastVisited = cafe;
    }
    return Finger::Press("Home/MainQuest/Elsewhere") || Finger::Press("Home/WorldButton/Button");
  }

  // Also moves to a cafe that was just bought.
  bool PlayOnMap() {
    int cafe = _wanted.value_or(NewestCafe());
    if (cafe == _here) return false;
    if (CafeMap::Select(cafe)) return true;
    _wanted.reset();
    return Finger::Press("WorldMap/Panel/Move");
  }

  NowAndThen _visits{std::chrono::hours(3)};
  NowAndThen _moves{std::chrono::hours(3)};  // not whenever another cafe has become the lowest
  std::optional<int> _wanted;
  bool _wasForQuest = false;  // the last visit, which then does not count as a turn
  int _lastVisited = 0;
  int _lateHome = 0;
  int _here = 0;
  int _touchesHere = 0;
};
HABIT(TravelHabit)

}  // namespace
