/*
 * Drives the showcase window: its three pages, the menu and synergy cells, and the two-press level
 * purchase. Refresh picks the showcase index first, then builds the cells and ends on the main
 * page. ShowPage leaves level-up mode on the way, and both ways of changing that mode end in
 * UpdateUI, so the level texts are recomputed on every page change. _showcaseIndex stays as
 * Refresh left it, so the level and purchase methods depend on Refresh having run.
 */
#include "game/ui/windows/showcase/showcase_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

FIELDS(ShowcaseWindowContext, ShowcaseType, ShowcaseTitleText, IsBackgroundActive, IsSynergyInfoButtonActive,
       IsSynergyPreviewActive, LevelInfoCells, SynergyCells, OnClickInfo, OnClickSynergy, PressCloseButton, MenuCells,
       IsLocked, MenuCountText, TotalCoinSkillDescription, TotalMouseCoinSkillDescription, PressRecommendMenuButton,
       LevelText, LevelUpCostText, ShowcaseCapacityText, ExtraProductionRateText, ShowcaseSprite, IsMaxLevel,
       IsLevelUpMode, CanUpgradeCapacity, CanUpgradeExtraProductionRate, IsFeedbackActive, FeedbackTrigger, LevelUp,
       OnClickCapacity, OnClickExtraProductionRate, CapacityToolTipTrigger, ExtraProductionRateToolTipTrigger,
       SkillDescription, RecommendButton)

ANNOUNCE(GuideSpot{.Type = GuideType::Showcase});
ANNOUNCE(GuideSpot{.Type = GuideType::ShowcaseMenuList, .Path = "Showcase/Main/MenuSpace"});
ANNOUNCE(GuideSpot{.Type = GuideType::ShowcaseLevelUp, .Path = "Showcase/Main/LevelSpace"});
ANNOUNCE(GuideSpot{.Type = GuideType::ShowcaseSynergy, .Path = "Showcase/SynergyPreview"});

namespace {
namespace Table = ScriptLocalization::UI_Showcase_Information_Table;

// Throws if the table has no such level.
const DataTable::ShowcaseLevel& RowOf(int level) { return DataContainer::Instance()->ShowcaseLevelDict.at(level); }
Item LevelUpCostOf(const DataTable::ShowcaseLevel& level) { return Item(ItemType::Gem, level.LevelUpGemCost); }
}  // namespace

void ShowcaseWindowContext::Initialize() {
  Listen(SkillManager::Instance()->OnSkillChanged, [this](SkillCasterType caster) {
    // A hidden window skips the update; Refresh computes the same values anew.
    if (caster == SkillCasterType::ShowcaseSynergy && IsWindowVisible()) RefreshSynergies();
  });
}

void ShowcaseWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(MenuCells);
  DisposeAll(SynergyCells);
  DisposeAll(LevelInfoCells);
}

void ShowcaseWindowContext::Refresh() {
  // Has to come first, because ShowPage below ends in UpdateUI, which looks up the level by this
  // index.
  _showcaseIndex = MainShowcaseOf(SceneControl::CurrentCafeIndex());
  ContextOf<FocusModeWindowContext>()->DisableCancelButton();
  FillMenus();
  FillSynergies();
  // New cells have already refreshed themselves; this call is needed for the two totals.
  RefreshSynergies();
  ShowPage(ShowcaseCategory::Main);
}

// The cells are not recreated, because the player is touching one of them.
void ShowcaseWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  // Going to the main page also ends a level-up preview and recounts the menus, since ShowPage
  // runs UpdateUI.
  if (type == ChangeEventType::Menu) ShowPage(ShowcaseCategory::Main);
}

void ShowcaseWindowContext::OnHiding() {
  AssetContext::OnHiding();
  if (UINavigation::IsCurrent(WindowName::Showcase)) ClearIsNewFlag();  // but not when the game ends
}

