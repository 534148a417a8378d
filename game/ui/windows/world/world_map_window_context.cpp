/*
 * Shows the cafe selected on the map, with its progress or its opening conditions, and lets the
 * player buy it, travel there or renovate it. Selecting a cafe stores its index and calls Refresh,
 * which derives the displayed properties from the save and the tables; the press methods then rely
 * on several of them. Actions that change scenes, buy or renovate first ask IsUnderWay, so that
 * they do not overlap. Leaving through Back or the manager guide also resumes a story that was
 * paused for the map. The functions at the end let stories open and use the map.
 */
#include "game/ui/windows/world/world_map_window_context.h"

#include <charconv>

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/pending.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/opening_text.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/story/story_window_context.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "game/ui/windows/world/world_button_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "texts/UI.h"

FIELDS(WorldMapWindowContext, IsContentsActive, CafeIndex, CafeFame, IsCurrentCafe, IsCafeZero, CafeName, FameIcon,
       ArrowTransform, IsBeanImageActive, IsPurchased, IsUnlocked, IsMovable, IsPurchasable, UnlockText,
       CafeOpenFirstCondition, CafeOpenSecondCondition, HasMetFirstOpenCondition, HasMetSecondOpenCondition,
       IsSecondConditionActive, PurchaseCost, DutchProgress, WatchedCatStoryProgress, DutchSliderValue,
       WatchedCatStorySliderValue, IsDutchInstalled, DutchToolTipTrigger, StoryToolTipTrigger, GoldFameProgress,
       TowerLevelOverallProgress, GoldFameSliderValue, TowerLevelOverallSliderValue, IsGoldFame, IsTowerLevelReached,
       IsNotFirstPrestige, IsPrestigeButtonActive, IsPrestigePopUpActive, GoldFameToolTipTrigger, TowerToolTipTrigger,
       WorldMapPrestige, CloseContent, PurchaseCafe, OnClickFameGuide, OnClickManagerGuide, PressMove, Back,
       PressOpenPrestigePopup, OnClickDutchToolTip, OnClickStoryToolTip, OnClickGoldFameToolTip, OnClickTowerToolTip)

namespace Texts = ScriptLocalization;

namespace {

// A story may be waiting for a renovation that the player did not do.
void ResumeWaitingStory() { StoryManager::Instance()->ResumeStory(false, false); }

}  // namespace

// A reached goal colours the whole pair, otherwise only the count is coloured: 3 of 5 gives a red
// 3 and a plain /5, while 5 of 5 is green throughout.
std::string CafeProgress::Text() const {
  return IsReached() ? fmt::format("<color=#0CA861>{}/{}</color>", Count, Goal)
                     : fmt::format("<color=#D74333>{}</color>/{}", Count, Goal);
}

void WorldMapWindowContext::Initialize() {
  // Both parts must exist before Refresh, which writes the price into the cost.
  WorldMapPrestige.Set(Make<WorldMapPrestigeContext>(*this));
  PurchaseCost.Set(Make<CostContext>(WindowName::WorldMap));
  Refresh();
}

void WorldMapWindowContext::Dispose() {
  // The popup holds a reference to this window, so it is disposed of first.
  DisposePart(WorldMapPrestige);
  WindowContext::Dispose();
}

void WorldMapWindowContext::OnShowing() {
  IsBeanImageActive.Set(SceneControl::CurrentCafeIndex() == 0);
  // The index is read at each call, so the clock follows the selected cafe without being started
  // again.
  auto dripped = [this] { return GameLogic::GetDutchTowerLogic(CafeIndex.Get()).ElapsedMinute(); };
  _clock = RenewByClock(*this, dripped, [this] { Refresh(); });
}

void WorldMapWindowContext::OnHiding() {
  StopRoutine(_clock);
  // The next showing must not begin with the contents or the popup of the last one.
  for (auto flag : {&IsContentsActive, &IsPrestigeAvailable, &IsPrestigePopUpActive}) flag->Set(false);
}

// ---- the selected cafe

void WorldMapWindowContext::SetCafeIndex(int cafeIndex, TilemapController* tilemapController) {
  InitializeOnce();  // the map is loaded before its window
  CafeIndex.Set(cafeIndex);
  _tilemapController = tilemapController;
  Refresh();
}

