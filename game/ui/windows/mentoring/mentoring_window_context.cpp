/*
 * Runs the mentoring window: the player's own apprentices and honours, the chosen mentor with the
 * points earned from them, and the draw that spends those points. The logic object holds the
 * state, and the Refresh methods copy it into properties when the window is shown, after actions
 * and on the logic's events. Choosing a mentor goes in order: open the view, search for a
 * nickname, then register the player who was found. Progress bars are driven by events instead of
 * properties, so ShowProgress has to be called again whenever their values or the page change.
 */
#include "game/ui/windows/mentoring/mentoring_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/foundation/links.h"
#include "game/logic/game_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/server/backend_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

FIELDS(HonorRewardCellContext, NeededMentees)
FIELDS(MentoringWindowContext, ViewPage, ResetScrollRectPositionTrigger, MenteeCount, MenteeMaxCount,
       HonorRewardItemContexts, UpdateHonorRewardProgressbarTrigger, IsMentorRegistered, NickNameOfRegisteredMentor,
       LevelOfRegisteredMentor, MentorLogoContext, ReceivableMentoringPoint, ReceivableMentoringPointMax,
       UpdateReceivableMentoringPointProgressbarTrigger, RetainedMentoringPoint, GachaCost, ManyDrawsCost,
       IsGachaButtonInteractable, GachaBoxEffectTrigger, ProbabilityCellContexts, PointRules, IsRegistrationViewActive,
       IsUnregistrationViewActive, IsRegistrationRewardViewActive, NickNameToRegister, IsNickNameInputValid,
       UserLogoContext, RegisterDelayString, FirstRegistrationPoint, PressPageSelectionButton, PressCloseButton,
       PressShareLinkButton, PressReceiveMentoringPointButton, PressDrawGachaButton,
       PressOpenMentorRegistrationViewButton, OnMentorNickNameSubmitted, PressRegisterMentorButton,
       PressOpenMentorUnregistrationViewButton, PressUnregisterMentorButton)

namespace {
// Only the displayed price is computed from this. The number actually drawn arrives as the
// argument of PressDrawGachaButton, so the layout and this constant have to change together.
constexpr int ManyDraws = 5;  // as the second button of the layout says

MentoringLogic& Logic() { return GameLogic::Mentoring(); }

// Shows the message of a failed result and passes the outcome on. Callers that only want the
// player to be told ignore the return value.
bool SucceedsOrTells(const MentoringResult& result) {
  if (!result.IsSuccess) ContextControl::ToastSystemMessage(result.Message);
  return result.IsSuccess;
}

std::string LevelText(const MentorStatus& player) {
  // Level 0 marks a status without a known player, and the label is then left empty.
  return player.Level == 0 ? "" : fmt::format("Lv. {}", player.Level);
}

std::shared_ptr<LogoContext> LogoOf(const MentorStatus& player) {
  auto logo = Make<LogoContext>();
  logo->Refresh(player.LogoSymbolIdx, player.LogoBackColorIdx, player.LogoSymbolColorIdx);
  return logo;
}

// The delay depends on how many times a mentor has been registered. Hours are rounded down: 59 is
// shown as 59 minutes, 60 as 1 hour, and 150 as 2 hours.
std::string GetRetryRegisterDelayString() {
  constexpr int hour = 60;
  int minutes = MentoringLogic::GetRegisterDelayMinutes(Logic().GetRegisterMentorCount());
  if (minutes < hour) return std::to_string(minutes) + ScriptLocalization::Utilities::Minute_Digit();
  return std::to_string(minutes / hour) + ScriptLocalization::Utilities::Hour_Digit();
}

}  // namespace

HonorRewardCellContext::HonorRewardCellContext(int index)
    : RewardItemContext(std::to_string(index), false, false, false, MentoringLogic::GetHonorRewards(index)),
      Index(index),
      NeededMentees(MentoringLogic::GetMenteeCountForHonorReward(index)) {}

