/*
 * Shows the sudden quests as buttons on the home screen and makes them known as a home part and as
 * something that main quests and onboarding missions can lead to. The list rebuilds its cells when
 * the saved set of quests changes. A cell then follows its own quest: the quest's data event
 * drives the progress, and a timer of one second drives the time left and removes the quest once
 * that is over. The tooltip and its description are two flags, which close together through
 * SetTooltipActive(). Swapping a quest for cash runs as a routine, since it waits for the player's
 * answer.
 */
#include "game/ui/windows/quests/sudden_quest_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/share.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "texts/MainQuest.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

FIELDS(SuddenQuestCellContext, IconSprite, QuestProgressPercentage, QuestProgressText, QuestRemainTimeText,
       IsQuestComplete, IsToolTipActive, IsToolTipDescriptionActive, Title, Description, SkillIconSprite, SkillName,
       SkillDuration, IsDurationZero, RarityColor, SetTooltipActive, PressSuddenQuestButton, PressRegachaMenuButton,
       PressShortcutButton)
FIELDS(SuddenQuestListContext, SuddenQuestCells, HasSuddenQuest)

namespace {

// Gives a reason just while there is no sudden quest to lead to. Main quests and missions share
// it.
std::string NoSuddenQuest() {
  return QuestManager::Instance()->HasSuddenQuest() ? "" : ScriptLocalization::UI_Guide_Warning::NoSuddenQuest();
}

// The path ends at the first button, so with several sudden quests the pointer still picks that
// one.
void PointAtSuddenQuest() {
  QuestGuide::PointAt("Home/RightTopButtonLayout/SuddenQuestButtons/#0", QuestGuide::Moment);
}

void ShowSuddenQuest() {
  PointAtSuddenQuest();
  ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::ClearSuddenQuest);
}

}  // namespace

ANNOUNCE(HomePart{.Layout = "sudden_quest_buttons", .Place = HomePlace::RightTop, .Order = 90});
// The lead points at the button and adds a toast, while the hint just points.
ANNOUNCE(QuestWay{.Type = MainQuestType::ClearSuddenQuest,
                  .Content = ContentType::SuddenQuest,
                  .WhyNot = NoSuddenQuest,
                  .Lead = ShowSuddenQuest,
                  .Hint = PointAtSuddenQuest});
ANNOUNCE(MissionWay{.Type = OnboardingMission::ClearSuddenQuest,
                    .Content = ContentType::SuddenQuest,
                    .WhyNot = NoSuddenQuest,
                    .Lead = ShowSuddenQuest});

namespace {

// Null if the reward's index is not in the table, so callers check before they use it.
const DataTable::SuddenQuestSkill* RewardOf(const SuddenQuestModel& quest) {
  return DataContainer::Instance()->SuddenQuestSkillDict.Find(quest.RewardSkillIndex);
}

// Fills the target and the value into the skill's sentence, then takes out the red that the
// sentence sets for warnings. The loop removes one tag per pass until none is found, so
// "<color=red>+10%" becomes "+10%". Filling comes first, so a tag brought in by the target goes,
// too.
std::string SkillNameOf(const DataTable::SuddenQuestSkill& skill) {
  constexpr std::string_view warningColor = "<color=red>";
  auto [sentence, target] = Skill::GetSkillDescription(skill.Type, skill.TypeParam);
  auto name = Localization::Fill(
      sentence, {{LocalizeParams::Target, target}, {LocalizeParams::Value, fmt::format("{}", skill.Value)}});
  for (auto at = name.find(warningColor); at != name.npos; at = name.find(warningColor))
    name.erase(at, warningColor.size());
  return name;
}

// A duration of 0 gives no text. RefreshLocalize() sets IsDurationZero by the same test, so the
// two agree.
std::string DurationOf(const DataTable::SuddenQuestSkill& skill) {
  if (skill.Duration == 0) return "";
  return fmt::format("{} : {} {}", ScriptLocalization::UI_Manager_Management::Duration(), skill.Duration,
                     ScriptLocalization::Utilities::Second());
}

}  // namespace

void SuddenQuestCellContext::Initialize() {
  constexpr double glimpse = 2.5;  // seconds
  FollowWindow(WindowName::Home);
  IconSprite.Set(ObjectFactory::GetMenuSprite(_quest->TargetMenuIndex));
  if (auto reward = RewardOf(*_quest)) {
    SkillIconSprite.Set(ObjectFactory::GetSkillSprite(SuddenQuestSkill(*reward)));
    RarityColor.Set(ObjectFactory::GetRarityColor(reward->Rarity));
  }
  // The texts and the progress are set once by hand, because the event below reports later changes
  // only.
  RefreshLocalize();
  Refresh();
  Listen(_quest->OnDataChanged, [this] { Refresh(); });

  // This comes after Refresh(), which closes the tooltip of a completed quest, so the glimpse is
  // shown for such a quest as well.
  IsToolTipActive.Set(true);
  // If the player has opened the description within these 2.5 seconds, the flag is true and the
  // tooltip stays. Otherwise it closes.
  After(Seconds(glimpse), [this] { SetTooltipActive(IsToolTipDescriptionActive.Get()); });
  ShowTimeLeft();
  After(NextFrame(), [this] { EverySecond([this] { RefreshTimer(); }); });  // it may end the list being filled
}

