#include "game/ui/windows/system/tooltip_window_context.h"

#include "engine/canvas/fingers.h"

#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(TooltipWindowContext, Texts, TextBoxPosition, TailPosition, TextBoxPivot, TailRotation, TooltipColor, PressBack,
       Close)

std::string TooltipWindowContext::TextOf(const std::string& term) {
  if (term != "FameCount") return Localization::Text(term);
  auto cafe = Saved::CurrentCafe();
  auto fame = Item(ItemType::Fame, cafe->Fame).ToWithIconString();
  auto row = DataContainer::Instance()->FameDict.Find(cafe->Index);
  int medal = cafe->CalculateFameMedalIndex();
  if (!row || medal >= std::ssize(row->RequireFames)) return fame;
  return fmt::format("{} / {}", fame, row->RequireFames[medal]);
}

void TooltipWindowContext::SetToolTip(SceneObject& target, const std::vector<std::string>& texts,
                                      std::optional<Rgba> color) {
  if (color) TooltipColor.Set(*color);
  if (texts.empty() || (texts.size() == 1 && texts[0].empty())) return;
  DisposeAll(Texts);
  for (auto& text : texts) Texts.Add(Make<StringContext>(text));
  _explained = &target;
  SetBubble(target);
}

// Above the element in the lower half of the screen, below it in the upper one.
void TooltipWindowContext::SetBubble(const SceneObject& target) {
  constexpr float gap = 40;
  auto place = target.Position();
  auto screen = Screen::Size();
  auto panel = target.Get<Panel>();
  float height = panel ? glm::length(target.ToWorld({0, panel->Extent().y, 0}) - place) : 0;
  float distance = height / 2 + gap * screen.x / 1080;
  bool isAbove = place.y <= screen.y / 2;
  place.y += isAbove ? distance : -distance;
  TextBoxPivot.Set({std::clamp(place.x / screen.x, 0.1f, 0.9f), isAbove ? 0 : 1});
  TextBoxPosition.Set(place);
  TailPosition.Set(place);
  TailRotation.Set(FromDegrees({0, 0, isAbove ? 0 : 180}));
}

void TooltipWindowContext::Close() { UINavigation::Pop(); }

// A tap beside the bubble also presses the button there, but the end of a swipe does not. The button that the bubble
// explains is not pressed, because it would only open the bubble again.
void TooltipWindowContext::PressBack() {
  auto place = Fingers::LastTap();
  UINavigation::Pop();
  auto touched = place ? Canvas::At(*place) : nullptr;
  auto button = touched ? touched->GetAbove<Button>() : nullptr;
  if (button && !(_explained && _explained->GetAbove<Button>() == button)) Fingers::Tap(*place);
}