void MentoringWindowContext::Initialize() {
  auto& config = DataContainer::Instance()->MentoringConfig;
  MenteeMaxCount.Set(MentoringLogic::GetMenteeMaxCount());
  ReceivableMentoringPointMax.Set(MentoringLogic::GetReceivableMentoringPointMax());
  GachaCost.Set(config.GachaCost);
  ManyDrawsCost.Set(config.GachaCost * ManyDraws);
  FirstRegistrationPoint.Set(config.FirstRegistrationPoint);
  // Clearing the name from code changes the same property, so it passes through this handler just
  // as typing does.
  Listen(NickNameToRegister.OnChanged, &MentoringWindowContext::OnMentorNicknameReplaced);
  Listen(Logic().OnMentorStatusChanged, &MentoringWindowContext::RefreshMentor);
  // The count arrives separately from the mentor's status. The bar needs its own call, since
  // RefreshHonors only sets properties.
  Listen(Logic().OnMenteeCountChanged, [this] {
    RefreshHonors();
    ShowProgress();
  });
}

void MentoringWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(HonorRewardItemContexts);
  DisposeAll(ProbabilityCellContexts);
}

// ---- the pages

void MentoringWindowContext::OnShowing() {
  // Each showing starts on the first page with the views closed and the name empty, whatever state
  // the window was left in.
  ViewPage.Set(MentoringPage::Mentor);
  _previousViewPage = MentoringPage::Mentor;
  IsRegistrationViewActive.Set(false);
  IsUnregistrationViewActive.Set(false);
  IsRegistrationRewardViewActive.Set(false);
  NickNameToRegister.Set("");
  RefreshMentor();
  MakeHonors();
  MakeExplanations();
  ResetScrollRectPositionTrigger.Raise();
  // Fetches only when a mentor is chosen but the status is not valid. This callback merely reports
  // a failure; updating the labels is left to the listener on OnMentorStatusChanged.
  if (Logic().HasMentor() && !Logic().GetMentorStatus().IsValid())  // the server did not answer at the start
    Listen(Logic().FetchMentorStatus(), [](const MentoringResult& result) { SucceedsOrTells(result); });
}

void MentoringWindowContext::MakeExplanations() {
  auto& config = DataContainer::Instance()->MentoringConfig;
  // This runs at every showing, so the old rows are disposed first; otherwise the lists would grow
  // each time.
  DisposeAll(PointRules);
  // The deed completes the text key: "Login" becomes "UI/Invite/Question/Point/Login". The first
  // element is a spelled-out pair so that the type of the list can be deduced.
  for (auto [deed, points] : {std::pair("Login", config.MentorDailyLoginPoint),
                              {"Ad", config.MentorWatchAdPoint},
                              {"Purchase", config.MentorPurchasePoint}})
    PointRules.Add(Make<DoubleStringContext>(Localization::Text(fmt::format("UI/Invite/Question/Point/{}", deed)),
                                             fmt::format("+{}", points)));

  DisposeAll(ProbabilityCellContexts);
  for (auto& [key, row] : DataContainer::Instance()->MentoringGachaRewardDict) {
    auto& item = row.RewardItem.value();
    auto cell = Make<ProbabilityCellContext>(item.ToLongString(false), row.Percentage);
    cell->Icon.Set(ObjectFactory::GetItemTypeSprite(item.ItemType, item.Id));
    ProbabilityCellContexts.Add(cell);
  }
}

void MentoringWindowContext::PressPageSelectionButton(MentoringPage page) {
  // Pressing the current page must not reach the next line. On Info it would store Info as its own
  // previous page, and going back would no longer lead anywhere.
  if (page == ViewPage.Get()) return;
  _previousViewPage = ViewPage.Get();
  ViewPage.Set(page);
  After(NextFrame(), [this] { ShowProgress(); });  // by then its bar exists
}

void MentoringWindowContext::ShowProgress() {
  UpdateHonorRewardProgressbarTrigger.Raise(Logic().GetHonorRewardProgress());
  // The cast comes before the division, so 30 of 100 gives 0.3 and not an integer 0. The maximum
  // has to be above zero.
  UpdateReceivableMentoringPointProgressbarTrigger.Raise(static_cast<float>(ReceivableMentoringPoint.Get()) /
                                                         ReceivableMentoringPointMax.Get());
}

