/*
 * Shows one bean card in large, with its texts, stars, flavours and skills. Open hands the bean
 * and the view flags to SetBeanCard before the window is pushed; SetBeanCard sets the fixed parts
 * and ends in Refresh, which rebuilds the small card, the skills and the flavours. Flip only
 * starts the animation, and the side changes when that animation calls ToggleImageSide. While a
 * flip runs, both Flip and Back are ignored.
 */
#include "game/ui/windows/roastery/bean_card_info_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/bean_id.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "texts/UI.h"

FIELDS(BeanCardInfoWindowContext, Name, Roaster, BeanCardAmount, CardSprite, CardLineSprite, RarityColor, Stars,
       Flavors, Skills, BeanStat, BeanCardListCell, IsImageSide, HasUpgrade, IsFailedCard, IsCollectedNow, FlipTrigger,
       Flip, Back)

namespace {
std::string SkillLine(int skillIndex) {
  const std::string bullet = "<sprite=\"BulletPoint\" index=0 color=#000000>";
  // A skill that the manager holds describes itself; for others the text is built from the table
  // row's type, parameter and value.
  if (auto skill = SkillManager::Instance()->GetSkill(SkillCasterType::CoffeeBean, skillIndex))
    return bullet + " " + skill->GetSkillDescription();
  auto& row = DataContainer::Instance()->CoffeeBeanSkillDict.at(skillIndex);
  return bullet + Skill::GetSkillDescription(row.Type, row.TypeParam, row.Value);
}
}  // namespace

void BeanCardInfoWindowContext::Open(int beanIndex, const BeanCardView& view) {
  ContextOf<BeanCardInfoWindowContext>()->SetBeanCard(beanIndex, view);
  UINavigation::Push(WindowName::BeanCardInfo);
}

void BeanCardInfoWindowContext::Initialize() {
  BeanStat.Set(Make<BeanStatWindowContext>());
  auto book = UIWindow::Get(WindowName::BeanCard);
  // Without the book window there is nothing to listen to, and only the sounds are lost. BeanStat
  // is set before this return because SetBeanCard uses it unchecked.
  if (!book) return;
  Listen(book->OnShowing, &BeanCardInfoWindowContext::PlayAudio);
  Listen(book->OnHiding, &BeanCardInfoWindowContext::PlayAudio);
}

void BeanCardInfoWindowContext::Dispose() {
  DisposeAll(Flavors);
  DisposeAll(Skills);
  DisposePart(BeanStat);
  DisposePart(BeanCardListCell);
  Context::Dispose();
}

void BeanCardInfoWindowContext::PlayAudio() { SoundManager::Instance()->Play(SoundChannel::SFX, "Roasting_Make_3"); }

void BeanCardInfoWindowContext::SetBeanCard(int beanIndex, const BeanCardView& view) {
  _beanIndex = beanIndex;
  int rarity = BeanOf(beanIndex).Rarity;
  int amount = Saved::BeanCards()->GetBeanCardAmount(beanIndex);
  Name.Set(BeanNameOf(beanIndex));
  Roaster.Set(ScriptLocalization::UI::Roaster() + " : " + ScriptLocalization::UI::Partner());
  BeanCardAmount.Set(fmt::format("{} : {}", ScriptLocalization::UI::BeanCardAmount(), amount));
  BeanStat.Get()->Show(beanIndex);
  ShowStars(Stars, rarity);
  RarityColor.Set(ObjectFactory::GetRarityColor(rarity));
  IsFailedCard.Set(IsFailedBean(beanIndex));
  CardSprite.Set(ObjectFactory::GetBeanCardSprite(beanIndex, true));
  // Reads IsFailedCard back, as HasUpgrade does below, so the flag must be set for the new bean
  // before either line.
  CardLineSprite.Set(ObjectFactory::GetBeanCardLineSprite(rarity, IsFailedCard.Get()));
  // Sets the side directly, without a flip, so a newly opened card does not keep the side of the
  // last one.
  SetImageSide(view.IsImageSide);
  HasUpgrade.Set(view.HasUpgrade && !IsFailedCard.Get());
  IsCollectedNow.Set(view.IsCollectedNow);
  Refresh();
}

void BeanCardInfoWindowContext::Refresh() {
  DisposePart(BeanCardListCell);
  // A cell's BeanIndex is constant, so another bean needs a new cell.
  BeanCardListCell.Set(Make<BeanCardContext>(_beanIndex));
  BeanCardListCell.Get()->IsBeanInfoWindow.Set(true);
  DisposeAll(Skills);
  for (int skill : BeanOf(_beanIndex).SkillIndexes) Skills.Add(Make<StringContext>(SkillLine(skill)));
  ShowFlavors(Flavors, BeanOf(_beanIndex).Flavors);
}

void BeanCardInfoWindowContext::Flip() {
  constexpr double flipping = 0.35;
  // A second tap during a flip would raise the trigger again before the first one is over.
  if (_flip) return;
  FlipTrigger.Raise();
  SoundManager::Instance()->Play(SoundChannel::SFX, "Roasting_Result_0");
  // The callback is empty on purpose: the pending routine itself marks the 0.35 seconds in which
  // Flip and Back do nothing.
  _flip = After(Seconds(flipping), [] {});
}

void BeanCardInfoWindowContext::Back() {
  if (_flip) return;
  UINavigation::Pop();
  // The story goes on only after the card has been popped. The back button takes this same path
  // through OnBackRequested.
  StoryManager::Instance()->ResumeStory(false, false);
}
