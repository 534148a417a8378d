/*
 * Fills the home screen's buff chip and its tooltip lines from the buff logic. A chip owns one
 * cell for each line, and RefreshBuff updates those cells before it sums them up, so the chip
 * counts as helpful when at least one line does.
 */
#include "game/ui/windows/home/buff_context.h"

#include "game/logic/game_logic.h"

FIELDS(BuffCellContext, IsActive, HasBenefit, IsActivatePermanently, Expiration, IsPermanentTextShowing, TitleText,
       DescriptionText)
FIELDS(BuffContext, BuffSprite, IsActive, HasBenefit, IsTooltipActive, IsActivatePermanently, IsPermanentTextHidden,
       TitleText, DescriptionText, Expiration, SubBuffs, CloseTooltip)

void BuffCellContext::Refresh() {
  auto& buffs = GameLogic::Buff();
  IsActive.Set(buffs.IsBuffActivatedAndValid(BuffType));
  IsActivatePermanently.Set(buffs.IsBuffActivatedPermanently(BuffType));
  Expiration.Set(buffs.GetBuffExpiration(BuffType));
  IsPermanentTextShowing.Set(BuffLogic::CanHaveBuffExpiration(BuffType) && IsActivatePermanently.Get());
  TitleText.Set(buffs.GetBuffTitle(BuffType));
  DescriptionText.Set(buffs.GetBuffDescription(BuffType));
  // Has to come last, as it reads the flag and the description set above. For the interior
  // collection, an empty description means no benefit yet, even if the buff is active.
  HasBenefit.Set(IsActive.Get() && (BuffType != ::BuffType::InteriorCollection || !DescriptionText.Get().empty()));
}

void BuffContext::Initialize() {
  BuffSprite.Set(Assets::Get<Picture>("Buff_" + EnumName(BuffType)));
  // The collections chip covers two buffs and gets a line for each. Other chips have a single line
  // with their own type.
  if (BuffType == ::BuffType::Collections)
    for (auto type : {::BuffType::ManagerCollection, ::BuffType::InteriorCollection})
      SubBuffs.Add(Make<BuffCellContext>(type));
  else
    SubBuffs.Add(Make<BuffCellContext>(BuffType));
  RefreshBuff();
}
void BuffContext::Dispose() {
  Context::Dispose();
  DisposeAll(SubBuffs);
}

void BuffContext::RefreshBuff() {
  IsActive.Set(GameLogic::Buff().IsBuffActivatedAndValid(BuffType));
  TitleText.Set(GameLogic::Buff().GetBuffTitle(BuffType));
  DescriptionText.Set(GameLogic::Buff().GetBuffDescription(BuffType));
  // Each refresh also closes an open tooltip.
  CloseTooltip();
  for (auto& buff : SubBuffs) buff->Refresh();
  HasBenefit.Set(std::ranges::any_of(SubBuffs, [](auto& buff) { return buff->HasBenefit.Get(); }));
  IsActivatePermanently.Set(GameLogic::Buff().IsBuffActivatedPermanently(BuffType));
  Expiration.Set(GameLogic::Buff().GetBuffExpiration(BuffType));
}
void BuffContext::CloseTooltip() { IsTooltipActive.Set(false); }
