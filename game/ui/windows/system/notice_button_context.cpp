#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/server/backend_manager.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/system/notice_window_context.h"

// Leads to the news in the run that unlocks them, and to those that come while the game is open. The others are shown
// by the start, and by the settings.
class NoticeButtonContext : public HomePartContext {
 public:
  Property<bool> IsNoticeActive;

  void Initialize() override {
    HomePartContext::Initialize();
    Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
      if (content == ContentType::Notice) SetNoticeActive(!BackendManager::Instance()->Notices().empty());
    });
    Listen(BackendManager::Instance()->OnNoticesFetched, [this] { SetNoticeActive(NoticeWindowContext::HasNews()); });
  }

  void SetNoticeActive(bool isActive) { IsNoticeActive.Set(isActive); }

  void OpenNotice() {
    SetNoticeActive(false);
    NoticeWindowContext::OpenOnRequest();
  }
};

FIELDS(NoticeButtonContext, IsNoticeActive, OpenNotice)

ANNOUNCE(HomePart{.Layout = "notice_button", .Place = HomePlace::Top, .Order = 60});