// Runs at the start and at each change of the quest's data. With 3 of 5 menus ready the text is
// "3/5". Completion also closes the tooltip, description included.
void SuddenQuestCellContext::Refresh() {
  int ready = _quest->ReadyMenuCount, target = _quest->TargetMenuCount;
  QuestProgressPercentage.Set(ShareOf(ready, target));
  QuestProgressText.Set(fmt::format("{}/{}", ready, target));
  IsQuestComplete.Set(_quest->IsCompleted);
  if (_quest->IsCompleted) SetTooltipActive(false);
}

// Sets the texts that do not depend on the progress. The title comes from a term chosen by the
// quest's LocalTermIndex, with the menu and the count filled in. Without a reward in the table,
// the skill's properties keep the values they had.
void SuddenQuestCellContext::RefreshLocalize() {
  TextMap order = {{LocalizeParams::Menu, ProductNameOf(_quest->TargetMenuIndex)},
                   {LocalizeParams::Count, std::to_string(_quest->TargetMenuCount)}};
  auto title = Localization::Text(fmt::format("MainQuest/SuddenQuest/TermIndex/{}", _quest->LocalTermIndex));
  Title.Set(Localization::Fill(title, order));
  Description.Set(Localization::Fill(ScriptLocalization::MainQuest::SpecialOrder_Title(), order));
  auto reward = RewardOf(*_quest);
  if (!reward) return;
  SkillName.Set(SkillNameOf(*reward));
  SkillDuration.Set(DurationOf(*reward));
  IsDurationZero.Set(reward->Duration == 0);
}

// ---- the clock

void SuddenQuestCellContext::ShowTimeLeft() {
  auto left = ServerClock::TimeUntil(_quest->QuestEndDate);
  std::chrono::hh_mm_ss clock(left);
  QuestRemainTimeText.Set(fmt::format("{:02}:{:02}", clock.minutes().count(), clock.seconds().count()));
}

// The removal has to stay the last step: it can make the list dispose of its cells, this one among
// them.
void SuddenQuestCellContext::RefreshTimer() {
  ShowTimeLeft();
  if (_quest->QuestEndDate <= ServerClock::DateTimeUtcNow()) Saved::Quests()->RemoveSuddenQuest(*_quest);
}

// ---- presses

void SuddenQuestCellContext::SetTooltipActive(bool isActive) {
  // Closing takes the description along, so it cannot stay open under a hidden tooltip. Opening
  // leaves the description as it is.
  IsToolTipActive.Set(isActive);
  if (!isActive) IsToolTipDescriptionActive.Set(false);
}

void SuddenQuestCellContext::PressSuddenQuestButton() {
  // A completed quest has nothing left to explain, so its press does nothing here.
  if (_quest->IsCompleted) return;
  IsToolTipActive.Set(true);
  IsToolTipDescriptionActive.Set(true);
  RefreshLocalize();
}

void SuddenQuestCellContext::PressShortcutButton() {
  SetTooltipActive(false);
  QuestManager::Instance()->GoToMenuTower(_quest->TargetMenuIndex);
}

void SuddenQuestCellContext::PressRegachaMenuButton() {
  // _swapping holds while the question is open, so a second press cannot ask or charge twice.
  if (_quest->IsCompleted || _swapping) return;
  SetTooltipActive(false);
  _swapping = StartRoutine(Swap());
}

// If the quest ends in the meantime, this cell and its routine end, too, and the answer is ignored.
Task<> SuddenQuestCellContext::Swap() {
  Item cost(ItemType::Cash, DataContainer::Instance()->SuddenQuestConfig.MenuRefreshCashCost);
  auto question = WithValue(ScriptLocalization::MainQuest_SuddenQuest_Change::Desc0(), cost.ToWithIconString());
  bool isConfirmed =
      co_await ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::MainQuest_SuddenQuest_Change::Title(),
                                                 .Text = question,
                                                 .Cancel = ScriptLocalization::UI::Cancel()});
  // The cash is checked after the answer, since it may have changed while the popup was open. It
  // is taken only once the quest has really been changed, so a failed change costs nothing.
  if (!isConfirmed || !ContextControl::CheckEnough(cost)) co_return;
  if (QuestManager::Instance()->ChangeSuddenQuest()) Item::SubtractItem(cost, ItemChangeReason::SuddenQuest);
}

// ---- the list

void SuddenQuestListContext::Initialize() {
  HomePartContext::Initialize();
  Listen(Saved::Quests()->OnSuddenQuestChanged, &SuddenQuestListContext::OnSuddenQuestChanged);
  // Fills the list with the quests that are there already, for which no event will come.
  OnSuddenQuestChanged();
}

void SuddenQuestListContext::Dispose() {
  HomePartContext::Dispose();
  DisposeAll(SuddenQuestCells);
}

// Closes the first open description and tells whether there was one. A tooltip that just shows its
// glimpse does not count.
bool SuddenQuestListContext::CloseDetails() {
  auto open = std::ranges::find_if(SuddenQuestCells, [](auto& cell) { return cell->IsToolTipDescriptionActive.Get(); });
  if (open == SuddenQuestCells.end()) return false;
  (*open)->SetTooltipActive(false);
  return true;
}

// Builds the cells anew instead of comparing old and new quests, so an open description is not
// carried over. HasSuddenQuest is set last, when the count is right.
void SuddenQuestListContext::OnSuddenQuestChanged() {
  DisposeAll(SuddenQuestCells);
  for (auto& quest : Saved::Quests()->SuddenQuestModels) SuddenQuestCells.Add(Make<SuddenQuestCellContext>(quest));
  HasSuddenQuest.Set(SuddenQuestCells.Count() > 0);
}
