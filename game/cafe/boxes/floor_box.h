#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/content.h"

// Base of the boxes that fill with time, also while the game is closed. A tap brings one into focus, with its popup.
class FloorBox : public FocusableObject {
 public:
  static inline const Static<Event<>> OnAnyFullChanged;  // the home screen has a button for each full one
  Event<> OnRewardMax;                                   // it has become full
  bool IsFull = false;

  static FloorBox* Of(ContentType content);  // none while it does not stand in this cafe
  virtual float ElapsedRatio() = 0;          // from 1 on it is full
  virtual int FillSeconds() const = 0;       // from empty to full
  DateTime FullAt();

  void OnClickObject() override;
  void Enabled() override;
  void Disabled() override;

 protected:
  void RefreshRatio();              // each second, and whenever its timer has been set
  virtual void ShowFullChange() {}  // it has become full, or been emptied
  virtual void RefreshMesh();       // shows how full it is: by default on its gauge
  void PlayFocusHaptic() const override;
  void OpenPopup(WindowName window, int hintStory);

 private:
  void SetFull(bool isFull);
};

int CoinPileStage(float elapsedRatio);  // from 0, nothing, to 3, all of it
