// The home screen's button to the pass of the current cafe.
#include "game/app/scenes/scene_control.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/announced.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/notification_context.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/home_part_context.h"

// Shows whether the current cafe's pass is unlocked, and how long its special package can still be
// earned. The cafe is looked up at each refresh, so the button follows a change of cafe within a
// second.
class CafePassButtonContext : public HomePartContext {
 public:
  Property<bool> IsCafePassActive;
  Property<std::string> CafePassRemainTime;  // to earn the special package
  void OpenCafePass() { UINavigation::Push(WindowName::CafePass); }

  void Initialize() override {
    HomePartContext::Initialize();
    EverySecond([this] { Refresh(); });  // fame unlocks the pass, and its time runs out
  }

 private:
  void Refresh() override {
    int cafe = SceneControl::CurrentCafeIndex();
    auto time = GameLogic::Pass().GetRemainCafePassSpecialRewardTime(cafe);
    // Any one of three things ends the countdown: no time left, the package earned, or the package
    // bought. The comparison is with exactly zero, so it relies on the pass logic never returning
    // a negative time.
    bool isOver = time == TimeSpan::zero() || GameLogic::Pass().HasEarnedSpecialPackage(cafe) ||
                  GameLogic::Shop().IsPurchased(ProductId::GetCafePassSpecialPackageShopIndex(cafe));
    IsCafePassActive.Set(GameLogic::Pass().IsCafePassUnlocked(cafe));
    // An empty text stands for no countdown. The button itself may stay active, as the pass goes
    // on without the special package.
    CafePassRemainTime.Set(isOver ? "" : DaysOrHoursOf(time));
  }
};
FIELDS(CafePassButtonContext, IsCafePassActive, CafePassRemainTime, OpenCafePass)

namespace {

// Lit when a reward on the track, the special package or a mission reward is waiting in the
// current cafe's pass.
class CafePassNotificationContext : public NotificationContext {
  bool IsLit() override {
    auto& pass = GameLogic::Pass();
    int cafe = SceneControl::CurrentCafeIndex();
    return pass.HasGrantableReward(cafe) || pass.HasEarnedSpecialPackage(cafe) || pass.IsCafePassMissionGrantableAny();
  }
  RedDotCauses DependsOn() override {
    return {SaveDataName::PassData, SaveDataName::ShopData, SaveDataName::StoryData};
  }
};

}  // namespace

ANNOUNCE(Badge::Of<CafePassNotificationContext>(BadgeType::CafePass));
// No content is named here, unlike for the mentoring button; IsCafePassActive carries the unlocked
// state to the layout.
ANNOUNCE(HomePart{.Layout = "cafe_pass_button", .Place = HomePlace::RightTop, .Order = 30});
