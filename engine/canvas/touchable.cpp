/*
 * Gives toggles, sliders and text fields their response to touches and keys. Each listens to its
 * own property, so a change by hand and one from other code both reach Show, which updates the
 * named children that exist. A text field edits a TypedLine and copies it to Text after each
 * stroke; its Frame starts and ends typing by watching which object the canvas has selected.
 */
#include "engine/canvas/fingers.h"

namespace engine {

FIELDS(Touchable, OnDown, OnUp, OnClick, OnDragBegin, OnDrag, OnDragEnd, OnDeselect)
FIELDS(Button, IsInteractable)
FIELDS(Toggle, IsOn)
FIELDS(Slider, Value, Min, Max, IsWhole)
FIELDS(TextField, Text, Limit, OnSubmit)

void Toggle::Created() {
  Listen(IsOn.OnChanged, &Toggle::Show);
  Show();
}

void Toggle::Click(const Pointer& pointer) { IsOn.Set(!IsOn.Get()); }

void Toggle::Show() {
  if (auto on = Object().Find("On")) on->SetActive(IsOn.Get());
}

void Slider::Created() {
  Listen(Value.OnChanged, &Slider::Show);
  Show();
}

void Slider::Changed() { Show(); }

void Slider::Click(const Pointer& pointer) { Drag(pointer); }

void Slider::Drag(const Pointer& pointer) {
  auto panel = Object().Get<Panel>();
  auto point = panel ? panel->PointAt(pointer.Position) : std::nullopt;
  auto area = panel ? panel->Area() : Rect();
  if (!point || area.Width <= 0) return;
  // The share of the width becomes the value: from 2 to 10, a touch at a quarter of the width
  // gives 4.
  float value = Min + (Max - Min) * std::clamp((point->x - area.X) / area.Width, 0.f, 1.f);
  Value.Set(IsWhole ? std::round(value) : value);
}

void Slider::Show() {
  float part = Max > Min ? std::clamp((Value.Get() - Min) / (Max - Min), 0.f, 1.f) : 0;
  if (auto fill = Object().Find("Fill"))
    if (auto image = fill->Get<Image>()) image->Fill = part;
  if (auto handle = Object().Find("Handle"))
    if (auto panel = handle->Get<Panel>()) panel->Anchor.x = panel->Anchor.z = part;
}

void TextField::Created() {
  Listen(Text.OnChanged, &TextField::TakeText);
  TakeText();
}

// Other code may have set the text.
void TextField::TakeText() {
  // Text.Set in Type and Press leads back here. The comparison keeps the line then, since a new
  // one would put the caret at the end and lose the selection.
  if (_line.Text() != Text.Get()) _line = TypedLine(Text.Get());
  Show();
}

void TextField::Frame() {
  bool isTyping = Canvas::Selected() == &Object();
  // True only in the frame where typing begins or ends, so the keyboard is not switched again in
  // between.
  if (std::exchange(_isTyping, isTyping) != isTyping) {
    Input::ShowKeyboard(isTyping);
    _line.MoveTo(_line.End());
    Show();
  }
  if (!isTyping) return;
  for (auto& stroke : Input::Strokes()) {
    if (stroke.Text.empty())
      Press(stroke);
    else
      Type(stroke.Text);
  }
}

void TextField::Disabled() {
  if (std::exchange(_isTyping, false)) Input::ShowKeyboard(false);
}

void TextField::Type(const std::string& text) {
  _line.Type(text, Limit);
  Text.Set(_line.Text());
  Show();
}

void TextField::Press(const Stroke& stroke) {
  auto& key = stroke.Key;
  if (stroke.IsControl) PressWithControl(key);
  if (key == "Left") _line.Step(-1, stroke.IsShift);
  if (key == "Right") _line.Step(1, stroke.IsShift);
  if (key == "Home") _line.MoveTo(0, stroke.IsShift);
  if (key == "End") _line.MoveTo(_line.End(), stroke.IsShift);
  if (key == "Backspace") _line.Erase(-1);
  if (key == "Delete") _line.Erase(1);
  Text.Set(_line.Text());
  Show();
  if (key == "Return") Submit();
}

void TextField::PressWithControl(const std::string& key) {
  if (key == "A") _line.SelectAll();
  // Copying comes before X erases the selection. Without a selection the clipboard keeps what it
  // has.
  if ((key == "C" || key == "X") && !_line.Selected().empty()) Device::SetClipboard(_line.Selected());
  if (key == "X") _line.Type("");
  if (key == "V") _line.Type(Device::Clipboard(), Limit);
}

void TextField::Submit() {
  // Typing ends before the listeners hear of the text.
  if (_isTyping) Fingers::Select(nullptr);
  OnSubmit.Raise(Text.Get());
}

void TextField::Show() {
  auto text = Object().Find("Text");
  if (auto label = text ? text->Get<Label>() : nullptr)
    label->Text = _isTyping ? _line.Shown() : Label::Plain(Text.Get());
  if (auto hint = Object().Find("Hint")) hint->SetActive(Text.Get().empty() && !_isTyping);
}

}  // namespace engine
