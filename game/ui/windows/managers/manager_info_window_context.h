/*
 * Declares the window about one manager and the window that lists the passive skills. The first
 * has to be given a list cell through SetManager, and its other properties are then derived from
 * that cell, the data tables and the save. Its tabs are three flags of which SelectTab sets one,
 * while the level panel has a flag of its own and can be open over any tab.
 */
#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/managers/manager_level_info_context.h"
#include "game/ui/windows/managers/manager_skill_cell_context.h"
#include "game/ui/windows/managers/manager_window_context.h"
#include "game/ui/windows/managers/probability_cell_context.h"

// Everything about one manager, who appears as a live figure: story, skills and levels.
class ManagerInfoWindowContext : public WindowContext, public ICustomBackButton {
 public:
  // Empty until SetManager; Refresh does nothing until then.
  Property<std::shared_ptr<ManagerListCellContext>> Manager;
  Property<Picture> SkillTypeIcon;
  Property<std::string> ManagerFlavor, ManagerStory;
  Property<bool> IsStoryTabActive, IsActiveSkillTabActive, IsPassiveSkillTabActive;

  Property<std::shared_ptr<ManagerLevelInfoContext>> ManagerLevelInfo;
  Property<bool> IsLevelInfoActive;
  Collection<StringContext> LevelInfoTexts;  // what each level brings

  Property<std::shared_ptr<ManagerActiveSkillCellContext>> ActiveSkill;
  Property<std::shared_ptr<ManagerSkillCellContext>> FixedPassiveSkill;
  // Filled up with empty slots to at least two, so the count does not tell how many skills the
  // manager has.
  Collection<ManagerPassiveSkillCellContext> PassiveSkills;

  // The passive skills can be redrawn for an ad once a day, otherwise for gems.
  Property<bool> HasSkillChange, IsSkillChangeIsAd;
  Property<std::string> SkillChangePrice;
  Property<std::shared_ptr<AdButtonContext>> AdButton;

  void Initialize() override;
  void Dispose() override;
  void SetManager(std::shared_ptr<ManagerListCellContext> cell);
  // Rebuilds the skill cells and the level panel, so pointers to the old ones should not be kept.
  void Refresh();
  void OnBackRequested() override;

  void OnClickStoryTab() { SelectTab(IsStoryTabActive); }
  // The unique act is the active skill, and OnClickSkillTab below stands for the passive ones.
  void OnClickUniqueActTab() { SelectTab(IsActiveSkillTabActive); }
  void OnClickSkillTab() { SelectTab(IsPassiveSkillTabActive); }
  void OnClickManagerLevelInfo() { IsLevelInfoActive.Set(true); }
  void OnClickManagerLevelInfoClose() { IsLevelInfoActive.Set(false); }
  void OnClickChangeSkill();
  void OnClickSkillInfo();

 private:
  void OnFocus() override;
  void OnDequeued() override;
  void SelectTab(Property<bool>& tab);
  void RefreshLevelInfoTexts(int level);
  void RefreshPassiveSkills(const ManagerModel* manager);
  // Both routines take the cell by value, because they outlive the click that starts them.
  Task<> ChangeSkillForAd(std::shared_ptr<ManagerListCellContext> cell);
  Task<> ChangeSkillForGems(std::shared_ptr<ManagerListCellContext> cell);
  void RandomPickSkill(ManagerModel& manager);

  // The redraw in progress, kept so that a second click is ignored.
  Routine _changing;
};

// Which passive skills exist, and how they are drawn.
class ManagerSkillProbabilityWindowContext : public WindowContext {
 public:
  // One flag serves both tabs: false means the probabilities.
  Property<bool> IsSkillDescriptionTab;
  Collection<ProbabilityCellContext> Cells;

  void Initialize() override;
  void Refresh();
  void OnClickDescriptionTab() { IsSkillDescriptionTab.Set(true); }
  void OnClickProbabilityTab() { IsSkillDescriptionTab.Set(false); }
  void OnClickClose() { OnBack(); }

 private:
  // Fills the list anew at each showing.
  void OnShowing() override { Refresh(); }
};