void WorldMapWindowContext::SetCafeIndex(const std::string& tileName) {
  // The index stands behind the last underscore, so "Tile_12" gives 12. Without an underscore,
  // rfind returns npos, adding 1 wraps to 0, and the whole name is kept, which the comparison
  // below rejects.
  auto last = tileName.substr(tileName.rfind('_') + 1);
  int cafeIndex = 0;
  auto [end, error] = std::from_chars(last.data(), last.data() + last.size(), cafeIndex);
  // The last test finds leftover characters: for "Tile_3b" the parser reads 3 and stops at the b.
  // After a full match, end points at the string's terminating zero, which may be read.
  if (last == tileName || error != std::errc() || *end) {
    Log::Warning("'{}' cannot be converted to a number.", last);
    return;
  }
  // CafeOpening needs a row in the table, so an unknown index must not reach Refresh.
  if (!DataContainer::Instance()->CafeDict.contains(cafeIndex)) return;
  CafeIndex.Set(cafeIndex);
  Refresh();
}

void WorldMapWindowContext::Refresh() {
  int cafe = CafeIndex.Get();
  auto& cafes = GameLogic::Cafe();
  // One snapshot serves all the flags below, so they agree with each other.
  CafeOpening opening(cafe);
  IsCafeZero.Set(cafe == 0);
  CurrentCafeIndex.Set(cafes.CurrentCafeIndex());
  IsCurrentCafe.Set(cafe == CurrentCafeIndex.Get());
  CafeName.Set(CafeNameOf(cafe));
  CafeFame.Set(cafes.CurrentFame(cafe));
  FameIcon.Set(ObjectFactory::GetFameMedal(cafes.CurrentMedalIndex(cafe)));
  PurchaseCost.Get()->SetCost(opening.Price);
  IsPurchased.Set(opening.IsPurchased);
  IsUnlocked.Set(opening.IsUnlocked());
  IsMovable.Set(opening.IsPurchased);
  IsPurchasable.Set(opening.IsPurchasable());
  IsDutchInstalled.Set(cafe != 0);
  // IsCafeZero has to be set by now, because FillOwnedCafe and RefreshPrestige read it.
  if (opening.IsPurchased)
    FillOwnedCafe();
  else
    FillUnboughtCafe(opening);
  RefreshPrestige();
}

void WorldMapWindowContext::FillOwnedCafe() {
  UnlockText.Set("");
  // For cafe 0 the progress properties below keep the values they had.
  if (IsCafeZero.Get()) return;
  auto& dutch = GameLogic::GetDutchTowerLogic(CafeIndex.Get());
  DutchProgress.Set(WithValue(Texts::UI::Time_Min(), dutch.ElapsedMinute()));
  DutchSliderValue.Set(dutch.ElapsedRatio());

  auto stories = GetWatchedCatStoryCounts(CafeIndex.Get());
  WatchedCatStoryProgress.Set(stories.Text());
  WatchedCatStorySliderValue.Set(stories.SliderValue());

  auto fame = GetGoldFameProgress(CafeIndex.Get());
  GoldFameProgress.Set(fame.Text());
  GoldFameSliderValue.Set(fame.SliderValue());

  auto towers = GetTowerLevelOverallAndCondition(CafeIndex.Get());
  TowerLevelOverallProgress.Set(towers.Text());
  TowerLevelOverallSliderValue.Set(towers.SliderValue());
  IsTowerLevelReached.Set(towers.IsReached());
}

void WorldMapWindowContext::FillUnboughtCafe(const CafeOpening& opening) {
  // The fame that counts is that of the cafe before, as in CafeOpening.
  int before = opening.CafeIndex - 1;
  HasMetFirstOpenCondition.Set(opening.HasFame());
  CafeOpenFirstCondition.Set(FameIn(before, opening.RequireFame));

  // If no managers are required, the condition is hidden and also counts as met, since 0 or more
  // is enough.
  IsSecondConditionActive.Set(opening.RequireManagerCount > 0);
  HasMetSecondOpenCondition.Set(opening.HasManagers());
  CafeOpenSecondCondition.Set(
      WithValue(Texts::UI_WorldMap_CafeOpenCondition::_1(), opening.RequireManagerCount) +
      fmt::format("  (<color=#0ca861>{}</color>/{})", opening.ManagerCount, opening.RequireManagerCount));

  // Only one obstacle is named, and fame goes first: a player who lacks both reads about managers
  // only after earning the fame.
  if (!opening.HasFame())
    UnlockText.Set(WithValue(Texts::UI_WorldMap::Warning1(), CafeNameOf(before)));
  else if (!opening.HasManagers())
    UnlockText.Set(WithValue(Texts::UI_WorldMap::Warning4(), CafeNameOf(opening.CafeIndex)));
  else
    UnlockText.Set(Texts::UI_WorldMap::CafeOpen());
}

