/*
 * Pages through the loose beans of the save, hands the chosen one to the drip tower, and handles
 * the brewing window that follows. Gaining focus and both arrows lead to Refresh, which reads the
 * beans anew, brings the page index into range and shows that bean. BrewingCoffee passes on the
 * index that ShowBean stored last. The brewing window changes the camera and cancel buttons of the
 * focus mode window while it is open, and gives them back when it hides.
 */
#include "game/ui/windows/roastery/hand_drip_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/orbit_camera.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/opening_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "texts/UI.h"

FIELDS(HandDripWindowContext, IsEmpty, HasMultipleCoffeeBeans, Navigators, Level, ResourceItemCells, BeanName, Price,
       BeanAmount, CardSprite, RarityColor, RarityStars, IsRegularCoffeeBean, HasFlavor, Flavors, IsRoastingOpen,
       HasRoasteryTicket, RoasteryUnlockDescription, SetNextBean, SetPreviousBean, BrewingCoffee, GoToRoasters,
       OpenBeanCard)
FIELDS(BrewingWindowContext, FirstTrySprite, SecondTrySprite, ThirdTrySprite, BrewingValue, PerfectValue,
       IsActiveDescription, IsPerfect, IsGood, IsBad, IsPriceAdderRevealed, IsPriceRevealed, PriceAdderColor,
       PriceAdder, Price, StartBrewing, Brewing, EndBrewing)

namespace {

// Takes the keys without looking at the counts. Their order in the dictionary is the order of the
// pages.
std::vector<int> LooseBeans() {
  std::vector<int> beans;
  for (auto& [bean, count] : Saved::BeanCards()->BeanCountDict) beans.push_back(bean);
  return beans;
}

}  // namespace

void HandDripWindowContext::Initialize() { AddCounters(ResourceItemCells, WindowName::HandDrip, {ItemType::Coin}); }

void HandDripWindowContext::Dispose() {
  FocusPopupContext::Dispose();
  DisposeAll(Flavors);
  DisposeAll(Navigators);
  DisposeAll(ResourceItemCells);
}

void HandDripWindowContext::OnFocus() {
  auto bar = DripTower::Get();
  // Without a drip tower nothing below is updated, and the window keeps its former values.
  if (!bar) return;
  bar->AppearOwner();
  IsRoastingOpen.Set(GameLogic::Content().IsContentUnlocked(ContentType::Roasting));
  // A mastery level of 0 is shown as level 1.
  Level.Set(LevelTextOf(std::max(1, Saved::Masteries()->GetMasteryLevel(MasteryId::HandDrip))));
  RoasteryUnlockDescription.Set(WithOpening(ScriptLocalization::UI_HandDrip::UnlockBean(), ContentType::Roasting));
  HasRoasteryTicket.Set(Saved::Resources()->RoasteryTicket > 0);
  Refresh();
}

void HandDripWindowContext::Refresh() {
  auto beans = LooseBeans();
  auto count = static_cast<int>(beans.size());
  IsEmpty.Set(count == 0);
  HasMultipleCoffeeBeans.Set(count > 1);
  // With no beans there is nothing to index. The details of the last bean stay set, and IsEmpty
  // tells the view about it.
  if (count == 0) return;

  // The arrows step past the ends and the index wraps here. With three beans, next turns 2 into 3
  // and then 0, and previous turns 0 into -1 and then 2. An index left too high by a shorter list
  // also becomes 0.
  if (_navigatorIndex < 0) _navigatorIndex = count - 1;
  if (_navigatorIndex >= count) _navigatorIndex = 0;
  // While the roasting story plays, the page is set to this bean on each refresh if the player has
  // it, so the arrows cannot leave it.
  if (auto told = std::ranges::find(beans, BeanId::SecondRoast);
      told != beans.end() && StoryManager::Instance()->IsPlaying(StoryId::Roasting))
    _navigatorIndex = static_cast<int>(told - beans.begin());
  MakePageDots(Navigators, count, _navigatorIndex);
  ShowBean(beans[_navigatorIndex]);
}

