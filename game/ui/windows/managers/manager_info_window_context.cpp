/*
 * Fills the window about one manager and lets the player redraw its passive skills. SetManager
 * keeps the manager's list cell and calls Refresh, which rebuilds all that depends on the save. A
 * redraw runs as a routine, paid by an ad or by gems, and both ways end in RandomPickSkill, which
 * refreshes the window again. A second, smaller window lists the passive skills in the data table.
 */
#include "game/ui/windows/managers/manager_info_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/data/data_container.h"
#include "game/logic/time_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/manager_model.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(ManagerInfoWindowContext, Manager, SkillTypeIcon, ManagerFlavor, ManagerStory, IsStoryTabActive,
       IsActiveSkillTabActive, IsPassiveSkillTabActive, ManagerLevelInfo, IsLevelInfoActive, LevelInfoTexts,
       ActiveSkill, FixedPassiveSkill, PassiveSkills, HasSkillChange, IsSkillChangeIsAd, SkillChangePrice, AdButton,
       OnClickStoryTab, OnClickUniqueActTab, OnClickSkillTab, OnClickManagerLevelInfo, OnClickManagerLevelInfoClose,
       OnClickChangeSkill, OnClickSkillInfo)
FIELDS(ManagerSkillProbabilityWindowContext, IsSkillDescriptionTab, Cells, OnClickDescriptionTab, OnClickProbabilityTab,
       OnClickClose)

namespace {
Item SkillResetPrice() { return Item(ItemType::Gem, DataContainer::Instance()->ManagerConfig.SkillResetPrice); }
}  // namespace

void ManagerInfoWindowContext::Initialize() {
  // The ad button ends in the same handler as a plain click, so the checks there cover both.
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI_Manager_Management_Button::ChangeSkill, WindowName::ManagerInfo,
                                     [this] { OnClickChangeSkill(); }));
  // The daily reset can bring back the redraw for an ad, which Refresh reads from the model.
  Listen(TimeManager::Instance()->OnDailyReset, &ManagerInfoWindowContext::Refresh);
}

void ManagerInfoWindowContext::Dispose() {
  DisposePart(AdButton);
  DisposeAll(PassiveSkills);
  WindowContext::Dispose();
}

// Also after the level-up popup, which uses the same camera.
void ManagerInfoWindowContext::OnFocus() {
  CameraManager::Instance()->SetActiveCamera(CameraType::Gacha, true);
  SkillChangePrice.Set(SkillResetPrice().ToWithIconString(true));
}

void ManagerInfoWindowContext::OnDequeued() { CameraManager::Instance()->SetActiveCamera(CameraType::Gacha, false); }

void ManagerInfoWindowContext::OnBackRequested() {
  // The first back closes the level panel, and only the next one leaves the window.
  if (IsLevelInfoActive.Get())
    OnClickManagerLevelInfoClose();
  else
    UINavigation::Pop();
}

void ManagerInfoWindowContext::SelectTab(Property<bool>& tab) {
  // Compares addresses, so exactly one tab ends up active as long as the argument is one of these
  // three members.
  for (auto each : {&IsStoryTabActive, &IsActiveSkillTabActive, &IsPassiveSkillTabActive}) each->Set(each == &tab);
}

void ManagerInfoWindowContext::OnClickSkillInfo() { UINavigation::Push(WindowName::ManagerSkillProbability); }

// ---- filling it

void ManagerInfoWindowContext::SetManager(std::shared_ptr<ManagerListCellContext> cell) {
  Manager.Set(cell);
  ManagerFlavor.Set(cell->FlavorText.Get());
  ManagerStory.Set(ManagerView::Text(cell->ManagerIndex, "Description"));
  SkillTypeIcon.Set(cell->SkillTypeIcon.Get());
  // Despite the general name this opens the passive skill tab, so each manager starts there.
  OnClickSkillTab();
  IsLevelInfoActive.Set(false);
  ObjectFactory::CreateManagerMouseObject(cell->ManagerIndex, true, 0);
  Refresh();
}

void ManagerInfoWindowContext::Refresh() {
  // The daily reset can arrive before a manager has been set.
  if (!Manager.Get()) return;
  auto& row = DataContainer::Instance()->ManagerDict.at(Manager.Get()->ManagerIndex);
  auto manager = Manager.Get()->ManagerModel();
  // A manager that the player does not have has no model, so no ad is offered for it.
  IsSkillChangeIsAd.Set(manager && !manager->IsSkillChangedDaily);
  SkillChangePrice.Set(SkillResetPrice().ToWithIconString(true));
  RefreshLevelInfoTexts(manager ? manager->Level : 0);
  ActiveSkill.Set(Make<ManagerActiveSkillCellContext>(row.ActiveSkillIndex, row.Index));
  FixedPassiveSkill.Set(
      Make<ManagerSkillCellContext>(row.FixedPassiveSkillIndex, row.Index, ManagerSkillKind::FixedPassive));
  RefreshPassiveSkills(manager);
  // Disposed before it is replaced, as the old panel can no longer be reached from here
  // afterwards. The new one works out its cells and selection from the current level.
  DisposePart(ManagerLevelInfo);
  ManagerLevelInfo.Set(Make<ManagerLevelInfoContext>(Manager.Get()));
}

