/*
 * Sends a randomly dressed cat past the cafe, from one edge to the other, and destroys it at the
 * far side. The walk is one tween. If ShowcasePlace returns a place, a routine watches the
 * position beside it, pauses the tween there for a snack and resumes it.
 */
#include "game/cafe/cats/extra_cat.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/data/tables/cafe.h"
#include "game/data/tables/showcase.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"

namespace {
const std::vector<std::vector<std::string>> Skins = {
    {"cat/bengal", "cat/tuxedo", "cat/siam", "cat/stripe", "cat/3color", "cat/basic"},
    {"top/hood_black", "top/hood_gray", "top/hood_khaki", "top/jacket_beige", "top/jacket_black", "top/jacket_blue",
     "top/shirts_gray", "top/shirts_pink", "top/shirts_sky_blue", "top/suit_black", "top/suit_brown", "top/suit_gray",
     "top/uniform_green", "top/uniform_red", "top/uniform_yellow"},
    {"pants/cotton_black", "pants/cotton_brown", "pants/cotton_sand", "pants/jean_black", "pants/jean_blue",
     "pants/jean_navy", "pants/slacks_black", "pants/slacks_brown", "pants/slacks_gray", "pants/wide_gray",
     "pants/wide_indigo", "pants/wide_khaki"}};
}  // namespace

void ExtraCat::OnInitialized() {
  WearAnyOf(Skins);
  bool isToRight = Random::Int(0, 2) == 0;
  float speed = static_cast<float>(Random::Real(_catData->SpeedMin, _catData->SpeedMax));
  float line = static_cast<float>(Random::Real(25, 30));
  // Lines from 25 to 30 lie behind the seat line at 20, so passers-by stay behind the guests.
  Object().SetPosition({isToRight ? LeftEdge : RightEdge, 0, line});
  ShowFromSide(isToRight);
  // Not WalkTo, which would end on the seat line. At speed 15, the 90 units take 6 seconds.
  _walk = Object().MoveTo({isToRight ? RightEdge : LeftEdge, 0, line}, (RightEdge - LeftEdge) / speed);
  _walk.Curve(Ease::Linear).OnEnd([self = Ref(this)] {
    if (self) self->Object().Destroy();
  });
  if (auto place = ShowcasePlace()) StartRoutine("Showcase", LookAtShowcase(*place, isToRight));
}

std::optional<float> ExtraCat::ShowcasePlace() const {
  if (StoryManager::Instance()->IsFirstTutorial()) return {};
  auto showcase = Showcase::Get(MainShowcaseOf(SceneControl::CurrentCafeIndex()));  // not the showcase at the bar
  if (!showcase || Random::Int(0, 2) == 0) return {};
  constexpr float opening = 15.5f;  // farther out, walls hide the street
  // A showcase at x 20 makes the cat stop at 15.5.
  return std::clamp(showcase->Object().Position().x, -opening, opening);
}

// The place is at most 15.5 from the middle and the edges are at 45, so the cat gets there before
// its walk ends and destroys it.
Task<> ExtraCat::LookAtShowcase(float place, bool isToRight) {
  constexpr double meal = 3.767;
  while (isToRight ? Object().Position().x < place : Object().Position().x > place) co_await NextFrame();
  // Read on arrival, since the showcase may have changed during the walk. If it is empty, the cat
  // walks on without a pause.
  auto menus = GameLogic::Showcase().MenusInSeatOrder(MainShowcaseOf(SceneControl::CurrentCafeIndex()));
  if (menus.empty()) co_return;
  _isCarryMenu = true;
  _walk.Pause();
  Skeleton().Play(BodyTrack, "Side_Idle", true);
  // Plays the side animations itself, because Cat::EatMenu uses the front ones.
  Skeleton().Play(EatTrack, IsDrink(menus[0]->MenuIndex) ? "Side_Drink" : "Side_Eat");
  Skeleton().RestAfter(EatTrack);
  Skeleton().Play(MenuTrack, "Side_Carry", true);
  ShowMenu(menus[0]->MenuIndex);
  // Counted when the meal begins, not when it ends.
  Saved::User()->AddStatistic(StatId::TreatedCats, 1);
  co_await Seconds(meal);
  // The tween goes on from where it paused, so the whole crossing takes longer by the length of
  // the meal.
  _walk.Resume();
  SpeechBubbleLogic::Instance()->ShowHappyEmojiBubble(Object());
  Skeleton().Play(BodyTrack, "Side_Walk", true);
}
