/*
 * Serves three home screen buttons with one class: the content of a button's HomePart picks its
 * box through FloorBox::Of, and a click is handed on to that box.
 */
#include "game/ui/windows/boxes/box_button_context.h"

#include "game/cafe/boxes/floor_box.h"

FIELDS(BoxButtonContext, IsAdActive, ClickBoxButton)

ANNOUNCE(HomePart{.Layout = "tip_box_button", .Place = HomePlace::Left, .Order = 10, .Content = ContentType::TipBox});
ANNOUNCE(HomePart{
    .Layout = "cheese_box_button", .Place = HomePlace::Left, .Order = 20, .Content = ContentType::Cheese});
ANNOUNCE(HomePart{
    .Layout = "speed_boost_box_button", .Place = HomePlace::Left, .Order = 30, .Content = ContentType::SpeedBoostBox});

void BoxButtonContext::Initialize() {
  HomePartContext::Initialize();
  // The event concerns all boxes, so a button looks up its own again each time.
  Listen(*FloorBox::OnAnyFullChanged, &BoxButtonContext::Refresh);
}

void BoxButtonContext::Refresh() {
  auto box = FloorBox::Of(*Part().Content);
  // Without a box for this content the button stays inactive.
  IsAdActive.Set(box && box->IsFull);
}

void BoxButtonContext::ClickBoxButton() {
  if (auto box = FloorBox::Of(*Part().Content)) box->OnClickObject();
}
