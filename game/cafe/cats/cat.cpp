/*
 * Dresses a cat, walks it along the seat line and shows what it carries, with one skeleton track
 * for each thing that moves. Initialize looks up the data and leaves the entrance to OnInitialized
 * of the derived class. The view, "Side" or "Front", is shared state: ShowFromSide and
 * ShowFromFront set it, and the names of the umbrella and menu animations start with it. Leave
 * ends whatever the cat was doing and destroys it at the right edge.
 */
#include "game/cafe/cats/cat.h"

#include "game/app/services/sound_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"

void Cat::Initialize(int catIndex) {
  _catData = DataContainer::Instance()->CatDict.Find(catIndex);
  if (!_catData) throw std::runtime_error(fmt::format("Can't find cat with index {}", catIndex));
  if (!Object().Get<engine::Skeleton>()) Object().Add<engine::Skeleton>().Set = "Cat";
  // Rain may change before any view is shown. The animation name would then lack its first half,
  // so the umbrella waits for the first view.
  Listen(*ColorController::OnRainChanged, [this] {
    if (!_view.empty()) ShowUmbrella();
  });
  // Last, because the derived classes read _catData and dress the skeleton here.
  OnInitialized();
}

void Cat::WearAnyOf(const std::vector<std::vector<std::string>>& groups) {
  std::vector<std::string> skins;
  for (auto& group : groups) skins.push_back(AnyOf(group));
  Skeleton().Wear(skins);
}

// Past another cat it walks closer to the bar, so that it stays in front, whatever they carry.
Tween Cat::WalkTo(float x, double seconds, bool isPastAnother) {
  // The two offsets fit a walk to the right. From x -45 to 6 on the seat line, the cat passes
  // (-41, 17) and (2, 17) in x and z, then ends at (6, 20).
  constexpr float closer = 3, step = 4;
  auto begin = Object().Position();
  vec3 end(x, 0, SeatLine);
  std::vector<vec3> way{end};
  if (isPastAnother) way = {begin + vec3(step, 0, -closer), end + vec3(-step, 0, -closer), end};
  return Object().MoveAlong(way, seconds).Curve(Ease::Linear);
}

void Cat::ShowFromSide(bool isToRight) {
  Object().LocalScale.x = isToRight ? 1 : -1;  // mirrored, so that its face is visible in both directions
  Skeleton().Play(BodyTrack, "Side_Walk", true);
  ShowWhatItHolds("Side");
}
void Cat::ShowFromFront() {
  constexpr double turning = 0.15;
  // The view is checked again after the delay, since a cat that has turned to its side meanwhile
  // must keep its mirroring.
  After(Seconds(turning), [this] {  // before that, it would look the other way for a moment
    if (_view == "Front") Object().LocalScale.x = 1;
  });
  Skeleton().Play(BodyTrack, "Front_Idle", true);
  ShowWhatItHolds("Front");
  SetEmotion(CatEmotion::None);
}
void Cat::ShowWhatItHolds(const std::string& view) {
  // Set before the two calls below, which build names such as "Side_Carry" from it.
  _view = view;
  Hold(MenuTrack, "_Carry", _isCarryMenu);
  ShowUmbrella();
}
void Cat::ShowUmbrella() { Hold(UmbrellaTrack, "_Rain", ColorController::IsRaining()); }
void Cat::Hold(int track, const std::string& animation, bool isHeld) {
  if (isHeld)
    Skeleton().Play(track, _view + animation, true);
  else
    Skeleton().Rest(track);
}

void Cat::SetEmotion(CatEmotion emotion) {
  // These four have no eyes of their own here and share "Front_EyeIdle", while Smile gives
  // "Front_EyeSmile".
  bool hasEyes = emotion != CatEmotion::None && emotion != CatEmotion::Thinking && emotion != CatEmotion::Confident &&
                 emotion != CatEmotion::Taste;
  Skeleton().Play(EyesTrack, "Front_Eye" + (hasEyes ? EnumName(emotion) : "Idle"), true);
}
void Cat::Talk() {
  // Ignored from the side, and while the mouth is still busy, so that quick calls do not restart
  // the animation.
  if (!Skeleton().Current(BodyTrack).starts_with("Front") || !Skeleton().Current(MouthTrack).empty()) return;
  Skeleton().Play(MouthTrack, "Front_MouthTalk");
  Skeleton().RestAfter(MouthTrack, 0.1);
}

void Cat::ShowMenu(int menuIndex) {
  // Both paws get the model, so that turning the cat needs no new one. What they held before is
  // destroyed first.
  for (auto name : {"Menu_Front", "Menu_Side"}) {
    auto& paws = *Object().Find(name);
    if (auto before = paws.Child(0)) before->Destroy();
    ObjectFactory::CreateMenuModel(menuIndex, paws).Find("MenuTray")->SetActive(false);
  }
}
bool Cat::IsDrink(int menuIndex) {
  auto recipe = DataContainer::Instance()->RecipeDict.Find(menuIndex);
  // An unknown recipe counts as a drink.
  return !recipe || recipe->Type == DataTable::RecipeType::Drink;
}
void Cat::CarryMenu(int menuIndex) {
  // Keeps the menu in its paws when the view changes later. The animation below is the front one
  // whatever the view.
  _isCarryMenu = true;
  Skeleton().Play(MenuTrack, "Front_Carry", true);
  ShowMenu(menuIndex);
}
void Cat::EatMenu(int menuIndex) {
  CarryMenu(menuIndex);
  bool isDrink = IsDrink(menuIndex);
  bool isMale = _catData->GenderVoice == DataTable::GenderType::Male;
  Skeleton().Play(EatTrack, isDrink ? "Front_Drink" : "Front_Eat");
  auto munching = isMale ? "Cat_Eat_0" : "Cat_Eat_1";
  SoundManager::Instance()->DelayedPlay(SoundChannel::SFX, isDrink ? "Cat_Drink_0" : munching, isDrink ? 1.5f : 0.5f,
                                        false, true);
  Skeleton().RestAfter(EatTrack);
}

void Cat::Leave() {
  constexpr double seconds = 3;
  // Set before the walk is stopped, because the derived classes check it when a walk ends and
  // would otherwise seat the cat.
  _isLeaving = true;
  StopRoutines();
  // Before ShowFromSide, or it would wipe the animations that this starts.
  Skeleton().Clear();
  ShowFromSide(true);
  _walk.Stop();
  _walk = WalkTo(RightEdge, seconds, LeavesPastAnother()).OnEnd([self = Ref(this)] {
    if (self) self->Object().Destroy();
  });
}
