#pragma once

#include "game/cafe/focusable_object.h"
#include "game/ui/window_context.h"

// A mood that a post can have.
class PhotoAppNewFeedCellContext : public Context {
 public:
  const int TermIndex;
  Property<std::string> Text;
  Property<Rgba> CellColor;
  Property<bool> IsSelected;

  PhotoAppNewFeedCellContext(int cellIndex, int termIndex);
  void OnClick();

 private:
  int _cellIndex;
};

// Turns the photo just taken into a post.
class PhotoAppNewFeedWindowContext : public WindowContext {
 public:
  Collection<PhotoAppNewFeedCellContext> Cells;
  Property<Picture> PhotoTexture;

  void SetPhotoTexture(const Picture& photo) { PhotoTexture.Set(photo); }
  void SetPhotoTarget(FocusableObject* target) { _target = target; }  // none: the whole cafe
  void OnClickCell(int cellIndex);
  void OnClickUpload();

 protected:
  void OnShowing() override;
  void OnDequeued() override { PhotoTexture.Set({}); }

 private:
  int SelectedMood() const;
  Ref<FocusableObject> _target;
};
