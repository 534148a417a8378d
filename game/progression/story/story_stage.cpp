/*
 * Keeps what a story adds to the cafe in two shared values: the names of the parts its cats wear,
 * and one spawned object that holds its things as children. Begin adds the story's outfit to the
 * names and holds its weather, Show changes single items while the story runs, and End empties
 * both values and releases the weather.
 */
#include "game/progression/story/story_stage.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/progression/story/entrance.h"
#include "game/progression/story/story_actors.h"

namespace StoryStage {
namespace {
Static<std::set<std::string>> s_clothes;
Static<Ref<SceneObject>> s_things;

std::vector<std::string> WordsOf(const std::string& text) {
  std::istringstream words(text);
  return {std::istream_iterator<std::string>(words), {}};
}

// Goes through the whole tree below the cat, because a part can sit at any depth and several can
// share one tag.
void ShowParts(const std::string& tag, bool isWorn, SceneObject& cat) {
  for (auto& part : cat.Children()) {
    if (part->Tag == tag) Entrance::Show(*part, isWorn);
    ShowParts(tag, isWorn, *part);
  }
}

void Dress(const std::string& name, bool isWorn) {
  if (isWorn)
    s_clothes->insert(name);
  else
    s_clothes->erase(name);
  for (auto& cat : CafeSceneManager::Instance()->SpecialCats)
    if (cat) ShowParts(name, isWorn, cat->Object());
}

SceneObject& SpawnThings() {
  auto& things = Assets::Get<Template>("story_things").Spawn(CafeSceneManager::Instance()->Find("Cats"));
  things.IsCopy = false;  // some stand in front of the cats and some behind, so each is painted separately
  for (auto& thing : things.Children()) thing->IsCopy = true;
  return things;
}

// The things are spawned when the first one is named, so a story without things spawns none.
void Place(const std::string& name, bool isThere) {
  if (!*s_things) *s_things = SpawnThings();
  auto thing = (*s_things)->Find(name);
  if (thing)
    Entrance::Show(*thing, isThere);
  else
    Log::Error("No thing of the stories is called {}", name);
}
}  // namespace

void Begin(const DataTable::StoryInfo& story) {
  for (auto& name : WordsOf(story.SkinName)) s_clothes->insert(name);
  if (story.Weather >= 0) ColorController::Hold(story.Weather);
}

void End() {
  s_clothes->clear();
  // The shared reference is emptied first, so a later Show spawns new things while the old ones
  // take Entrance::Seconds to disappear.
  if (auto things = std::exchange(*s_things, {})) {
    for (auto thing : things->GetAll<Entrance>()) Entrance::Show(thing->Object(), false);
    things->Destroy(Entrance::Seconds);
  }
  ColorController::Release();
}

void Show(const std::string& things) {
  if (!CafeSceneManager::HasInstance()) return;
  for (auto& word : WordsOf(things)) {
    bool isThere = !word.starts_with('-');
    // With "-moustache" isThere is false and the name is "moustache", whose small first letter
    // leads to Dress.
    auto name = isThere ? word : word.substr(1);
    auto person = ParseEnum<DataTable::StorySpeakerType>(name);
    if (std::islower(static_cast<unsigned char>(name[0])))
      Dress(name, isThere);
    else if (person && StoryActors::IsOfTheHouse(*person))
      StoryActors::SetAway(*person, !isThere);
    else
      Place(name, isThere);
  }
}

std::vector<std::string> Clothes() { return {s_clothes->begin(), s_clothes->end()}; }

}  // namespace StoryStage
