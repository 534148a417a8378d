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
  bool IsPhotoTargetUpdatable(const FocusableObject& target) const;  // in photo mode, unless it is in focus
  bool SelectPhotoTarget(FocusableObject& target);                   // if so
  void SetPhotoTarget(FocusableObject* target);                      // moves the focus to it
  void ClearPhotoTarget() { _selectedPhotoTarget = {}; }

  Answer<Picture> TakeAPhoto(Rect part = {});  // of the finished frame; without a part the whole screen
  static Picture GetCopiedTexture(const Picture& photo) { return {photo.Width(), photo.Height(), photo.Pixels()}; }
  Answer<bool> ShareImage(const Picture& image);

  // ---- the reward, once in a while for each cafe
  bool IsPhotoRewardGrantable(int cafeIndex);
  BigNumber GetPhotoRewardOfCoin(int cafeIndex);
  std::string GetPhotoRewardString(int cafeIndex) { return GetPhotoRewardOfCoin(cafeIndex).ToString(); }
  void GrantPhotoReward();
  void ResetPhotoRewardTimer(int cafeIndex);  // the wait begins now
  static std::string GetPhotoRewardTimerKey(int cafeIndex);

 private:
  bool _isPhotoMode = false;
  Ref<FocusableObject> _selectedPhotoTarget;
};
