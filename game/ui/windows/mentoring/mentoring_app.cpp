/*
 * Announces the ways into the mentoring window: a phone app with a badge, and a promotion button
 * at the top of the home screen. Both read their state from GameLogic::Mentoring() whenever they
 * are evaluated. The badge considers all honours and the points from the mentor, while the
 * promotion looks only at honour 0.
 */
#include "game/logic/game_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/phone_app.h"

// The entry points to the window of mentors.

// Points or an honour can be claimed.
class MentoringNotificationContext : public NotificationContext {
  bool IsLit() override {
    if (!IsUnlocked(ContentType::Mentoring)) return false;
    auto& logic = GameLogic::Mentoring();
    for (int index = 0; index < logic.GetHonorRewardCount(); index++)
      if (logic.IsHonorRewardGrantable(index)) return true;
    return logic.ReceivablePointFromMentor() >= 1;
  }
  RedDotCauses DependsOn() override {
    // The event is listed beside the saved data because the points from the mentor follow the
    // mentor's status.
    return {SaveDataName::MentoringData, GameLogic::Mentoring().OnMentorStatusChanged};
  }
};

// Shown on the home screen of advanced players who do not have the first honour yet.
class MentoringPromotionContext : public HomePartContext {
 public:
  Property<bool> IsMentoringPromotionActive;
  Property<bool> IsPromotionNotificationActive;  // the honour can be claimed
  Property<std::string> MentoringPromotionText;
  void OpenMentoring() { OpenApp(AppType::Mentoring); }

 private:
  void Refresh() override {
    constexpr int leastCafes = 3;
    auto& logic = GameLogic::Mentoring();
    int cafes = Saved::Cafes()->CafeModelDict.Count();
    int needed = logic.GetMenteeCountForFirstHonorReward();
    // With 2 cafes the promotion stays hidden, and from 3 on it shows until honour 0 has been
    // granted.
    IsMentoringPromotionActive.Set(IsUnlocked.Get() && !logic.IsHonorRewardGranted(0) && cafes >= leastCafes);
    IsPromotionNotificationActive.Set(logic.IsHonorRewardGrantable(0));
    // The count is capped at the goal: 5 mentees with 3 needed read "3/3", not "5/3".
    MentoringPromotionText.Set(fmt::format("{}/{}", std::min(logic.GetMenteeCount(), needed), needed));
  }
};
FIELDS(MentoringPromotionContext, IsMentoringPromotionActive, IsPromotionNotificationActive, MentoringPromotionText,
       OpenMentoring)

ANNOUNCE(Badge::Of<MentoringNotificationContext>(BadgeType::Mentoring));
ANNOUNCE(PhoneApp{.Type = AppType::Mentoring,
                  .Content = ContentType::Mentoring,
                  .Window = WindowName::Mentoring,
                  .Badge = BadgeType::Mentoring});
ANNOUNCE(HomePart{
    .Layout = "mentoring_button", .Place = HomePlace::Top, .Order = 40, .Content = ContentType::Mentoring});
