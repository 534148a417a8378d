#include "engine/canvas/fingers.h"

namespace engine {

FIELDS(Touchable, OnDown, OnUp, OnClick, OnDragBegin, OnDrag, OnDragEnd, OnDeselect)
FIELDS(Button, IsInteractable)
FIELDS(Toggle, IsOn)
FIELDS(Slider, Value, Min, Max, IsWhole)
FIELDS(TextField, Text, Limit, OnSubmit, Submit)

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
  Listen(Text.OnChanged, &TextField::Show);
  Show();
}

void TextField::Frame() {
  bool isTyping = Canvas::Selected() == &Object();
  if (std::exchange(_isTyping, isTyping) != isTyping) {
    Input::ShowKeyboard(isTyping);
    Show();
  }
  if (!isTyping) return;
  if (auto typed = Input::Typed(); !typed.empty()) Type(typed);
  if (Input::WentDown("Backspace")) Erase();
  if (Input::WentDown("Return")) Submit();
}

void TextField::Disabled() {
  if (std::exchange(_isTyping, false)) Input::ShowKeyboard(false);
}

static bool IsStart(char byte) { return (byte & 0xC0) != 0x80; }  // of a code point

void TextField::Type(const std::string& text) {
  auto all = Text.Get() + text;
  int count = 0;
  for (size_t i = 0; i < all.size() && Limit > 0; i++)
    if (IsStart(all[i]) && ++count > Limit) all.resize(i);
  Text.Set(all);
}

void TextField::Erase() {
  auto text = Text.Get();
  while (!text.empty() && !IsStart(text.back())) text.pop_back();
  if (!text.empty()) text.pop_back();
  Text.Set(text);
}

void TextField::Submit() {
  if (_isTyping) Fingers::Select(nullptr);
  OnSubmit.Raise(Text.Get());
}

void TextField::Show() {
  auto text = Object().Find("Text");
  if (auto label = text ? text->Get<Label>() : nullptr) label->Text = Label::Plain(Text.Get()) + (_isTyping ? "|" : "");
  if (auto hint = Object().Find("Hint")) hint->SetActive(Text.Get().empty() && !_isTyping);
}

}  // namespace engine
