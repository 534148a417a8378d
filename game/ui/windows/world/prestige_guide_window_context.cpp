/*
 * Fills the texts of the renovation guide when it is shown and starts a cafe's first renovation
 * from it. The window stores no cafe of its own but asks the map's window for the selected one, so
 * it relies on that window. The pages are turned by a separate component, which keeps one child
 * active and raises an event on the last.
 */
#include "game/ui/windows/world/prestige_guide_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "game/ui/windows/world/world_map_window_context.h"

FIELDS(PrestigeGuideWindowContext, CanSkip, SkipGuideTrigger, LocalizeParams, SkipGuide, PressStartPrestige,
       PressCancel)
FIELDS(GuidePages, OnLastPage, Next)

void PrestigeGuideWindowContext::OnShowing() {
  auto& config = DataContainer::Instance()->Config;
  LocalizeParams.Set("VALUE1", fmt::to_string(config.IncomeBuffPerPrestige));
  LocalizeParams.Set("VALUE2", fmt::to_string(config.MaxIncomeBuffPerPrestige));
  LocalizeParams.Set("CAFE", CafeNameOf(ContextOf<WorldMapWindowContext>()->CafeIndex.Get()));
  CanSkip.Set(!StoryManager::Instance()->IsStoryPaused());
}

void PrestigeGuideWindowContext::SkipGuide() {
  SkipGuideTrigger.Raise();
  CanSkip.Set(false);
}

void PrestigeGuideWindowContext::PressStartPrestige() {
  auto map = ContextOf<WorldMapWindowContext>();
  int cafe = map->CafeIndex.Get();
  // Only a first renovation that is due gets through. Otherwise the press does nothing and the
  // guide stays open.
  if (GameLogic::Cafe().GetPrestigeCount(cafe) > 0 || !GameLogic::Cafe().CanPrestige(cafe)) return;
  PressCancel();  // a player who declines the cafe's download stays on the map
  WorldMapPrestigeContext::Renovate(cafe);
  map->Refresh();
}

void PrestigeGuideWindowContext::PressCancel() {
  if (!SceneControl::IsSceneMoving()) UINavigation::Pop();
}

void GuidePages::Next() {
  // The bound leaves out the last page, so Next does nothing there: of 4 pages, only 0 to 2 can
  // advance.
  for (int page = 0; page + 1 < Object().ChildCount(); page++) {
    if (!Object().Child(page)->IsActive()) continue;
    Show(page + 1);
    return;
  }
}

void GuidePages::Show(int page) {
  for (int each = 0; each < Object().ChildCount(); each++) Object().Child(each)->SetActive(each == page);
  if (page == Object().ChildCount() - 1) OnLastPage.Raise();
}
