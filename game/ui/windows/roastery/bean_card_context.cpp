/*
 * Fills the cells for single bean cards and handles their taps. Initialize sets what follows from
 * the bean's table row and then calls the virtual Refresh, which reads the saved amount and can be
 * repeated. A plain card opens its info window, while a packaging card moves in or out of the bag
 * held by the game logic and then has the whole packaging window refreshed.
 */
#include "game/ui/windows/roastery/bean_card_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/tables/bean_id.h"
#include "game/logic/game_logic.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "texts/UI.h"

FIELDS(BeanCardContext, CardSprite, RarityStars, RarityColor, IsFailedCard, IsLocked, BeanCardAmount, IsBeanInfoWindow,
       Title, SkillDescription, IsSkillActivated, BeanCardCells, OnClick)
FIELDS(PackagingBeanCardContext, IsSelected, OnClickInfo)

void BeanCardContext::Initialize() {
  auto& bean = BeanOf(BeanIndex);
  RarityInt = bean.Rarity;
  NumberInt = bean.Number;
  CardSprite.Set(ObjectFactory::GetBeanCardSprite(BeanIndex, false));
  IsFailedCard.Set(IsFailedBean(BeanIndex));
  ShowStars(RarityStars, bean.Rarity);
  RarityColor.Set(ObjectFactory::GetRarityColor(bean.Rarity));
  Refresh();
}

void BeanCardContext::Refresh() {
  auto card = Saved::BeanCards()->BeanCardModelDict.Find(BeanIndex);
  // No record and a record of 0 are different: the first gives -1 and a locked card, the second
  // gives 0 and an open one. The text shows 0 for both.
  AmountInt = card ? card->Amount : -1;
  IsLocked.Set(!card);
  BeanCardAmount.Set(std::to_string(card ? card->Amount : 0));
}

void BeanCardContext::OnClick() {
  if (IsLocked.Get())
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_Roastery_Packaging_Warning_NotExist::Description());
  else
    OpenInfo();
}

void BeanCardContext::OpenInfo() { BeanCardInfoWindowContext::Open(BeanIndex, {.HasUpgrade = true}); }

void PackagingBeanCardContext::Refresh() {
  BeanCardContext::Refresh();
  // The selection is asked from the game logic and not kept here, so it survives when a filter
  // rebuilds the cells.
  IsSelected.Set(GameLogic::BeanCard().IsPackagingBean(BeanIndex));
}

void PackagingBeanCardContext::OnClick() {
  // Tested first, so a card in the bag can be taken out whatever its amount is.
  if (IsSelected.Get())
    GameLogic::BeanCard().RemovePackagingBean(BeanIndex);
  else if (IsLocked.Get())
    OfferRoasting();
  else if (AmountInt < 1)
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_Roastery_Packaging_Warning::Empty());
  else if (!GameLogic::BeanCard().AddPackagingBean(BeanIndex))
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_Roastery_Packaging_Warning::MaxSelect());
  // Comes back to this cell through the list, which is how IsSelected changes. That refresh does
  // not sort, so the cards keep their places.
  ContextOf<BeanPackagingWindowContext>()->Refresh();
}

void PackagingBeanCardContext::OfferRoasting() {
  auto answer = ContextControl::OpenConfirmPopup(
      {.Title = ScriptLocalization::UI_Roastery_Packaging_Warning::NotExist(),
       .Text = ScriptLocalization::UI_Roastery_Packaging_Warning_NotExist::Description(),
       .Cancel = ScriptLocalization::UI::Cancel()});
  // Captures nothing, so the answer does not depend on this cell still being there.
  Listen(answer, [](bool isConfirmed) {
    if (!isConfirmed) return;
    UINavigation::PopUntil(WindowName::RoastHome);
    ContextOf<RoastHomeWindowContext>()->SetRoasteryStatusAsRoasting();
  });
}
