#include "game/server/backend_manager.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/system/notice_window_context.h"

// Leads to news that the player has not read yet: when the news is first unlocked, and when more arrives while the game
// is open. All other news is shown at the start.
class NoticeButtonContext : public HomePartContext {
 public:
  Property<bool> IsNoticeActive;

  void Initialize() override {
    HomePartContext::Initialize();
    Listen(BackendManager::Instance()->OnNoticesFetched, &NoticeButtonContext::Refresh);
  }
  void SetNoticeActive(bool isActive) { IsNoticeActive.Set(isActive); }
  void OpenNotice() { NoticeWindowContext::OpenOnRequest(); }

 private:
  void Refresh() override { SetNoticeActive(NoticeWindowContext::HasNews()); }
};

FIELDS(NoticeButtonContext, IsNoticeActive, OpenNotice)

ANNOUNCE(HomePart{.Layout = "notice_button", .Place = HomePlace::Top, .Order = 60, .Content = ContentType::Notice});
