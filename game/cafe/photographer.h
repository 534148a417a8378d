#pragma once

#include "game/foundation/singleton.h"

class FocusableObject;

// Taking pictures in the cafe: in photo mode a tap chooses what is in the picture.
class Photographer : public Singleton<Photographer> {
 public:
  Event<> OnPhotoTargetNotFound;  // a tap that hit nothing

  bool IsPhotoMode() const { return _isPhotoMode; }
  void EnterPhotoMode(const Action& onStart = {});
  void ExitPhotoMode(const Action& onEnd = {});

  FocusableObject* SelectedPhotoTarget() const { return _selectedPhotoTarget.Get(); }  // or null
  bool IsPhotoTargetUpdatable(const FocusableObject& target) const;  // in photo mode, unless it is in focus
  bool SelectPhotoTarget(FocusableObject& target);                   // if it is updatable
  void SetPhotoTarget(FocusableObject* target);                      // moves the focus to it
  void ClearPhotoTarget() { _selectedPhotoTarget = {}; }

  Answer<Picture> TakeAPhoto(Rect part = {});  // of the finished frame; without a part the whole screen
  static Picture GetCopiedTexture(const Picture& photo) { return {photo.Width(), photo.Height(), photo.Pixels()}; }
  Answer<bool> ShareImage(const Picture& image);

 private:
  void OnAwake() override;

  bool _isPhotoMode = false;
  Ref<FocusableObject> _selectedPhotoTarget;
};