// The regular bean has no row in the table.
void HandDripWindowContext::ShowBean(int beanIndex) {
  _beanIndex = beanIndex;
  auto bean = DataContainer::Instance()->CoffeeBeanDict.Find(beanIndex);
  // A bean without a row is shown as bronze and, further down, with no flavours.
  int rarity = bean ? bean->Rarity : BeanRarity::Bronze;
  BeanName.Set(BeanNameOf(beanIndex));
  CardSprite.Set(ObjectFactory::GetBeanCardSprite(beanIndex, false));
  IsRegularCoffeeBean.Set(beanIndex == BeanId::Regular);
  RarityColor.Set(ObjectFactory::GetRarityColor(rarity));
  DisposeAll(RarityStars);
  // The stars copy the rarity colour, so it has to be set before this loop.
  for (int i = 0; i < rarity; i++) RarityStars.Add(Make<ColorContext>(RarityColor.Get()));
  ShowFlavors(Flavors, bean ? bean->Flavors : std::vector<int>());
  // Read after ShowFlavors, which has just rebuilt the list.
  HasFlavor.Set(Flavors.Count() > 0);
}

void HandDripWindowContext::SetNextBean() {
  _navigatorIndex++;
  Refresh();
}

void HandDripWindowContext::SetPreviousBean() {
  _navigatorIndex--;
  Refresh();
}

void HandDripWindowContext::BrewingCoffee() {
  auto bar = DripTower::Get();
  // A missing drip tower gives the same message as having no beans.
  if (IsEmpty.Get() || !bar) {
    ContextControl::ToastSystemMessage(ScriptLocalization::UI::NoBean_Error());
    return;
  }
  // If the window is not pushed, the tower keeps its former bean and no deed is told.
  if (!UINavigation::Push(WindowName::Brewing, {.HidesBefore = true})) return;
  bar->SetCoffeeBeanIndex(_beanIndex);
  Tell(Deed::BrewDripCoffee);
}

void HandDripWindowContext::GoToRoasters() {
  if (!SceneControl::IsSceneMoving()) SceneControl::ChangeToRoasteryScene();
}

void HandDripWindowContext::OpenBeanCard() {
  // Only a bean with a row in the table has a card to open, so both conditions are checked before
  // the window is asked for.
  bool hasCard = !IsRegularCoffeeBean.Get() && DataContainer::Instance()->CoffeeBeanDict.contains(_beanIndex);
  if (hasCard) BeanCardInfoWindowContext::Open(_beanIndex);
}

// ---- brewing

void BrewingWindowContext::OnShowing() {
  HideCameraButton();
  Reset();
}

// Changes the context of another window, which outlasts the brewing. OnHiding therefore has to
// call ShowCameraButton, or the player would be left without the camera and cancel buttons.
void BrewingWindowContext::HideCameraButton() {
  auto focus = ContextOf<FocusModeWindowContext>();
  focus->IsCameraActive.Set(false);
  focus->DisableCancelButton();
}

void BrewingWindowContext::ShowCameraButton() {
  auto focus = ContextOf<FocusModeWindowContext>();
  focus->ToggleCamera(true);
  focus->IsCancelActive.Set(true);
}

void BrewingWindowContext::Reset() {
  constexpr float yaw = 0, pitch = 10, distance = 35, seconds = 3;
  // The camera glides for three seconds to a yaw of 0, a pitch of 10 and a distance of 35.
  CameraManager::Instance()->Orbit().MoveTo(yaw, pitch, distance, seconds);
  IsActiveDescription.Set(true);
  BrewingValue.Set(0);
  for (auto flag : {&IsPerfect, &IsGood, &IsBad, &IsPriceAdderRevealed, &IsPriceRevealed}) flag->Set(false);
  // Lowering this flag lets EndBrewing work once more.
  _isResultShown = false;
}

void BrewingWindowContext::StartBrewing() {
  constexpr float amplitude = 0.16f, frequency = 0.2f;
  constexpr double untilLetGo = 1000;
  if (_triesLeft == 0) return;
  IsActiveDescription.Set(false);
  BrewingValue.Set(0);
  HapticUtil::PlayContinuous(amplitude, frequency, untilLetGo);
}

void BrewingWindowContext::EndBrewing() {
  // The first release raises the flag and goes on; later ones return here until Reset lowers it,
  // so a try is not marked twice.
  if (std::exchange(_isResultShown, true)) return;
  HapticUtil::Stop();
  StopTweens();
  for (auto flag : {&IsPerfect, &IsGood, &IsBad}) flag->Set(false);
  // Ordered by the tries that are left: 0 marks the third sprite and 2 the first. The index has to
  // stay within 0 to 2, as at throws beyond that.
  const std::array marks = {&ThirdTrySprite, &SecondTrySprite, &FirstTrySprite};
  marks.at(_triesLeft)->Set(ObjectFactory::GetGameSprite("UI_BuildConfirm_Btn"));
}