void WorldMapWindowContext::RefreshPrestige() {
  IsGoldFame.Set(GameLogic::Cafe().HasGoldFame(CafeIndex.Get()));
  IsNotFirstPrestige.Set(GameLogic::Cafe().GetPrestigeCount(CafeIndex.Get()) > 0);
  // Gold fame brings the button up for the first time. After one renovation it stays, whatever the
  // fame is then.
  IsPrestigeButtonActive.Set(!IsCafeZero.Get() && (IsNotFirstPrestige.Get() || IsGoldFame.Get()));
  IsPrestigeAvailable.Set(GameLogic::Cafe().CanPrestige(CafeIndex.Get()));
}

bool WorldMapWindowContext::IsCafePurchased(int cafeIndex) { return CafeOpening(cafeIndex).IsPurchased; }

CafeProgress WorldMapWindowContext::GetGoldFameProgress(int cafeIndex) {
  return {GameLogic::Cafe().CurrentFame(cafeIndex),
          DataContainer::Instance()->FameDict.at(cafeIndex).RequireFame_Star3};
}

CafeProgress WorldMapWindowContext::GetTowerLevelOverallAndCondition(int cafeIndex) {
  return {GameLogic::Cafe().CalculateTowerLevelOverall(cafeIndex),
          GameLogic::Cafe().CalculatePrestigeLevelCondition(cafeIndex)};
}

// The goal counts the cat stories that the table has for this cafe, and the count those of them
// that were watched. With 4 stories in the table and 3 of them watched, the result is 3 of 4.
CafeProgress WorldMapWindowContext::GetWatchedCatStoryCounts(int cafeIndex) {
  CafeProgress stories;
  auto rows = DataContainer::Instance()->StoryInfoDict.Find(DataTable::StoryType::CatStory);
  if (!rows) return stories;
  for (auto& [key, story] : *rows) {
    if (story.CafeId != cafeIndex) continue;
    stories.Goal++;
    if (Saved::Stories()->GetWatchedCatStoryIndex(story.StoryTypeParam).contains(story.StoryIndex)) stories.Count++;
  }
  return stories;
}

// ---- buying and going there

void WorldMapWindowContext::PurchaseCafe() {
  // The conditions are read anew here, because the properties date from the last refresh.
  // IsUnderWay is asked first, since Purchase takes the money at once.
  if (IsUnderWay() || !CafeOpening(CafeIndex.Get()).Purchase()) return;
  CloseContent();
  // The window can also be used without a tilemap, in which case the cast gives null and the map
  // is not told.
  if (auto map = dynamic_cast<TilemapController*>(_tilemapController.Get())) map->OnCafeOpened(CafeIndex.Get());
}

void WorldMapWindowContext::OnClickFameGuide() {
  if (HasMetFirstOpenCondition.Get()) return;
  // The missing fame belongs to the cafe before. An owned one is visited, while for an unbought
  // one the map selects its tile.
  int before = CafeIndex.Get() - 1;
  if (IsCafePurchased(before))
    MoveToCafe(before);
  else if (auto map = dynamic_cast<TilemapController*>(_tilemapController.Get()))
    map->SelectCafeTile(before);
}

void WorldMapWindowContext::OnClickManagerGuide() {
  if (HasMetSecondOpenCondition.Get() || IsUnderWay()) return;
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Manager)) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Manager_Warning::NotOpen);
    return;
  }
  // The shop opens after the home screen, so that it lies above it. This way out does not use
  // Back, so it has to resume a waiting story itself.
  UINavigation::PopAll();
  UINavigation::OpenHome();  // which closes the map
  ShopGachaWindowContext::Open(GachaCategory::ManagerGacha);
  ResumeWaitingStory();
}

void WorldMapWindowContext::PressMove() {
  if (IsMovable.Get()) MoveToCafe(CafeIndex.Get());
}

void WorldMapWindowContext::MoveToCafe(int cafeIndex) {
  // The player is already in this cafe, so closing the map is enough.
  if (cafeIndex == SceneControl::CurrentCafeIndex())
    Back();
  else if (IsCafePurchased(cafeIndex) && !IsUnderWay())
    _move = SceneControl::ChangeToCafeScene(cafeIndex);
}

void WorldMapWindowContext::Back() {
  if (IsUnderWay()) return;
  UINavigation::PopAll();
  // Without a loaded map scene there is nothing to unload, and a ready answer takes its place, so
  // that home opens and the story resumes in both cases.
  bool hasMap = SceneUtil::IsSceneLoaded(SceneName::WorldMap);
  Listen(hasMap ? SceneControl::UnloadWorldMapScene() : Given(true), [] {
    UINavigation::OpenHome();
    ResumeWaitingStory();
  });
}