void ShowcaseWindowContext::ClearIsNewFlag() {
  // The flags are cleared for every saved recipe, not just for those of this cafe.
  for (auto& recipe : Saved::Recipes()->RecipeModelDict)
    if (recipe.IsNew) recipe.ClearIsNewFlag();
}

// ---- pages

void ShowcaseWindowContext::ShowPage(ShowcaseCategory page) {
  ShowcaseType.Set(page);
  // Main shows the preview and the info button without a background, Info the button without the
  // preview, Synergy the preview without the button; the last two have the background.
  IsBackgroundActive.Set(page != ShowcaseCategory::Main);
  IsSynergyPreviewActive.Set(page != ShowcaseCategory::Info);
  IsSynergyInfoButtonActive.Set(page != ShowcaseCategory::Synergy);
  GetOutOfLevelUpMode();
}

void ShowcaseWindowContext::OnClickInfo() {
  ShowPage(ShowcaseCategory::Info);
  ShowcaseTitleText.Set(ScriptLocalization::UI_Showcase::Title() + ": " +
                        ScriptLocalization::UI_Showcase::SynergyInfo());
  DisposeAll(LevelInfoCells);
  for (auto& [level, row] : DataContainer::Instance()->ShowcaseLevelDict)
    LevelInfoCells.Add(Make<ShowcaseLevelInfoCellContext>(row));
}

void ShowcaseWindowContext::OnClickSynergy() {
  ShowPage(ShowcaseCategory::Synergy);
  ShowcaseTitleText.Set(ScriptLocalization::UI_Showcase::SynergyInfo());
  // The cells are built anew and refresh themselves in their constructor; the totals stay as they
  // are.
  FillSynergies();
}

void ShowcaseWindowContext::OnBackRequested() {
  if (UINavigation::ContainsWindow(WindowName::Story)) return;
  // The first back press during a level-up preview only ends the preview, because ShowPage resets
  // the mode; leaving focus takes another.
  if (ShowcaseType.Get() != ShowcaseCategory::Main || IsLevelUpMode.Get())
    ShowPage(ShowcaseCategory::Main);
  else
    ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
}

// ---- menus

void ShowcaseWindowContext::FillMenus() {
  DisposeAll(MenuCells);
  for (int recipe : GameLogic::Recipe().GetCraftableRecipesByCafe(SceneControl::CurrentCafeIndex())) {
    auto cell = Make<OrderRecipeCellContext>(recipe);
    IsLocked.Set(cell->IsLocked.Get());
    MenuCells.Add(cell);
  }
}

void ShowcaseWindowContext::FillSynergies() {
  DisposeAll(SynergyCells);
  // Only groups of this cafe with at least two menus get a cell.
  for (auto& [index, synergy] : DataContainer::Instance()->ShowcaseSynergySkillDict)
    if (synergy.CafeIndex == SceneControl::CurrentCafeIndex() && synergy.MenuIndexes.size() > 1)
      SynergyCells.Add(Make<ShowcaseSynergyCellContext>(synergy));
}

void ShowcaseWindowContext::RefreshSynergies() {
  for (auto& cell : SynergyCells) cell->Refresh();
  auto totals = GameLogic::Showcase().CalculateTotalSkillValues();
  TotalCoinSkillDescription.Set(fmt::format("<sprite=\"Coin\" index=0> +{}%", totals.Coin));
  TotalMouseCoinSkillDescription.Set(fmt::format("<sprite=\"MouseCoin\" index=0> +{}%", totals.MouseCoin));
}

void ShowcaseWindowContext::PressRecommendMenuButton() {
  Tell(Deed::FillShowcase);
  GameLogic::Showcase().CalculateRecommendMenu(_showcaseIndex);
}

// ---- the level

