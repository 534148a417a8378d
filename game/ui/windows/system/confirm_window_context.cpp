#include "game/ui/windows/system/confirm_window_context.h"

#include "game/ui/ui_navigation.h"

FIELDS(ConfirmWindowContext, Title, Contents, ConfirmText, CancelText, TitleColor, ConfirmColor, HasRectangularCancel,
       HasCircleCancel, PressConfirm, PressCancel)

Answer<bool> ConfirmWindowContext::Open(const ConfirmPopup& popup) {
  if (_isDeadEnd) return {};  // nobody goes on from there
  if (_answer) std::exchange(_answer, {})->Give(false);
  Title.Set(popup.Title);
  Contents.Set(popup.Text);
  ConfirmText.Set(popup.Confirm.empty() ? ScriptLocalization::UI::Confirm() : popup.Confirm);
  CancelText.Set(popup.Cancel);
  TitleColor.Set(Rgba::Parse(popup.TitleColor).value_or(Rgba{0, 0, 0, 1}));
  ConfirmColor.Set(Rgba::Parse(popup.ConfirmColor).value_or(Rgba{0, 0, 0, 1}));
  bool hasCancel = popup.HasCancel || !popup.Cancel.empty();
  HasRectangularCancel.Set(hasCancel && !popup.Cancel.empty());
  HasCircleCancel.Set(hasCancel && popup.Cancel.empty());
  _isDeadEnd = popup.IsDeadEnd;
  _answer.emplace();
  auto answer = *_answer;
  if (_isDeadEnd && UINavigation::ContainsWindow(WindowName::Confirm))
    UINavigation::PopUntil(WindowName::Confirm);  // it may lie under others, unseen
  else
    UINavigation::Push(WindowName::Confirm);
  return answer;
}

// The window is gone before the answer comes, so that it can lead to the next question.
void ConfirmWindowContext::Close(bool isConfirmed) {
  UINavigation::Pop();
  if (_answer) std::exchange(_answer, {})->Give(isConfirmed);
}

void ConfirmWindowContext::PressConfirm() { Close(true); }
void ConfirmWindowContext::PressCancel() { Close(false); }
