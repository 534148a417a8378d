#include "game/ui/windows/home/buff_context.h"

#include "game/foundation/date_time_util.h"
#include "game/logic/game_logic.h"
#include "game/server/backend_manager.h"

FIELDS(BuffCellContext, IsActive, IsPermanentTextShowing, TitleText, DescriptionText)
FIELDS(BuffContext, BuffSprite, IsActive, IsTooltipActive, RemainTime, SubBuffs, CloseTooltip)

namespace {
// The two largest units: days and hours, hours and minutes, or minutes and seconds.
std::string RemainTimeText(int seconds) {
  constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
  auto term = seconds >= day ? "DH" : seconds >= hour ? "HM" : "MS";
  return Localization::Fill(Localization::Text(fmt::format("Utilities/TimerFormat_{}", term)),
                            {{"DAY", std::to_string(seconds / day)},
                             {"HOUR", std::to_string(seconds % day / hour)},
                             {"MINUTE", std::to_string(seconds % hour / minute)},
                             {"SECOND", std::to_string(seconds % minute)}});
}
}  // namespace

void BuffCellContext::Refresh() {
  auto& buffs = GameLogic::Buff();
  IsActive.Set(buffs.IsBuffActivatedAndValid(BuffType));
  IsPermanentTextShowing.Set(BuffLogic::CanHaveBuffExpiration(BuffType) && buffs.IsBuffActivatedPermanently(BuffType));
  TitleText.Set(buffs.GetBuffTitle(BuffType));
  DescriptionText.Set(buffs.GetBuffDescription(BuffType));
}

void BuffContext::Initialize() {
  BuffSprite.Set(Assets::Get<Picture>("Buff_" + EnumName(BuffType)));
  if (BuffType == ::BuffType::Collections)
    for (auto type : {::BuffType::ManagerCollection, ::BuffType::InteriorCollection})
      SubBuffs.Add(Make<BuffCellContext>(type));
  else
    SubBuffs.Add(Make<BuffCellContext>(BuffType));
  RefreshBuff();
  if (BuffLogic::CanHaveBuffExpiration(BuffType)) EverySecond([this] { RefreshRemainTime(); });
}
void BuffContext::Dispose() {
  Context::Dispose();
  DisposeAll(SubBuffs);
}

void BuffContext::RefreshBuff() {
  IsActive.Set(GameLogic::Buff().IsBuffActivatedAndValid(BuffType));
  CloseTooltip();
  for (auto& buff : SubBuffs) buff->Refresh();
  RefreshRemainTime();
}
void BuffContext::RefreshRemainTime() {
  if (!IsActive.Get()) return;
  auto remaining = GameLogic::Buff().GetBuffExpiration(BuffType) - BackendManager::DateTimeUtcNow();
  RemainTime.Set(GameLogic::Buff().IsBuffActivatedPermanently(BuffType)
                     ? "<sprite=Forever>"
                     : RemainTimeText(std::max(0, DateTimeUtil::WholeSeconds(remaining))));
}
void BuffContext::CloseTooltip() { IsTooltipActive.Set(false); }
