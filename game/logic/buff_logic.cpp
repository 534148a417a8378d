/*
 * Answers which buffs are on, until when, and how they are described. Buffs that expire live as
 * countdown timers in the save, which ActivateBuff() and AddBuffTime() extend and whose end leads
 * to DeactivateBuff(). The others have no state here and are read from skills, unlocked content or
 * the prestige count. The band has a timer for each cafe, and a call that names just the buff type
 * means the cafe being played.
 */
#include "game/logic/buff_logic.h"

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/localize_extensions.h"
#include "game/foundation/server_clock.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "texts/Content.h"
#include "texts/Item.h"
#include "texts/UI.h"

namespace {

Action EndOf(BuffType type) {
  // Looks up the buff logic when the timer ends, not when the action is made, and does nothing if
  // the game logic isn't there at that moment.
  return [type] {
    if (GameLogic::IsInitialized()) GameLogic::Buff().DeactivateBuff(type);
  };
}

std::string TimerOfTheBand(int cafeIndex) {
  return fmt::format("{}{}", TimeDataModel::TimerKey::SpeedBoostBoxActivated, cafeIndex);
}

void ExtendTimer(BuffType type, int seconds) {
  // Types that can't expire are passed over silently, as they have no timer to extend.
  if (BuffLogic::CanHaveBuffExpiration(type))
    Saved::Times()->ExtendCountDownTimer(BuffLogic::GetTimerKeyFromBuffType(type), std::chrono::seconds(seconds),
                                         EndOf(type));
}

double PriceFactorOfTheBand() {
  return DataContainer::Instance()->Config.SpeedBoostBoxRewardMultiply *
         SkillManager::Instance()->GetOverallSkillValue(SkillType::AddSpeedBoostBoxReward);
}

std::string SkillTexts(SkillCasterType caster) {
  return fmt::format("{}", fmt::join(SkillManager::Instance()->GetFlattenSkillDescriptionsList(caster), "\n"));
}
}  // namespace

BuffLogic::BuffLogic() {
  using Key = TimeDataModel::TimerKey;
  // An action can't be stored in a save, so the timers found there get theirs here. Without this
  // they would run out and nobody would be told.
  for (auto& timer : Saved::Times()->CountDownTimeModelDict)
    for (auto [key, type] : {std::pair(Key::BoostBuffActivated, BuffType::Boost),
                             {Key::SpeedBoostBoxActivated, BuffType::Jazz},  // of any cafe
                             {Key::RemoveAd, BuffType::RemoveAd}})
      if (timer.Key.starts_with(key)) timer.OnExecuted = EndOf(type);
}

std::string BuffLogic::GetTimerKeyFromBuffType(BuffType type) {
  using Key = TimeDataModel::TimerKey;
  switch (type) {
    case BuffType::Boost:
      return Key::BoostBuffActivated;
    case BuffType::Jazz:
      // The key changes when the player moves to another cafe, so a band playing elsewhere isn't
      // found through it. JazzPriceFactor() takes the index for that reason.
      return TimerOfTheBand(GameLogic::Cafe().CurrentCafeIndex());
    case BuffType::RemoveAd:
      return Key::RemoveAd;
    default:
      return "";
  }
}

bool BuffLogic::IsBuffActivatedPermanently(BuffType type) {
  // Ads can be removed for good by a purchase or for a while by a timer, so here the purchase
  // decides.
  if (type == BuffType::RemoveAd) return GameLogic::Shop().IsPurchasedAndReceived(ProductId::Growth3);
  // Says that the buff has no end, not that it is on: a showcase buff without its skill also gives
  // true.
  return !CanHaveBuffExpiration(type);
}

bool BuffLogic::IsBuffActivated(BuffType type) {
  auto skills = SkillManager::Instance();
  switch (type) {
    case BuffType::Showcase:
      return skills->HasSkill(SkillCasterType::ShowcaseSynergy);
    case BuffType::Collections:
      return IsBuffActivated(BuffType::ManagerCollection) || IsBuffActivated(BuffType::InteriorCollection);
    case BuffType::ManagerCollection:
      return skills->HasSkill(SkillCasterType::ManagerCollection);
    case BuffType::InteriorCollection:
      return GameLogic::Content().IsContentUnlocked(ContentType::Interior);
    case BuffType::Prestige:
      return GameLogic::Cafe().GetPrestigeCount() > 0;
    default:
      // It is enough that the timer exists. IsBuffActivatedAndValid() also compares its end with
      // the server's time.
      return Saved::Times()->HasCountDownTimer(GetTimerKeyFromBuffType(type));
  }
}

