#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/content.h"

class FloorBoxLogic;

// Base of the boxes that fill over time, even while the game is closed. A tap focuses the box and opens its popup.
class FloorBox : public FocusableObject {
 public:
  static inline const Static<Event<>> OnAnyFullChanged;  // the home screen has a button for each full one
  Event<> OnRewardMax;                                   // it has become full
  bool IsFull = false;

  static FloorBox* Of(ContentType content);  // null while this cafe does not have it
  virtual FloorBoxLogic& Logic() = 0;

  void OnClickObject() override;
  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void ShowFullChange() {}  // it has become full, or been emptied
  virtual void RefreshMesh();       // shows how full it is: by default on its gauge
  void PlayFocusHaptic() const override;
  void OpenPopup(WindowName window, int hintStory);

 private:
  void RefreshRatio();  // each second, and whenever its timer is set
  void SetFull(bool isFull);
};

int CoinPileStage(float elapsedRatio);  // from 0 (empty) to 3 (full)
