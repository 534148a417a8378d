/*
 * Drives the rows of the achievement list, which come in two kinds: one follows an achievement
 * type through its steps, the other offers cash for watching an ad. A refresh copies texts,
 * progress and reward from the achievement logic into the displayed properties and rebuilds the
 * reward cells. Claiming grants the current step's reward, plays the effects and moves the type on
 * to its next step. The ad row pays when the ad reports that the reward was earned.
 */
#include "game/ui/windows/achievements/achievement_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/ad_manager.h"
#include "game/cafe/achievements/miniroom.h"
#include "game/data/data_container.h"
#include "game/foundation/share.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/collect_effect.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/achievements/achievement_window_context.h"
#include "texts/UI.h"

FIELDS(TrophyItemsCellContext, MainSprite, SubSprite, HasSubItem)
FIELDS(AchievementCellContext, TypeMissionText, LevelText, IsActiveSlider, IsActiveAdButton, IsCompleteAchievement,
       AdButton, RewardType, RewardItemCell, TrophyRewardCell, ProgressRatioSlider, RewardText, IconSprite,
       ShowRewardName)

namespace {
constexpr int AdRowIndex = 99999;  // no step has this index
}

TrophyItemsCellContext::TrophyItemsCellContext(const ::Item& mainItem, const std::optional<::Item>& subItem)
    : MainSprite(ObjectFactory::GetTrophySprite(mainItem.Id)), MainItem(mainItem) {
  // Without a second item, HasSubItem stays false and the trophy stands alone.
  if (!subItem) return;
  Item = subItem;
  HasSubItem.Set(true);
  ItemName.Set(subItem->GetItemName());
  // A single item shows no number; larger amounts do.
  ItemCount.Set(subItem->Amount == 1 ? "" : subItem->GetAmountString());
  SubSprite.Set(ObjectFactory::GetItemTypeSprite(subItem->ItemType, subItem->Id));
}

void TrophyItemsCellContext::InvokeRewardName() {
  OnRewardNameRequested.Raise(MainItem.ToLongString() + (Item ? ", " + Item->ToLongString() : ""));
}

// ---- the row

AchievementCellContext::AchievementCellContext(std::optional<int> achievementType)
    : MissionCellContext(ItemChangeReason::Achievement),
      IsAdButtonCell(!achievementType),
      IsActiveSlider(!IsAdButtonCell),
      IsActiveAdButton(IsAdButtonCell),
      _achievementType(achievementType.value_or(0)) {}

void AchievementCellContext::Initialize() {
  // The ad row has no step to claim, so it gets a button instead; other rows offer their current
  // step to the list of grantable ones.
  if (IsAdButtonCell)
    AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI_Shortcut_Button::Ad, WindowName::Achievement,
                                       [this] { OnAdButtonClicked(); }));
  else
    GameLogic::Achievement().TryAddRewardIndexToGrantableList(MissionIndex());
}

void AchievementCellContext::Dispose() {
  // Only the ad row has this part; for other rows the call does nothing.
  DisposePart(AdButton);
  MissionCellContext::Dispose();
}

int AchievementCellContext::MissionIndex() const {
  // Looked up at each call, because a claim moves the type to another step. The ad row must not
  // reach the lookup: its _achievementType is 0 merely for want of a type.
  return IsAdButtonCell ? AdRowIndex : GameLogic::Achievement().GetAchievementIndex(_achievementType);
}

MissionButtonType AchievementCellContext::GetButtonType() const {
  return GameLogic::Achievement().IsAchievementGrantable(MissionIndex()) ? MissionButtonType::Grantable
                                                                         : MissionButtonType::Default;
}

std::string AchievementCellContext::GetTitle() const { return ScriptLocalization::UI_Achievement::Title(); }

std::string AchievementCellContext::GetProgressText() const {
  if (IsAdButtonCell) return "";
  return fmt::format("{} / {}", GameLogic::Achievement().GetAchievementValue(MissionIndex()),
                     AchievementLogic::GetAchievementCondition(MissionIndex()));
}

