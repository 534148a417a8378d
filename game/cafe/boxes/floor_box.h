#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/content.h"

class FloorBoxLogic;

// Base of the boxes that fill with time, also while the game is closed. A tap brings one into focus, with its popup.
class FloorBox : public FocusableObject {
 public:
  static inline const Static<Event<>> OnAnyFullChanged;  // the home screen has a button for each full one
  Event<> OnRewardMax;                                   // it has become full
  bool IsFull = false;

  static FloorBox* Of(ContentType content);  // none while it does not stand in this cafe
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
  void RefreshRatio();  // each second, and whenever its timer has been set
  void SetFull(bool isFull);
};

int CoinPileStage(float elapsedRatio);  // from 0, nothing, to 3, all of it