void ShowcaseWindowContext::UpdateUI() {
  auto& logic = GameLogic::Showcase();
  // Two rows are compared: `now` for the current level and `shown` for what the player sees, which
  // is the next level during a preview. If the capacity stays at 4 and the rate goes from 10 to
  // 12, only CanUpgradeExtraProductionRate becomes true. Outside a preview both are the same row,
  // so both flags are false.
  auto& now = RowOf(logic.GetShowcaseLevel(_showcaseIndex));
  auto& shown = IsLevelUpMode.Get() ? RowOf(logic.GetNextShowcaseLevel(_showcaseIndex)) : now;
  IsMaxLevel.Set(logic.IsMaxLevel(_showcaseIndex));
  // The price stands in the row of the level being left, so BuyLevel reads it from there too.
  LevelUpCostText.Set(LevelUpCostOf(now).ToWithIconString());
  MenuCountText.Set(fmt::format("{} / {}", logic.MenusInSeatOrder(_showcaseIndex).size(), now.ShowcaseCapacity));
  LevelText.Set(IsLevelUpMode.Get() ? WithValue(ScriptLocalization::UI_LevelUp::ConfirmTitle(), shown.Level)
                                    : fmt::format("Lv.{} {}", now.Level, ScriptLocalization::UI_Showcase::Title()));
  ShowcaseSprite.Set(ObjectFactory::GetShowcaseSprite(shown.ShowcaseCapacity));
  ShowcaseCapacityText.Set(WithValue(ScriptLocalization::UI_Showcase::Space(), shown.ShowcaseCapacity));
  ExtraProductionRateText.Set(fmt::format("{}%", shown.ExtraProductionRate));
  CanUpgradeCapacity.Set(shown.ShowcaseCapacity != now.ShowcaseCapacity);
  CanUpgradeExtraProductionRate.Set(shown.ExtraProductionRate != now.ExtraProductionRate);
}

void ShowcaseWindowContext::EnterLevelUpMode() {
  IsLevelUpMode.Set(true);
  UpdateUI();
}

void ShowcaseWindowContext::GetOutOfLevelUpMode() {
  IsLevelUpMode.Set(false);
  UpdateUI();
}

void ShowcaseWindowContext::LevelUp() {
  // This check also keeps the preview from asking for a level beyond the last.
  if (GameLogic::Showcase().IsMaxLevel(_showcaseIndex)) return;
  if (IsLevelUpMode.Get())
    BuyLevel();
  else
    EnterLevelUpMode();
}

void ShowcaseWindowContext::BuyLevel() {
  auto& logic = GameLogic::Showcase();
  auto cost = LevelUpCostOf(RowOf(logic.GetShowcaseLevel(_showcaseIndex)));
  // Without payment the preview closes and the level stays.
  if (!ContextControl::TryPay(cost, ItemChangeReason::Showcase)) {
    GetOutOfLevelUpMode();
    return;
  }
  logic.LevelUpShowcase(_showcaseIndex);
  SkillManager::Instance()->RefreshShowcaseSynergySkill();
  InvokeFeedback();
  // CanUpgradeCapacity still holds the comparison made for the preview. GetOutOfLevelUpMode sets
  // it back to false, so it has to come after this line.
  if (auto showcase = Showcase::Get(_showcaseIndex); showcase && CanUpgradeCapacity.Get()) showcase->OnLevelUp();
  GetOutOfLevelUpMode();
}

void ShowcaseWindowContext::InvokeFeedback() {
  constexpr double shown = 1;
  IsFeedbackActive.Set(true);
  // The flag gets a frame to take effect before the trigger is raised.
  After(NextFrame(), [this] { FeedbackTrigger.Raise(); });
  After(Seconds(shown), [this] { IsFeedbackActive.Set(false); });
}

// A tap on a value explains it and also cancels a preview.
void ShowcaseWindowContext::OnClickCapacity() {
  CapacityToolTipTrigger.Raise(Table::Item0());
  GetOutOfLevelUpMode();
}

void ShowcaseWindowContext::OnClickExtraProductionRate() {
  ExtraProductionRateToolTipTrigger.Raise(Table::Item1());
  GetOutOfLevelUpMode();
}
