#pragma once

#include "game/server/backend_manager.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

// A page with news. The text of its link button may begin with a priority: "3,UI/Notice/Button/Go".
class NoticeCellContext : public Context {
 public:
  Property<std::string> HeaderText, BodyText, ConfirmButtonTextTerm;
  Property<Picture> HeaderImage;
  Property<bool> IsUrlIncluded;
  int Priority = std::numeric_limits<int>::max();  // low ones come first

  explicit NoticeCellContext(const NoticePayload& notice);
  void PressConfirmButton();

 private:
  std::string _url;
};

// The operator's news, with a page for each notice. The player can hide it for the rest of the day.
class NoticeWindowContext : public WindowContext {
 public:
  Property<bool> ShouldIgnoreNotice;
  Property<bool> IsAllConfirmedNotice;  // the last page was seen
  Property<bool> IsOpenInSetting;
  Property<bool> HasNextPage;
  Property<int> Page;
  Collection<NoticeCellContext> NoticeCells;
  Collection<BoolContext> NavigationDotContexts;

  static bool HasNews();        // not shown yet, and not hidden for the day
  static Task<> ShowAtStart();  // if there is any; ends when the window closes
  static void OpenOnRequest();  // cannot be hidden there; a toast says if there is no news
  void Initialize() override;
  void PressCancelButton();
  void PressNextButton();

 protected:
  void OnShowing() override;
  void OnHiding() override;
  void OnDequeued() override;

 private:
  Task<> OpenWithNews();
  void OnPageChanged();
};
