#include "game/devtools/overlay/options_panel_context.h"

FIELDS(OptionContext, Name)
FIELDS(OptionActionContext, Press)
FIELDS(OptionValueContext, Text, IsWrong, HasRange, Share, Step)
FIELDS(OptionCategoryContext, Name, IsSelected, Options, Press)
FIELDS(OptionsPanelContext, Categories, Selected)

void OptionActionContext::Press() { _field.Access->Call(_field.In(_object), {}); }

// ---- a value

OptionValueContext::OptionValueContext(const Field& field, void* object, OptionOffer offer)
    : OptionContext(field, object), HasRange(offer.Range.has_value()), _offer(std::move(offer)) {}

void OptionValueContext::Initialize() {
  Refresh();
  Listen(Text.OnChanged, &OptionValueContext::Write);
  if (!HasRange) return;
  auto range = *_offer.Range;
  auto value = static_cast<float>(ReadNumber(_field.Read(_object)));
  Share.Set(std::clamp((value - range.x) / (range.y - range.x), 0.f, 1.f));
  Listen(Share.OnChanged, &OptionValueContext::Slide);
}

void OptionValueContext::Refresh() {
  auto value = _field.Read(_object);
  Text.Set(value.is_number_float() ? fmt::format("{}", value.get<float>()) : ReadText(value));
}

void OptionValueContext::Write(const std::string& text) {
  try {
    _field.Write(_object, text);
    IsWrong.Set(false);
  } catch (const std::exception&) {
    IsWrong.Set(true);
  }
}

void OptionValueContext::Step(int by) {
  auto value = _field.Read(_object);
  auto& choices = _offer.Choices;
  if (choices.empty()) {
    Text.Set(std::to_string(ReadWhole(value, INT_MIN, INT_MAX) + by));
    return;
  }
  auto place = std::ranges::find(choices, ReadText(value)) - choices.begin();
  Text.Set(choices[(place + by + std::ssize(choices)) % std::ssize(choices)]);
}

void OptionValueContext::Slide(float share) {
  Text.Set(fmt::format("{:.1f}", std::lerp(_offer.Range->x, _offer.Range->y, share)));
}

// ---- the panel

void OptionsPanelContext::Add(const Field& field, void* object, const Offers& offers) {
  if (field.Kind == FieldKind::Method) {
    CategoryOf(field).Options.Add(Make<OptionActionContext>(field, object));
  } else if (field.Kind == FieldKind::Value) {
    auto offer = offers.contains(field.Name) ? offers.at(field.Name) : OptionOffer();
    CategoryOf(field).Options.Add(Make<OptionValueContext>(field, object, offer));
  }
}

OptionCategoryContext& OptionsPanelContext::CategoryOf(const Field& field) {
  for (auto& category : Categories)
    if (category->Name == field.ClassName) return *category;
  auto category = Make<OptionCategoryContext>(field.ClassName);
  Listen(category->OnPressed, &OptionsPanelContext::Select);
  Categories.Add(category);
  if (!Selected.Get()) Select(category.get());
  return *category;
}

void OptionsPanelContext::Select(OptionCategoryContext* chosen) {
  for (auto& category : Categories) {
    category->IsSelected.Set(category.get() == chosen);
    if (category.get() == chosen) Selected.Set(category);
  }
}

void OptionsPanelContext::Refresh(const std::string& option) {
  for (auto& category : Categories)
    for (auto& line : category->Options)
      if (auto value = std::dynamic_pointer_cast<OptionValueContext>(line); value && value->Name == option)
        value->Refresh();
}
