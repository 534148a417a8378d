#pragma once

#include "game/data/tables/cat.h"
#include "game/ui/window_context.h"

// A cat in the book, shown with its latest post.
class CatBookCellContext : public Context {
 public:
  Property<std::string> Name, FlavorText;
  Property<Picture> ProfileImage;
  Property<bool> IsLocked, IsUnwatched;

  explicit CatBookCellContext(const DataTable::CatBook* post);  // none: a cat that has not posted yet
  int CatIndex() const { return _post ? _post->CatIndex : 0; }
  void PressButton();

 private:
  const DataTable::CatBook* _post;
};

// The regulars: first those with news, then those of this cafe, last those who have not come yet.
class CatBookWindowContext : public WindowContext {
 public:
  Collection<CatBookCellContext> Cells;

  // Opens a post in a cat's profile, from anywhere: at once, or by a tap on a toast whose message names the cat.
  static void OpenPost(int catIndex, int catBookIndex);
  static void ToastPost(int catIndex, int catBookIndex, const std::string& titleTerm, const std::string& messageTerm);

  void Refresh();
  CatBookCellContext* GetCell(int catIndex) const;  // none before its first post
  void OpenCatBookProfile(int catIndex);
  void Dispose() override;

 protected:
  void OnFocus() override { Refresh(); }
};
