/*
 * Ties showcases to the quest guides and to two story events. Most helpers start from MainOne, the
 * main showcase of the current cafe, or from FilledOnes, the showcases with at least one menu. The
 * ANNOUNCE entries at the end hand these functions over as callbacks.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/tables/showcase.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

// How quests lead to the showcases, and what stories do with them.

namespace {

using namespace QuestGuide;

Showcase* MainOne() { return Showcase::Get(MainShowcaseOf(SceneControl::CurrentCafeIndex())); }

std::vector<Showcase*> FilledOnes() {
  auto showcases = Scenes::FindAll<Showcase>();
  std::erase_if(showcases, [](auto showcase) { return showcase->Menus.empty(); });
  return showcases;
}

// With no filled showcase the player gets a warning, but is still led to the main one, where a
// menu can be put in. If that is missing too, the camera stays where it is.
void ShowFilledOne() {
  auto filled = FilledOnes();
  if (filled.empty()) ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::NotEnoughProduct);
  auto showcase = filled.empty() ? MainOne() : filled[0];
  if (!showcase) return;
  CameraManager::Instance()->LookAt(showcase->Object().Position(), 1);
  PointAtFloor(showcase->Object(), Moment);
}

void PointAtFilledOnes() {
  for (auto showcase : FilledOnes()) PointAtFloor(showcase->Object());
}

void OpenMainOne() {
  if (auto showcase = MainOne()) showcase->Focus(true);
}

// ---- in stories

void Install() {
  // OnBuild runs on every showcase found after the activation, so ones that already stood there
  // get the call again.
  CafeSceneManager::Instance()->ActiveObject(ContentType::Showcase);
  for (auto showcase : Scenes::FindAll<Showcase>()) showcase->OnBuild();
}

// Gives the event a length of one second.
Task<> Unpack() {
  constexpr double unpacking = 1;
  co_await Seconds(unpacking);
}

void SellAtBar() {
  if (auto showcase = Showcase::GetHandDripShowcase()) showcase->SellMenu(Showcase::SellType::Click);
}

}  // namespace

ANNOUNCE(QuestWay{.Type = MainQuestType::SellShowcase,
                  .Content = ContentType::Showcase,
                  .Lead = ShowFilledOne,
                  .Hint = PointAtFilledOnes});
ANNOUNCE(MissionWay{.Type = OnboardingMission::SetShowcase,
                    .Content = ContentType::Showcase,
                    .Lead = OpenMainOne,
                    .Place = QuestPlace::NotFirstCafe});

ANNOUNCE(StoryEvent{"InstallShowcase", Install, Unpack});
ANNOUNCE(StoryEvent{"SellDripCoffee", SellAtBar});
