#include "game/ui/windows/home/buff_context.h"

#include "game/logic/game_logic.h"

FIELDS(BuffCellContext, IsActive, IsPermanentTextShowing, TitleText, DescriptionText)
FIELDS(BuffContext, BuffSprite, IsActive, IsTooltipActive, IsActivatePermanently, Expiration, SubBuffs, CloseTooltip)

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
}
void BuffContext::Dispose() {
  Context::Dispose();
  DisposeAll(SubBuffs);
}

void BuffContext::RefreshBuff() {
  IsActive.Set(GameLogic::Buff().IsBuffActivatedAndValid(BuffType));
  CloseTooltip();
  for (auto& buff : SubBuffs) buff->Refresh();
  IsActivatePermanently.Set(GameLogic::Buff().IsBuffActivatedPermanently(BuffType));
  Expiration.Set(GameLogic::Buff().GetBuffExpiration(BuffType));
}
void BuffContext::CloseTooltip() { IsTooltipActive.Set(false); }
