/*
 * Brings story cats in from just outside the picture and seats them by how many there are.
 * MoveToSeat works out the seat from CafeSceneManager's SpecialCats, so it has to be called again
 * for each cat when that list changes.
 */
#include "game/cafe/cats/special_cat.h"

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/progression/story/story_stage.h"

namespace {
float PlaceOf(CatSeat seat) { return seat == CatSeat::Left ? -6.f : seat == CatSeat::Right ? 6.f : 0.f; }

// The x of the picture's left edge at this z.
float LeftOfPicture(float line) {
  auto cameras = CameraManager::Instance();
  float middle = cameras->ScreenPointOf({0, 0, line}).x;
  // With the middle at pixel 540 and 12 pixels to a unit, the edge is at -540 / 12 = -45.
  return -middle / (cameras->ScreenPointOf({1, 0, line}).x - middle);
}
}  // namespace

void SpecialCat::OnInitialized() {
  Skeleton().Wear(StoryStage::Clothes());
  constexpr float room = 8;                      // for a cat with its things
  float start = LeftOfPicture(SeatLine) - room;  // just out of sight, so that nobody waits for the cat
  // Queues behind a cat that is still outside. With the picture's edge at -30 the start is -38;
  // another cat there moves it to -46, which is then limited to -45.
  for (auto& other : CafeSceneManager::Instance()->SpecialCats)
    if (other && other->Object().Position().x < start + room) start -= room;
  Object().SetPosition({std::max(start, LeftEdge), 0, SeatLine});
  ShowFromSide(true);
}

void SpecialCat::MoveToSeat() {
  auto& cats = CafeSceneManager::Instance()->SpecialCats;
  auto old = _seat;
  _seat = cats[0] && cats[1] ? (cats[0].Get() == this ? CatSeat::Left : CatSeat::Right) : CatSeat::Center;
  // An unchanged seat leaves a running walk alone.
  if (_seat == old) return;
  float speed = static_cast<float>(Random::Real(_catData->SpeedMin, _catData->SpeedMax));
  float way = std::abs(PlaceOf(_seat) - Object().Position().x);
  // Only this way leads past the left seat.
  bool isPastAnother = old == CatSeat::FarLeft && _seat == CatSeat::Right;
  // CatSeat is ordered from left to right, so comparing seats gives the direction.
  ShowFromSide(old < _seat);
  _walk.Stop();
  _walk = WalkTo(PlaceOf(_seat), way / speed, isPastAnother).OnEnd([self = Ref(this)] {
    if (self && !self->_isLeaving) self->ShowFromFront();
  });
}

bool SpecialCat::IsReachTarget() const { return std::abs(Object().Position().x - PlaceOf(_seat)) < 0.01f; }