DateTime BuffLogic::GetBuffExpiration(BuffType type) {
  // An empty time is returned both for a buff without an end and for one without a timer.
  // IsBuffActivatedPermanently() tells them apart.
  if (IsBuffActivatedPermanently(type)) return {};
  auto timer = Saved::Times()->CountDownTimeModelDict.Find(GetTimerKeyFromBuffType(type));
  return timer ? timer->EndTime : DateTime();
}

bool BuffLogic::IsBuffExpirationValid(BuffType type) { return ServerClock::DateTimeUtcNow() < GetBuffExpiration(type); }

bool BuffLogic::IsBuffActivatedAndValid(BuffType type) {
  // Has to come first, since a purchase leaves no timer and the checks below would look for one.
  if (type == BuffType::RemoveAd && IsBuffActivatedPermanently(type)) return true;
  return IsBuffActivated(type) && (!CanHaveBuffExpiration(type) || IsBuffExpirationValid(type));
}

double BuffLogic::JazzPriceFactor(int cafeIndex) {
  auto timer = Saved::Times()->CountDownTimeModelDict.Find(TimerOfTheBand(cafeIndex));
  // A factor of 1 leaves the prices as they are. While the band plays, a configured 2 and a skill
  // value of 1.5 make 3.
  return timer && ServerClock::DateTimeUtcNow() < timer->EndTime ? PriceFactorOfTheBand() : 1;
}

void BuffLogic::ActivateBuff(BuffType type, int durationSeconds) {
  // The timer is extended before the event, so listeners can already read the new end.
  ExtendTimer(type, durationSeconds);
  OnBuffActivated.Raise(type);
}

void BuffLogic::AddBuffTime(BuffType type, int durationSeconds) {
  // A running buff just gets longer, without an event. OnBuffActivated is raised here only if the
  // buff was off or had run out.
  if (IsBuffActivatedAndValid(type))
    ExtendTimer(type, durationSeconds);
  else
    ActivateBuff(type, durationSeconds);
}

void BuffLogic::DeactivateBuff(BuffType type) {
  // Listeners are told in the next frame, outside the timer's own callback. The save isn't changed
  // here.
  After(NextFrame(), [=, this] { OnBuffDeactivated.Raise(type); });
}

void BuffLogic::RemoveBuffData(BuffType type) {
  // Removes the timer without raising OnBuffDeactivated, so a caller that needs the event must see
  // to it.
  if (CanHaveBuffExpiration(type)) Saved::Times()->RemoveCountDownTimer(GetTimerKeyFromBuffType(type));
}

std::string BuffLogic::GetBuffTitle(BuffType type) {
  switch (type) {
    case BuffType::Jazz:
      return ScriptLocalization::UI_SpeedBoostBox::Title();
    case BuffType::RemoveAd:
      return ScriptLocalization::Item_RemoveAd::Title();
    case BuffType::Showcase:
      return ScriptLocalization::Content::Showcase();
    case BuffType::ManagerCollection:
      return ScriptLocalization::Content::Manager();
    case BuffType::InteriorCollection:
      return ScriptLocalization::Content::Interior();
    case BuffType::Prestige:
      return ScriptLocalization::Content::Remodeling();
    case BuffType::Boost:
    case BuffType::Collections:
      return "";
  }
  // The switch has no default, which lets compilers warn when a new type is not handled. A value
  // outside the enum ends here.
  throw std::out_of_range("buffType");
}

std::string BuffLogic::GetBuffDescription(BuffType type) {
  auto& config = DataContainer::Instance()->Config;
  switch (type) {
    case BuffType::Boost:
      return SkillTexts(SkillCasterType::Boost);
    case BuffType::Jazz:
      // Shows the factor that applies now, including skills, whether or not the band is playing.
      // Three significant digits are kept, so 2.3456 reads 2.35.
      return Localization::Fill(
          ScriptLocalization::UI_SpeedBoostBox::Desc1(),
          {{LocalizeParams::Value, LocalizeExtensions::WithDecimalSign(fmt::format("{:.3g}", PriceFactorOfTheBand()))},
           {LocalizeParams::Second, std::to_string(config.SpeedBoostBoxDuration)}});
    case BuffType::Showcase:
      return SkillTexts(SkillCasterType::ShowcaseSynergy);
    case BuffType::ManagerCollection:
      return SkillTexts(SkillCasterType::ManagerCollection);
    case BuffType::InteriorCollection:
      return SkillTexts(SkillCasterType::InteriorCollection);
    case BuffType::Prestige:
      return Localization::Fill(
          ScriptLocalization::UI_Remodeling_Benefit::_0(),
          {{LocalizeParams::Value1, std::to_string(GameLogic::Cafe().GetPrestigeIncomePercent())}});
    case BuffType::RemoveAd:
    case BuffType::Collections:
      return "";
  }
  throw std::out_of_range("buffType");
}
