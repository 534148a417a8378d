#pragma once

#include "game/ui/context_control.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/logo_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/managers/probability_cell_context.h"

struct MentoringResult;
struct MentorStatus;

// Mentor: the player as a mentor, with apprentices. Mentee: the player's own mentor.
ENUM(MentoringPage, Mentor, Mentee, Info)

class HonorRewardCellContext : public RewardItemContext {
 public:
  const int Index;
  Property<int> NeededMentees;

  explicit HonorRewardCellContext(int index);
};

// The phone's app of mentors and apprentices.
class MentoringWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<MentoringPage> ViewPage;
  Event<> ResetScrollRectPositionTrigger;

  // Apprentices.
  Property<int> MenteeCount, MenteeMaxCount;
  Collection<HonorRewardCellContext> HonorRewardItemContexts;
  Event<float> UpdateHonorRewardProgressbarTrigger;

  // The mentor.
  Property<bool> IsMentorRegistered;
  Property<std::string> NickNameOfRegisteredMentor;
  Property<std::string> LevelOfRegisteredMentor;  // or of the player who was found
  Property<std::shared_ptr<LogoContext>> MentorLogoContext;
  Property<int> ReceivableMentoringPoint, ReceivableMentoringPointMax;
  Event<float> UpdateReceivableMentoringPointProgressbarTrigger;

  // The draw.
  Property<int> RetainedMentoringPoint, GachaCost, ManyDrawsCost;
  Property<bool> IsGachaButtonInteractable = true;
  Event<> GachaBoxEffectTrigger;
  Collection<ProbabilityCellContext> ProbabilityCellContexts;
  Collection<DoubleStringContext> PointRules;  // what a mentor can do, and the points for it

  // The views over the pages.
  Property<bool> IsRegistrationViewActive, IsUnregistrationViewActive, IsRegistrationRewardViewActive;
  Property<std::string> NickNameToRegister;
  Property<bool> IsNickNameInputValid;  // that player was found
  Property<std::shared_ptr<LogoContext>> UserLogoContext;
  Property<std::string> RegisterDelayString;
  Property<int> FirstRegistrationPoint;

  void Initialize() override;
  void Dispose() override;
  void PressPageSelectionButton(MentoringPage page);
  void PressCloseButton() { OnBackRequested(); }
  void OnBackRequested() override;

  void PressShareLinkButton();
  void PressReceiveMentoringPointButton();
  void PressDrawGachaButton(int drawCount);

  void PressOpenMentorRegistrationViewButton();
  void OnMentorNickNameSubmitted();
  void PressRegisterMentorButton();
  void PressOpenMentorUnregistrationViewButton() { IsUnregistrationViewActive.Set(true); }
  void PressUnregisterMentorButton();

 protected:
  void OnShowing() override;
  void OnShown() override { ShowProgress(); }
  void OnDequeued() override { UserLogoContext.Set(nullptr); }

 private:
  void MakeExplanations();
  void RefreshMentor();
  void MakeHonors();
  void RefreshHonors();
  void ShowProgress();
  void OnHonorRewardSelected(int index, ItemCellContext* item);  // claims the reward, or says what the item is
  void ShowFoundPlayer(const MentorStatus& player);
  void OnMentorNicknameReplaced();
  Task<> Search(std::string nickName);
  Task<> Register(std::string nickName);
  Task<> OpenBox(std::vector<Item> items);

  MentoringPage _previousViewPage{};
  Routine _registration;
};
