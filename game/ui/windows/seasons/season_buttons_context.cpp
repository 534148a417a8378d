// The home screen's buttons to the seasons that are running.
#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/foundation/announced.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/ui/time_texts.h"
#include "game/ui/windows/home/home_part_context.h"

// The button of one season. It renews its time and notification mark every second, and doesn't
// travel itself: a press raises OnPressed with the season's index, and the context that made the
// cell decides what happens.
class SeasonButtonCellContext : public Context {
 public:
  Event<int> OnPressed;
  Property<Picture> SeasonIcon;
  Property<std::string> SeasonalRemainTime;
  Property<bool> HasNotification;
  const int SeasonIndex;

  explicit SeasonButtonCellContext(int seasonIndex)
      : SeasonIcon(ObjectFactory::GetSeasonalEventIcon(seasonIndex)), SeasonIndex(seasonIndex) {}
  void Initialize() override {
    EverySecond([this] { Refresh(); });  // its missions can progress while the player is in the cafe
  }
  void PressButton() { OnPressed.Raise(SeasonIndex); }

 private:
  void Refresh() {
    SeasonalRemainTime.Set(DaysOrHoursOf(GameLogic::SeasonalEvent().GetRemainSeasonTime(SeasonIndex)));
    HasNotification.Set(GameLogic::SeasonalEvent().HasAnythingToClaim(SeasonIndex));
  }
};
FIELDS(SeasonButtonCellContext, SeasonIcon, SeasonalRemainTime, HasNotification, PressButton)

class SeasonButtonsContext : public HomePartContext {
 public:
  Collection<SeasonButtonCellContext> SeasonButtonCells;
  Property<bool> IsSeasonalEventActive;

  void Initialize() override {
    HomePartContext::Initialize();
    // The set of buttons changes only through Refresh, so a season that starts or ends has to
    // trigger it.
    Listen(GameLogic::SeasonalEvent().OnSeasonsChanged, &SeasonButtonsContext::Refresh);
  }
  void Dispose() override {
    DisposeAll(SeasonButtonCells);
    HomePartContext::Dispose();
  }

 private:
  void Refresh() override {
    DisposeAll(SeasonButtonCells);
    // While the part is locked no cells are made, which also turns IsSeasonalEventActive off
    // below.
    if (IsUnlocked.Get())
      for (int season : GameLogic::SeasonalEvent().GetValidCurrentSeasonIndexes()) {
        auto cell = Make<SeasonButtonCellContext>(season);
        Listen(cell->OnPressed, &SeasonButtonsContext::Enter);
        SeasonButtonCells.Add(cell);
      }
    IsSeasonalEventActive.Set(SeasonButtonCells.Count() > 0);
  }
  void Enter(int season) {
    // A press is dropped while a journey has begun, while any scene change is under way, or when
    // the season has ended since its button was made.
    if (_travel || SceneControl::IsSceneMoving() || !GameLogic::SeasonalEvent().IsSeasonRunning(season)) return;
    // Set before the scene changes, because the season's windows read this index to know which
    // season they show.
    GameLogic::SeasonalEvent().SetCurrentEnteredSeasonIndex(season);
    _travel = StartRoutine(Travel(season));
  }
  static Task<> Travel(int season) { co_await SceneControl::ChangeToSeasonalEventScene(season); }

  // Doubles as the lock in Enter against a second press.
  Routine _travel;
};
FIELDS(SeasonButtonsContext, SeasonButtonCells, IsSeasonalEventActive)

ANNOUNCE(HomePart{
    .Layout = "season_buttons", .Place = HomePlace::Top, .Order = 10, .Content = ContentType::SeasonalEvent});
