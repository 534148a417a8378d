/*
 * Fills the loaded cafe with guests, mice and boxes, and runs its door and its chapter card.
 * OnStart first brings the scene up to the saved state, then listens for changes. Two endless
 * routines bring the guests: one keeps a single visitor cat at the bar, the other sends extra cats
 * past at intervals, and both hold back while a story keeps guests away. Objects are looked up by
 * name below the scene's roots, so the code depends on the names in the scene.
 */
#include "game/cafe/cafe_scene_manager.h"

#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/start/initializer.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(CafeSceneManager, IsPersistent)

void CafeSceneManager::OnStart() {
  StartRoutine("ExtraCats", ReceiveExtraCats());
  StartRoutine("VisitorCats", ReceiveVisitorCats());
  // A 0 in the list gets no mouse.
  for (int manager : Saved::Managers()->GetPlacedManagers(SceneControl::CurrentCafeIndex()))
    if (manager) ObjectFactory::CreateManagerMouse(manager);
  // The event reports placements in other cafes too, and those must not bring a mouse into this
  // one.
  Listen(*ManagerDataModel::OnPlaced, [](int cafe, int seat, int manager) {
    if (cafe == SceneControl::CurrentCafeIndex()) ObjectFactory::CreateManagerMouse(manager);
  });
  Listen(*ManagerDataModel::OnUnplaced, [](int cafe, int seat, int manager) {
    // A manager without a mouse here is passed over, so the cafe need not be compared.
    if (auto mouse = ManagerMouse::GetManagerMouse(manager)) mouse->Object().Destroy();
  });
  // Catches up with what was unlocked before this scene; the listener below handles what is
  // unlocked later.
  CheckActiveObjects();
  Listen(GameLogic::Content().OnContentUnlocked, &CafeSceneManager::OnContentUnlocked);
}

// ---- guests

Task<> CafeSceneManager::ReceiveVisitorCats() {
  constexpr double pause = 2;
  // Visitors order at the drip bar, so none comes before it stands.
  co_await Until([] { return Initializer::Instance()->IsInitialized && Tower::GetAnyTower(TowerId::Drip); });
  co_await Seconds(pause);
  for (;; co_await NextFrame()) {
    // The loop's NextFrame also runs after continue, so this is asked again on the next frame and
    // does not block the game.
    if (VisitorCat || StoryManager::Instance()->KeepsGuestsAway()) continue;
    // Each cat gets its own listener, because the event belongs to the cat and not to this
    // manager.
    Listen(CreateVisitorCat().OnReachedTarget, [] {
      if (auto bar = DripTower::Get()) bar->TakeOrder();
    });
  }
}

VisitorCat& CafeSceneManager::CreateVisitorCat() {
  // Has to come before the slot is filled, or the new cat would be the one sent away.
  LeaveVisitorCat();
  auto& cat = ObjectFactory::CreateVisitorCat();
  VisitorCat = cat;
  return cat;
}
void CafeSceneManager::LeaveVisitorCat() {
  if (!VisitorCat) return;
  VisitorCat->Leave();
  // The empty slot is what lets ReceiveVisitorCats bring the next cat.
  VisitorCat = nullptr;
  if (auto bar = DripTower::Get()) bar->SetCookable(false);
}

// The further the player has come in this cafe, the more cats pass by.
Task<> CafeSceneManager::ReceiveExtraCats() {
  auto& config = DataContainer::Instance()->Config;
  // The first cat comes after the shortest pause. A pause of 0 or less ends the routine, so no
  // more extra cats come until the scene starts again.
  for (double pause = config.ExtraCatSpawnMinTime; pause > 0;) {
    co_await Seconds(pause);
    co_await Until([] { return !StoryManager::Instance()->KeepsGuestsAway(); });  // so that none walks through a story
    ObjectFactory::CreateExtraCat();
    // Stays 1 when there is no main quest, which gives the shortest pause.
    double progress = 1;
    if (auto quest = QuestManager::Instance()->MainQuest()) {
      auto& quests = *DataContainer::Instance()->MainQuestDict.Find(quest->CafeId);
      progress = std::clamp(static_cast<double>(quest->Order) / static_cast<double>(quests.size()), 0., 1.);
    }
    // With pauses from 10 to 40 seconds and quest 5 of 20, progress is 0.25 and the pause is 32.5
    // seconds.
    pause = std::lerp(config.ExtraCatSpawnMaxTime, config.ExtraCatSpawnMinTime, progress);
  }
}

SpecialCat& CafeSceneManager::CreateSpecialCat(int catIndex, int seatIndex) {
  // The seat must be 0 or 1, because the array does not check its index.
  LeaveSpecialCat(seatIndex);
  auto& cat = ObjectFactory::CreateSpecialCat(catIndex);
  SpecialCats[seatIndex] = cat;
  return cat;
}
void CafeSceneManager::LeaveSpecialCat(int seatIndex) {
  // The seat is emptied first, so whatever Leave sets off already finds it free.
  if (auto cat = std::exchange(SpecialCats[seatIndex], {})) cat->Leave();
}
SpecialCat* CafeSceneManager::GetSpecialCat(int catIndex) const {
  // Searches by the cat's own index, not by its seat, and skips empty seats.
  for (auto& cat : SpecialCats)
    if (cat && cat->Index() == catIndex) return cat.Get();
  return nullptr;
}

