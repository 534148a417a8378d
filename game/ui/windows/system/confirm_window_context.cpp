#include "game/ui/windows/system/confirm_window_context.h"

#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(ConfirmWindowContext, Title, Contents, ConfirmText, CancelText, TitleColor, ConfirmColor, HasRectangularCancel,
       HasCircleCancel, PressConfirm, PressCancel)

Answer<bool> ConfirmWindowContext::Open(const ConfirmPopup& popup) {
  if (_isDeadEnd) return {};  // the game cannot continue from there
  if (!popup.IsDeadEnd) Dismiss();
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
  _otherwise = popup.Otherwise;
  _answer.emplace();
  auto answer = *_answer;
  UINavigation::PushToTop(WindowName::Confirm);  // it may have been hidden below other windows
  return answer;
}

// The window closes before the answer is given, so that the answer can lead to the next question.
void ConfirmWindowContext::Close(bool isConfirmed) {
  auto answer = std::exchange(_answer, {});
  UINavigation::Pop();
  if (answer) answer->Give(isConfirmed);
}
void ConfirmWindowContext::Dismiss() {
  if (_answer && !_isDeadEnd) std::exchange(_answer, {})->Give(_otherwise);
}
// A dead end opens again if it was closed or covered: nothing may continue before its button is pressed.
void ConfirmWindowContext::OnDefocus() {
  if (_answer && _isDeadEnd) After(NextFrame(), [] { UINavigation::PushToTop(WindowName::Confirm); });
}

void ConfirmWindowContext::PressConfirm() { Close(true); }
void ConfirmWindowContext::PressCancel() { Close(false); }

// Without a cancel button, the player must answer.
void ConfirmWindowContext::OnBack() {
  if (HasRectangularCancel.Get() || HasCircleCancel.Get()) UINavigation::Pop();
}