// Levels already reached are green and later ones grey: at level 3 the line for Lv.3 is green and
// Lv.4 is grey. Without a manager the level is 0, so lines from Lv.1 up are grey. Levels that
// bring nothing get no line.
void ManagerInfoWindowContext::RefreshLevelInfoTexts(int level) {
  DisposeAll(LevelInfoTexts);
  for (auto& [rowLevel, row] : DataContainer::Instance()->ManagerLevelDict)
    if (auto gain = ManagerLevelInfoCellContext::DescriptionOf(row); !gain.empty())
      LevelInfoTexts.Add(Make<StringContext>(
          fmt::format("<color={}>Lv.{} {}", level < rowLevel ? "#bebebe" : "#0ba860", rowLevel, gain)));
}

void ManagerInfoWindowContext::RefreshPassiveSkills(const ManagerModel* manager) {
  constexpr int slots = 2;
  DisposeAll(PassiveSkills);
  if (manager)
    for (int skill : manager->SkillIndexes)
      PassiveSkills.Add(Make<ManagerPassiveSkillCellContext>(skill, manager->Index, PassiveSkills.Count()));
  // Has to be read before the empty slots are added, since after that the count is at least two
  // even for a manager without skills.
  HasSkillChange.Set(PassiveSkills.Count() > 0);
  while (PassiveSkills.Count() < slots) PassiveSkills.Add(Make<ManagerPassiveSkillCellContext>(PassiveSkills.Count()));
}

// ---- new skills

void ManagerInfoWindowContext::OnClickChangeSkill() {
  auto manager = Manager.Get() ? Manager.Get()->ManagerModel() : nullptr;
  // A redraw needs at least one skill to replace, and _changing keeps a second click from starting
  // another while an ad or popup is open.
  if (!manager || manager->SkillIndexes.empty() || _changing) return;
  _changing =
      StartRoutine(IsSkillChangeIsAd.Get() ? ChangeSkillForAd(Manager.Get()) : ChangeSkillForGems(Manager.Get()));
}

// The cell is taken by value, so the routine keeps it alive and stays with the same manager even
// if the window moves on to another one during the ad.
Task<> ManagerInfoWindowContext::ChangeSkillForAd(std::shared_ptr<ManagerListCellContext> cell) {
  bool isWatched = co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::ManagerSkillRefresh);
  // Looked up after the wait rather than before it, so no model pointer is held while the ad runs.
  auto manager = cell->ManagerModel();
  if (!isWatched || !manager) co_return;
  // Marked before the redraw, because RandomPickSkill refreshes the window and the button must
  // switch to gems by then.
  manager->SetSkillChangedDaily();
  RandomPickSkill(*manager);
}

Task<> ManagerInfoWindowContext::ChangeSkillForGems(std::shared_ptr<ManagerListCellContext> cell) {
  auto price = SkillResetPrice();
  // Asks about the gems first, so the player does not confirm something that cannot be paid.
  if (!ContextControl::CheckEnough(price)) co_return;
  bool isConfirmed = co_await ContextControl::OpenConfirmPopup(
      {.Title = ScriptLocalization::UI_Manager_Management_Button::ChangeSkill(),
       .Text = fmt::format("{}\n{}", ScriptLocalization::UI_Manager_Management_Information_Skill_Description::Note(),
                           price.ToWithIconString()),
       .Cancel = ScriptLocalization::UI::Cancel()});
  auto manager = cell->ManagerModel();
  // The order matters: payment comes last, so nothing is taken after a cancel or when there is no
  // manager. Skills change only if the payment succeeds.
  if (isConfirmed && manager && ContextControl::TryPay(price, ItemChangeReason::Manager)) RandomPickSkill(*manager);
}

void ManagerInfoWindowContext::RandomPickSkill(ManagerModel& manager) {
  manager.RandomPickSkill();
  // The skill manager has to pick up the new passive skills after the draw.
  SkillManager::Instance()->RefreshManagerPassiveSkill();
  CloudServicesManager::LogDesignEvent("Manager:RefreshSkill");
  Refresh();
  // Refresh has just replaced the cells, so the effect is played on the new ones, one frame later.
  After(NextFrame(), [this] {
    for (auto& cell : PassiveSkills) cell->InvokeSkillChangeEffect();
  });
}

// ---- the skills that there are

void ManagerSkillProbabilityWindowContext::Initialize() {
  // Rebuilds the cells when the language changes while the window exists.
  Listen(Localization::OnChanged, &ManagerSkillProbabilityWindowContext::Refresh);
}

void ManagerSkillProbabilityWindowContext::Refresh() {
  DisposeAll(Cells);
  for (auto& [index, row] : DataContainer::Instance()->ManagerPassiveSkillDict)
    Cells.Add(Make<ProbabilityCellContext>(row));
}