void MentoringWindowContext::OnBackRequested() {
  // One back press closes one open view and stops there. The page is only considered once no view
  // is open.
  for (auto view : {&IsRegistrationViewActive, &IsUnregistrationViewActive, &IsRegistrationRewardViewActive}) {
    if (!view->Get()) continue;
    view->Set(false);
    return;
  }
  // Info returns to the page it was opened from. That step stores Info as the previous page, which
  // has no effect, because going back from the other two pages leaves the window.
  if (ViewPage.Get() == MentoringPage::Info)
    PressPageSelectionButton(_previousViewPage);
  else
    UINavigation::Pop();
}

// ---- apprentices

void MentoringWindowContext::MakeHonors() {
  // The cells are made anew at each showing, and their listeners with them, while later changes
  // only go through RefreshHonors.
  DisposeAll(HonorRewardItemContexts);
  for (int index = 0; index < MentoringLogic::GetHonorRewardCount(); index++) {
    auto cell = Make<HonorRewardCellContext>(index);
    // The index is captured by value, as the loop variable is gone by the time a cell is selected.
    Listen(cell->OnSelected,
           [this, index](RewardItemContext*, ItemCellContext* item) { OnHonorRewardSelected(index, item); });
    HonorRewardItemContexts.Add(cell);
  }
  RefreshHonors();
}

void MentoringWindowContext::RefreshHonors() {
  MenteeCount.Set(Logic().GetMenteeCount());
  // Changes flags on the existing cells without rebuilding them, so it can run while the list is
  // on screen.
  for (auto& cell : HonorRewardItemContexts) {
    cell->IsGranted.Set(Logic().IsHonorRewardGranted(cell->Index));
    cell->IsGrantable.Set(Logic().IsHonorRewardGrantable(cell->Index));
  }
}

void MentoringWindowContext::OnHonorRewardSelected(int index, ItemCellContext* item) {
  // The index serves as a position in the collection too, which holds because MakeHonors adds the
  // cells in order from 0. A reward that cannot be claimed yet only shows the item's name, and
  // item may be null.
  if (!HonorRewardItemContexts[index]->IsGrantable.Get()) {
    if (item) item->InvokeRewardName();
    return;
  }
  auto result = Logic().GrantHonorReward(index);
  // Runs before the result is checked, so the cells match the logic after a failed claim as well.
  RefreshHonors();
  if (SucceedsOrTells(result))
    ReceiveItemWindowContext::Open(ScriptLocalization::UI_Invite_Mentor::RewardTitle(), result.Items);
}

void MentoringWindowContext::PressShareLinkButton() {
  auto invitation = Localization::Fill(ScriptLocalization::UI_Invite_Mentor::InviteMsg(),
                                       {{LocalizeParams::Name, BackendManager::UserNickName()}});
  // The invitation goes out without a link when none is configured.
  if (Links::Has("invite")) invitation += "\n" + Links::Url("invite");
  Device::Share({}, invitation);
}

// ---- the mentor and the points

void MentoringWindowContext::RefreshMentor() {
  auto& mentor = Logic().GetMentorStatus();
  IsMentorRegistered.Set(Logic().HasMentor());
  NickNameOfRegisteredMentor.Set(Label::Plain(mentor.NickName));
  // ShowFoundPlayer writes to this property too, so this call also replaces the level of a
  // searched player with that of the mentor.
  LevelOfRegisteredMentor.Set(LevelText(mentor));
  // Without a mentor the logo is null, whereas the search view gets a logo even for an empty
  // player.
  MentorLogoContext.Set(Logic().HasMentor() ? LogoOf(mentor) : nullptr);
  ReceivableMentoringPoint.Set(Logic().ReceivablePointFromMentor());
  RetainedMentoringPoint.Set(Logic().GetRetainedPoints());
  RegisterDelayString.Set(GetRetryRegisterDelayString());
  ShowProgress();
}

void MentoringWindowContext::PressReceiveMentoringPointButton() {
  // Asks the logic directly, as the displayed number is only a copy from the last refresh.
  if (Logic().ReceivablePointFromMentor() < 1) {
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_Invite_Refusal::NoPoints());
    return;
  }
  Logic().ApplyMentorStatusToMyData();
  RefreshMentor();
}

