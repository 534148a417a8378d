#pragma once

#include "game/foundation/big_number.h"
#include "game/logic/feature_logic.h"

class FocusableObject;

// Taking pictures in the cafe: in photo mode a tap chooses what is in the picture. Now and then one is paid for.
class PhotoLogic : public FeatureLogic {
 public:
  Event<> OnPhotoTargetNotFound;  // a tap beside everything

  PhotoLogic();
  bool IsPhotoMode() const { return _isPhotoMode; }
  void EnterPhotoMode(const Action& onStart = {});
  void ExitPhotoMode(const Action& onEnd = {});

  FocusableObject* SelectedPhotoTarget() const { return _selectedPhotoTarget.Get(); }  // or none
  bool SelectPhotoTarget(FocusableObject& target);  // false: outside photo mode, or it is in focus already
  void SetPhotoTarget(FocusableObject* target);     // moves the focus to it
  void ClearPhotoTarget() { _selectedPhotoTarget = {}; }

  Answer<Picture> TakeAPhoto(Rect part = {});  // of the finished frame; without a part the whole screen
  Answer<bool> ShareImage(const Picture& image);

  // ---- the reward, once in a while for each cafe
  bool IsPhotoRewardGrantable(int cafeIndex);
  BigNumber GetPhotoRewardOfCoin(int cafeIndex);
  void GrantPhotoReward();

 private:
  bool _isPhotoMode = false;
  Ref<FocusableObject> _selectedPhotoTarget;
};