float AchievementCellContext::GetProgressRatio() const {
  return ShareOf(GameLogic::Achievement().GetAchievementValue(MissionIndex()),
                 AchievementLogic::GetAchievementCondition(MissionIndex()));
}

Item AchievementCellContext::GetReward() const {
  if (IsAdButtonCell) return Item(ItemType::Cash, DataContainer::Instance()->Config.AchievementAdCash);
  return AchievementLogic::GetItemReward(MissionIndex()).value_or(Item());
}

void AchievementCellContext::OnRefreshed() {
  auto& achievements = GameLogic::Achievement();
  int step = MissionIndex();
  IsCompleteAchievement.Set(achievements.HasCompletedAllMissions(step));
  TypeMissionText.Set(IsAdButtonCell ? achievements.GetAdRewardText()
                                     : achievements.GetMissionTextWithDefaultColor(step));
  LevelText.Set(IsAdButtonCell ? ScriptLocalization::UI_Achievement::Free()
                               : LevelTextOf(achievements.GetAchievementLevel(step)));
  ProgressRatioSlider.Set(ProgressRatio.Get());
  // Must be set before RefreshRewardCells, which reads it to decide whether a trophy cell is
  // needed.
  RewardType.Set(achievements.HasTrophyReward(step) ? RewardCategory::Trophy : RewardCategory::Default);
  RefreshRewardCells();
}

void AchievementCellContext::RefreshRewardCells() {
  auto reward = GetReward();
  // GetReward returns an Item even when a step has no item reward; type None is treated here as no
  // item.
  auto item = reward.ItemType == ItemType::None ? std::nullopt : std::optional(reward);
  // Set even without an item, so ShowRewardName finds a cell to call.
  RewardItemCell.Set(item ? Make<ItemCellContext>(*item) : Make<ItemCellContext>());
  // A trophy cell from an earlier step may remain, but ShowRewardName goes by RewardType and does
  // not use it.
  if (RewardType.Get() != RewardCategory::Trophy) return;
  Item trophy(ItemType::Trophy, 1, GameLogic::Achievement().GetTrophyIndex(MissionIndex()));
  // The trophy is the main item and the ordinary reward, if there is one, the second, so one cell
  // can name both.
  TrophyRewardCell.Set(Make<TrophyItemsCellContext>(trophy, item));
}

// Needs an earlier refresh, which creates the cell that matches RewardType.
void AchievementCellContext::ShowRewardName() {
  if (RewardType.Get() == RewardCategory::Trophy)
    TrophyRewardCell.Get()->InvokeRewardName();
  else
    RewardItemCell.Get()->InvokeRewardName();
}

void AchievementCellContext::PressGrantButton() {
  auto& achievements = GameLogic::Achievement();
  // Kept for the whole claim, so that the reward, the celebration and the next index all start
  // from the same step.
  int step = MissionIndex();
  auto room = Miniroom::Get();
  // A room that is levelling up blocks the claim; without a room, claims work and just have no
  // celebration.
  if (!achievements.IsAchievementGrantable(step) || (room && room->IsLevelUp)) return;
  for (auto& item : achievements.GrantReward(step)) CollectEffect::ExecuteEffect(item);
  if (room && ContextOf<AchievementWindowContext>()->CelebratesClaims()) room->Celebrate(step);
  // Comes last: from here on MissionIndex may return the following step, and the row's texts and
  // rewards with it.
  achievements.SetNextAchievementIndex(AchievementLogic::GetNextAchievementIndex(step));
}

void AchievementCellContext::OnAdButtonClicked() {
  Listen(AdManager::Instance()->ShowRewardAd(AdEntryPoint::Achievement), [this](bool isEarned) {
    // An ad that earned nothing gives no cash and raises no event.
    if (!isEarned) return;
    // This button exists in the ad row alone, so GetReward returns the configured cash here.
    Item::AddItem(GetReward(), ItemChangeReason::Achievement);
    CollectEffect::ExecuteEffect(GetReward());
    // Raised after the cash is added, so that listeners see the new balance.
    OnAdWatched.Raise();
  });
}
