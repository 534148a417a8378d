#pragma once

#include "game/ui/windows/home/home_part_context.h"

class SuddenQuestModel;

// A sudden quest on the home screen: its menu, its time left, and a tooltip with the reward. It ends the quest when the
// time is up.
class SuddenQuestCellContext : public WindowContext {
 public:
  Property<Picture> IconSprite;
  Property<float> QuestProgressPercentage;
  Property<std::string> QuestProgressText, QuestRemainTimeText;
  Property<bool> IsQuestComplete;

  // The tooltip of a new cell shows for a moment; a press opens it in full.
  Property<bool> IsToolTipActive, IsToolTipDescriptionActive;
  Property<std::string> Title, Description;
  Property<Picture> SkillIconSprite;
  Property<std::string> SkillName, SkillDuration;
  Property<bool> IsDurationZero;
  Property<Rgba> RarityColor;

  explicit SuddenQuestCellContext(std::shared_ptr<SuddenQuestModel> quest) : _quest(std::move(quest)) {}
  void Initialize() override;
  void Refresh();
  void RefreshLocalize();

  void SetTooltipActive(bool isActive);
  void PressSuddenQuestButton();
  void PressRegachaMenuButton();  // another quest, for cash
  void PressShortcutButton();     // to the tower that makes the menu

 protected:
  void OnDefocus() override { SetTooltipActive(false); }

 private:
  void ShowTimeLeft();
  void RefreshTimer();
  Task<> Swap();

  std::shared_ptr<SuddenQuestModel> _quest;
  Routine _swapping;
};

// The part of the home screen that holds a cell for each sudden quest.
class SuddenQuestListContext : public HomePartContext {
 public:
  Collection<SuddenQuestCellContext> SuddenQuestCells;
  Property<bool> HasSuddenQuest;

  void Initialize() override;
  void Dispose() override;
  bool CloseDetails() override;

 private:
  void OnSuddenQuestChanged();
};
