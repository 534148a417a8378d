/*
 * Shows one bean, found by its index, as name, score, stars and a bar for each core flavour. Show
 * calls SetName, SetOverall and SetStat in that order, and they can also be called one by one.
 * Each of them stores the index, which OpenCard needs; Reset forgets it, so OpenCard then does
 * nothing. The bars are made once in Initialize and refilled afterwards.
 */
#include "game/ui/windows/roastery/bean_stat_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/names.h"
#include "game/foundation/utilities.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/roastery/bean_texts.h"

FIELDS(BeanStatCoreFlavorContext, Name, BeanColors)
FIELDS(BeanStatWindowContext, Name, Overall, Flavors, Stars, RarityColor, IsOverallParticleActive, IsNewCard,
       CardSprite, IsCardIconActive, OpenCard, Back)

void BeanStatCoreFlavorContext::SetStat(int stat) {
  constexpr int barLength = 10;
  constexpr Rgba filled{159 / 255.f, 89 / 255.f, 75 / 255.f};
  constexpr Rgba empty{194 / 255.f, 194 / 255.f, 194 / 255.f};
  Name.Set(Localization::Text("UI/Flavor_" + EnumName(Flavor)));
  DisposeAll(BeanColors);
  // A bar has at least ten cells: a stat of 7 gives seven filled and three empty ones, a stat of
  // 12 gives twelve filled ones.
  for (int i = 0; i < std::max(stat, barLength); i++) BeanColors.Add(Make<ColorContext>(i < stat ? filled : empty));
}

void BeanStatWindowContext::Initialize() {
  for (auto flavor : EnumValues<CoreFlavor>()) Flavors.Add(Make<BeanStatCoreFlavorContext>(flavor, 0));
}

void BeanStatWindowContext::Dispose() {
  DisposeAll(Flavors);
  Context::Dispose();
}

void BeanStatWindowContext::Show(int beanIndex, bool isParticleActive) {
  SetName(beanIndex);
  SetOverall(beanIndex, isParticleActive);
  SetStat(beanIndex);
}

void BeanStatWindowContext::SetName(int beanIndex) {
  _beanIndex = beanIndex;
  Name.Set(BeanNumberOf(beanIndex) + " " + BeanNameOf(beanIndex));
  // This puts out the particles, so SetOverall has to come after SetName for them to be seen.
  IsOverallParticleActive.Set(false);
  // A bean counts as new until the save has a card model for it.
  IsNewCard.Set(!Saved::BeanCards()->BeanCardModelDict.Has(beanIndex));
  CardSprite.Set(ObjectFactory::GetBeanCardSprite(beanIndex, false));
  IsCardIconActive.Set(true);
  ShowStars(Stars, BeanOf(beanIndex).Rarity);
}

void BeanStatWindowContext::SetOverall(int beanIndex, bool isParticleActive) {
  _beanIndex = beanIndex;
  Overall.Set(std::to_string(BeanOf(beanIndex).Overall));
  RarityColor.Set(ObjectFactory::GetRarityColor(BeanOf(beanIndex).Rarity));
  if (!isParticleActive) return;
  IsOverallParticleActive.Set(false);  // so that it restarts
  IsOverallParticleActive.Set(true);
}

void BeanStatWindowContext::SetStat(int beanIndex) {
  _beanIndex = beanIndex;
  auto& bean = BeanOf(beanIndex);
  SetFlavorStat(CoreFlavor::Body, bean.Body);
  SetFlavorStat(CoreFlavor::Sweet, bean.Sweet);
  SetFlavorStat(CoreFlavor::Acid, bean.Acid);
  SetFlavorStat(CoreFlavor::Bitter, bean.Bitter);
}

void BeanStatWindowContext::SetFlavorStat(CoreFlavor flavor, int value) {
  // Rows are matched by flavour and not by position. Before Initialize there are none, and the
  // value goes nowhere.
  for (auto& row : Flavors)
    if (row->Flavor == flavor) row->SetStat(value);
}

void BeanStatWindowContext::Reset() {
  _beanIndex.reset();
  Name.Set("");
  Overall.Set("");
  IsNewCard.Set(false);
  // A stat of 0 keeps the bars, with ten empty cells each.
  for (auto& row : Flavors) row->SetStat(0);
  DisposeAll(Stars);
  RarityColor.Set(Utilities::ColorFromHex("#3F3F5C"));
  IsCardIconActive.Set(false);
}

void BeanStatWindowContext::OpenCard() {
  if (_beanIndex) BeanCardInfoWindowContext::Open(*_beanIndex, {.IsImageSide = true});
}

void BeanStatWindowContext::Back() { UINavigation::Pop(); }
