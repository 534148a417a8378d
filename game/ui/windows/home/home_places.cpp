/*
 * Sorts the parts of the home screen into their places and fits them to the space there is. Lines
 * of buttons and the element that must stay visible are measured again in each LateFrame, so they
 * follow buttons that come and go.
 */
#include "game/ui/windows/home/home_places.h"

FIELDS(HomePartList, Place)
FIELDS(ButtonLine, Room, Opposite, MaxScale)
FIELDS(WholeOnScreen, Below)

Template HomePartList::TemplateFor(const std::shared_ptr<Context>& item) {
  auto& part = dynamic_cast<HomePartContext&>(*item).Part();
  return part.Place == Place ? Assets::Get<Template>(part.Layout) : Template();
}

void ButtonLine::LateFrame() {
  float length = Length();
  // Both lines share the room: with lengths 300 and 200 in a room of 400, each is scaled to 400 /
  // 500 = 0.8.
  float needed = length + (Opposite && Opposite->IsActive() ? Opposite->Get<ButtonLine>()->Length() : 0);
  auto& around = Room ? *Room : *Object().Parent();
  float room = around.Get<Panel>()->Extent()[Along()];
  bool isCrowded = room > 0 && needed * MaxScale > room;
  Object().Get<Panel>()->Size[Along()] = length;
  Object().LocalScale = vec3(isCrowded ? room / needed : MaxScale);
}

int ButtonLine::Along() const { return Object().Get<Stack>()->Way == StackWay::Row ? 0 : 1; }

float ButtonLine::Length() const {
  int along = Along();
  float gap = Object().Get<Stack>()->Spacing[along];
  // Starts one gap short, as each button adds one: three of 100 with a gap of 10 make 320. An
  // empty line gives -10, which becomes 0.
  float length = -gap;
  for (auto& button : Object().Children()) {
    if (!button->IsActiveSelf()) continue;
    auto& panel = *button->Get<Panel>();
    length += std::max(panel.Size[along], panel.Extent()[along]) + gap;  // a new button is not laid out yet
  }
  return std::max(length, 0.f);
}

void WholeOnScreen::LateFrame() {
  constexpr float margin = 24;
  auto& panel = *Object().Get<Panel>();
  auto& around = *Object().Parent();
  float middle = around.ToWorld(vec3(0)).y, pixelsPerUnit = around.ToWorld({0, 1, 0}).y - middle;
  if (pixelsPerUnit <= 0) return;  // it is about to appear
  middle /= pixelsPerUnit;
  float screen = Screen::Size().y / pixelsPerUnit, height = panel.Extent().y;
  // With a screen of 1000, Below 100 and a height of 1000, the scale is 852 / 1000. Reach is then
  // 450, and both limits for the middle meet at 550.
  float scale = std::min(1.f, (screen - Below - 2 * margin) / std::max(height, 1.f));
  float reach = margin + height * scale / 2;
  Object().LocalScale = vec3(scale);
  panel.Offset.y = std::max(Below + reach, std::min(middle, screen - reach)) - middle;
}