// ---- the first visit

bool CafeSceneManager::IsRequireIntro() const { return StoryManager::Instance()->IsFirstVisit(); }

void CafeSceneManager::ShowChapterCard(float fade) {
  UINavigation::Push(WindowName::Story, {.Duration = fade, .IsImmediate = fade == 0});
  // Pan and zoom stay off, so that fingers cannot move the cafe behind the card.
  CameraManager::Instance()->Move(CameraAnchorType::Cat, 0.01f, {.EnablesPanZoomAfter = false});
  StoryManager::Instance()->ShowChapterTitle();
}

// If ShowChapterCard has already put the card up, it is not pushed a second time. The callback
// runs while the card covers the screen, so it can change the cafe unseen. The routine ends when
// the card has faded and the camera is back at the cafe; it does not switch pan and zoom on again,
// which is left to the caller.
Task<> CafeSceneManager::ChapterIntroRoutine(Action onCovered) {
  constexpr float fade = 1;
  if (!UINavigation::IsCurrent(WindowName::Story)) ShowChapterCard(fade);
  co_await Seconds(fade);  // taps that were meant for something else do not close it
  if (onCovered) onCovered();
  co_await Until([] { return MobileInputManager::HasTouch(TouchPhase::Began); });
  UINavigation::Pop(fade);
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, fade, {.EnablesPanZoomAfter = false});
  co_await Seconds(fade);
}

// ---- doors and views

SceneObject* CafeSceneManager::Find(const std::string& path) const {
  // For "WorkerDoor/Entrance" the first root called WorkerDoor is searched for Entrance, and later
  // roots of that name are not tried. Without a slash the whole path is the root's name.
  auto slash = path.find('/');
  for (auto& object : Object().InScene()->Objects())
    if (object->Name == path.substr(0, slash))
      return slash == std::string::npos ? object.get() : object->Find(path.substr(slash + 1));
  return nullptr;
}
SceneObject& CafeSceneManager::GetCameraAnchor(CameraAnchorType type) const {
  auto anchor = Find("CameraAnchors/" + EnumName(type));
  if (!anchor) throw std::runtime_error("the cafe has no camera anchor " + EnumName(type));
  return *anchor;
}
vec3 CafeSceneManager::GetWorkerSpawnPosition() const {
  auto entrance = Find("WorkerDoor/Entrance");
  return entrance ? entrance->Position() : vec3(0);
}
void CafeSceneManager::OpenWorkerDoor() { StartRoutine("WorkerDoor", LetWorkersThrough()); }
Task<> CafeSceneManager::LetWorkersThrough() {
  constexpr double open = 3;
  auto door = Find("WorkerDoor");
  Ref player = door ? door->Get<TimelinePlayer>() : nullptr;
  if (!player) co_return;
  // The flag outlasts a single run of the routine, so a worker who comes while the door is open
  // does not make it open again.
  if (!std::exchange(_isWorkerDoorOpen, true))
    player->Play(Assets::Get<Timeline>("WorkerDoor/Open"), TimelineEnd::Hold);
  co_await Seconds(open);
  _isWorkerDoorOpen = false;
  // The door may have gone with its scene during the wait.
  if (player) player->Play(Assets::Get<Timeline>("WorkerDoor/Close"));
}
vec3 CafeSceneManager::TriggerWorkerInvite() {
  OpenWorkerDoor();
  return GetWorkerSpawnPosition();
}

// ---- boxes that appear over time

SceneObject* CafeSceneManager::BoxOf(ContentType content) const {
  static const std::map<ContentType, std::string> names = {{ContentType::TipBox, "TipBox"},
                                                           {ContentType::Cheese, "CheeseBox"},
                                                           {ContentType::SpeedBoostBox, "SpeedBoostBox"},
                                                           {ContentType::Showcase, "Showcases"}};
  // Other kinds of content have no box here and give null, as does a cafe without "Boxes".
  auto name = names.find(content);
  auto boxes = name == names.end() ? nullptr : Find("Boxes");
  return boxes ? boxes->Find(name->second) : nullptr;
}
void CafeSceneManager::CheckActiveObjects() {
  for (auto content : {ContentType::TipBox, ContentType::Cheese, ContentType::SpeedBoostBox, ContentType::Showcase}) {
    if (auto box = BoxOf(content)) box->SetActive(false);
    // Goes through OnContentUnlocked and not straight to ActiveObject, so that the cheese box's
    // extra condition holds here too. In cafe 0 this pass leaves the boxes hidden.
    if (SceneControl::CurrentCafeIndex() > 0 && GameLogic::Content().IsContentUnlocked(content))
      OnContentUnlocked(content);
  }
}
void CafeSceneManager::OnContentUnlocked(ContentType content) {
  if (content == ContentType::Cheese && Tower::GetAll<RestTower>().empty()) return;  // the first one brings the box
  ActiveObject(content);
}
void CafeSceneManager::ActiveObject(ContentType content) {
  if (auto box = BoxOf(content)) box->SetActive(true);
}