// The first press closes only the popup, the next one leaves the map.
void WorldMapWindowContext::OnBack() {
  if (IsPrestigePopUpActive.Get())
    PressPrestigeCancel();
  else
    Back();
}

// Besides moving and loading scenes, this covers the journey started here and a popup that is
// still asking or showing an ad. It needs the popup object, so Initialize must have run.
bool WorldMapWindowContext::IsUnderWay() const {
  return SceneControl::IsSceneMoving() || SceneLoader::IsSceneLoading() || IsPending(_move) ||
         WorldMapPrestige.Get()->IsBusy();
}

// ---- renovating

void WorldMapWindowContext::PressOpenPrestigePopup() {
  if (IsCafeZero.Get() || IsUnderWay()) return;
  // There are three outcomes: a message without gold fame, the guide before the first renovation,
  // and the popup after it. The popup itself decides whether it shows progress or rewards.
  if (!IsGoldFame.Get()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_WorldMap::Warning0);
  } else if (!IsNotFirstPrestige.Get()) {
    UINavigation::Push(WindowName::PrestigeGuide);
  } else {
    IsPrestigePopUpActive.Set(true);
    WorldMapPrestige.Get()->Refresh();
  }
}

void WorldMapWindowContext::OnClickDutchToolTip() {
  DutchToolTipTrigger.Raise(Texts::UI_WorldMap_SpeechBubble::Dutch());
}
void WorldMapWindowContext::OnClickStoryToolTip() {
  StoryToolTipTrigger.Raise(Texts::UI_WorldMap_SpeechBubble::Story());
}
void WorldMapWindowContext::OnClickGoldFameToolTip() {
  GoldFameToolTipTrigger.Raise(
      WithValue(Texts::UI_WorldMap_SpeechBubble::Fame(), GetGoldFameProgress(CafeIndex.Get()).Goal));
}
void WorldMapWindowContext::OnClickTowerToolTip() {
  TowerToolTipTrigger.Raise(
      WithValue(Texts::UI_WorldMap_SpeechBubble::Tower(), GetTowerLevelOverallAndCondition(CafeIndex.Get()).Goal));
}

namespace {
void RenovateForStory() {
  // Without the map's window there is nothing to press, and the story is not paused.
  if (!UINavigation::ContainsWindow(WindowName::WorldMap)) return;
  UINavigation::PopUntil(WindowName::WorldMap);
  // The pause comes before the press, because the guide reads it when it is shown to decide
  // whether it can be skipped.
  StoryManager::Instance()->PauseStory();
  ContextOf<WorldMapWindowContext>()->PressOpenPrestigePopup();
}

// The story continues over the map.
Task<> OpenMapForStory() {
  // The action gives the answer on each path of OpenWorldMapWithAction, even after a failed load,
  // so the wait ends and the story's window comes back to the top.
  Answer<> opened;
  HomePartOf<WorldButtonContext>()->OpenWorldMapWithAction([opened] { opened.Give(); });
  co_await opened;
  UINavigation::PushToTop(WindowName::Story);
}

Task<> LookAtSecondCafe() {
  constexpr double looking = 1, gliding = 0.8;
  // A map that is already there is used as it is.
  if (!Scenes::FindFirst<TilemapController>()) co_await OpenMapForStory();
  co_await Seconds(looking);
  // The map is looked up again, since it may have failed to open or have closed during the wait.
  // The second pause gives the view time to glide to the cafe before the event ends.
  if (auto map = Scenes::FindFirst<TilemapController>()) map->SelectCafeTile(1);
  co_await Seconds(gliding);
}
}  // namespace

// The press counts only while the map's window is open, and PurchaseCafe checks the conditions
// again.
ANNOUNCE(GuideSpot{.Type = GuideType::PurchaseCafe, .Path = "WorldMap", .Click = [] {
                     if (UINavigation::ContainsWindow(WindowName::WorldMap))
                       ContextOf<WorldMapWindowContext>()->PurchaseCafe();
                   }});
ANNOUNCE(GuideSpot{.Type = GuideType::Prestige, .Path = "WorldMap", .Click = RenovateForStory});
ANNOUNCE(StoryEvent{.Name = "Checkpoint/WorldMap", .Finish = OpenMapForStory});
// The story's window is hidden first, so that it does not cover the map during the look.
ANNOUNCE(StoryEvent{"WorldMapFocusCafe1", [] { ContextOf<StoryWindowContext>()->SetInvisible(); }, LookAtSecondCafe});
