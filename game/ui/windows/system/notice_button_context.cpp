#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/server/backend_manager.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/system/notice_window_context.h"

// Leads to the news in the run that unlocks them. Later the start shows them, and the settings.
class NoticeButtonContext : public HomePartContext {
 public:
  Property<bool> IsNoticeActive;

  void Initialize() override {
    HomePartContext::Initialize();
    Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
      if (content == ContentType::Notice) SetNoticeActive(!BackendManager::Instance()->Notices().empty());
    });
  }

  void SetNoticeActive(bool isActive) { IsNoticeActive.Set(isActive); }

  void OpenNotice() {
    SetNoticeActive(false);
    NoticeWindowContext::OpenOnRequest();
  }
};

FIELDS(NoticeButtonContext, IsNoticeActive, OpenNotice)

ANNOUNCE(HomePart{.Layout = "notice_button", .Place = HomePlace::Top, .Order = 60});
