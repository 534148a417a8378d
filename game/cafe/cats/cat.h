#pragma once

#include "game/data/tables/cat.h"

ENUM(CatEmotion, None, Smile, Surprise, Sad, Thinking, Embarrass, Confident, Depress, Taste, Upset, Angry)
ENUM(CatSeat, FarLeft, Left, Center, Right, FarRight)

// A guest. Cats walk along one line in front of the counter, shown from the side, and sit facing the player.
// Each track of the skeleton animates one thing: body, umbrella, carried menu, eyes, mouth, eating.
class Cat : public Component {
 public:
  int Index() const { return _catData->Index; }
  void Initialize(int catIndex);  // throws if the index is unknown
  void Leave();                   // walks off to the right

  void SetEmotion(CatEmotion emotion);
  void Talk();
  void CarryMenu(int menuIndex);
  void EatMenu(int menuIndex);

 protected:
  enum Track { BodyTrack, UmbrellaTrack, MenuTrack, EyesTrack, MouthTrack, EatTrack };
  static constexpr float LeftEdge = -45, RightEdge = 45, SeatLine = 20;

  virtual void OnInitialized() = 0;
  virtual bool LeavesPastAnother() const { return false; }
  engine::Skeleton& Skeleton() const { return *Object().Get<engine::Skeleton>(); }
  Tween WalkTo(float x, double seconds, bool isPastAnother = false);
  void ShowFromSide(bool isToRight);
  void ShowFromFront();
  void ShowMenu(int menuIndex);
  static bool IsDrink(int menuIndex);
  // Wears a random choice from each group; parts without a tag always show.
  void WearAnyOf(const std::vector<std::vector<std::string>>& groups);

  const DataTable::Cat* _catData = nullptr;
  bool _isCarryMenu = false, _isLeaving = false;
  Tween _walk;

 private:
  void ShowWhatItHolds(const std::string& view);  // "Side" or "Front"
  void ShowUmbrella();
  void Hold(int track, const std::string& animation, bool isHeld);

  std::string _view;  // "Side" or "Front"
};