void MentoringWindowContext::PressDrawGachaButton(int drawCount) {
  // The flag is off while a box is opening, so a second tap cannot start another draw during the
  // effect.
  if (!IsGachaButtonInteractable.Get()) return;
  // The draw is already settled here, and the routine only presents its items. A refused draw
  // shows its message and starts no effect.
  if (auto draw = Logic().DrawGacha(drawCount); SucceedsOrTells(draw)) StartRoutine(OpenBox(draw.Items));
}

Task<> MentoringWindowContext::OpenBox(std::vector<Item> items) {
  constexpr double shaking = 0.5;
  IsGachaButtonInteractable.Set(false);
  GachaBoxEffectTrigger.Raise();
  co_await Seconds(shaking);
  // Set after the half second of shaking, together with freeing the button and just before the
  // items are shown.
  RetainedMentoringPoint.Set(Logic().GetRetainedPoints());
  IsGachaButtonInteractable.Set(true);
  ReceiveItemWindowContext::Open(ScriptLocalization::UI_ReceiveItem_Title::Default(), items);
}

// ---- choosing and releasing

void MentoringWindowContext::PressOpenMentorRegistrationViewButton() {
  // A refusal is explained at once, before the player types a name.
  if (!SucceedsOrTells(Logic().CanRegister())) return;
  NickNameToRegister.Set("");
  // An empty status clears the previous search: no valid name, no level, and a logo from default
  // values.
  ShowFoundPlayer({});
  IsRegistrationViewActive.Set(true);
}

void MentoringWindowContext::ShowFoundPlayer(const MentorStatus& player) {
  // This flag is what permits registering, so only a valid player opens the way to
  // PressRegisterMentorButton.
  IsNickNameInputValid.Set(player.IsValid());
  LevelOfRegisteredMentor.Set(LevelText(player));
  UserLogoContext.Set(LogoOf(player));
}

void MentoringWindowContext::OnMentorNicknameReplaced() {
  StopRoutine("Search");  // its answer would be about the old name
  // An edit withdraws the found player. If "abc" was found and the text becomes "abcd",
  // registering is blocked until the new name has been searched.
  if (IsNickNameInputValid.Get()) ShowFoundPlayer({});
}

void MentoringWindowContext::OnMentorNickNameSubmitted() {
  // No search starts during a registration, since its answer would overwrite the view. The routine
  // is named so that OnMentorNicknameReplaced can stop it.
  if (!_registration) StartRoutine("Search", Search(NickNameToRegister.Get()));
}

Task<> MentoringWindowContext::Search(std::string nickName) {
  auto found = co_await Logic().ValidateUserInfoAsync(nickName);
  SucceedsOrTells(found);
  // Runs after a failure too; whether the player counts as found is decided by IsValid, not by the
  // result.
  ShowFoundPlayer(found.Player);
}

void MentoringWindowContext::PressRegisterMentorButton() {
  if (_registration || !IsNickNameInputValid.Get()) return;
  // Cleared before the request starts, so the button is off while the answer is awaited.
  IsNickNameInputValid.Set(false);
  _registration = StartRoutine(Register(NickNameToRegister.Get()));
}

Task<> MentoringWindowContext::Register(std::string nickName) {
  // A refusal leaves the view open with an empty name, ready for another try.
  if (!SucceedsOrTells(co_await Logic().RegisterMentor(nickName))) {
    NickNameToRegister.Set("");
    ShowFoundPlayer({});
    co_return;
  }
  SucceedsOrTells(co_await Logic().FetchMentorStatus());  // the mentor is already chosen, even if this fails
  RefreshMentor();
  IsRegistrationViewActive.Set(false);
  // The reward view follows only the first registration. With a count of 2 or more, the
  // registration view simply closes.
  IsRegistrationRewardViewActive.Set(Logic().GetRegisterMentorCount() == 1);
}

void MentoringWindowContext::PressUnregisterMentorButton() {
  SucceedsOrTells(Logic().UnregisterMentor());
  // The question closes whether or not the release succeeded; a failure is told by the toast.
  IsUnregistrationViewActive.Set(false);
}
