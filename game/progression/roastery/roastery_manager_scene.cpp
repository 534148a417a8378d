/*
 * Drives the timelines, the scoop and the flying beans of the roastery scene. SwitchTo stores the
 * status, tells the listeners and starts a routine that waits for the switch director before it
 * starts one of the two stage directors and stops the other. Stages are looked up by name in
 * dictionaries that OnAwake fills, so nothing can be played before it has run. The two collect
 * effects send beans between the roaster and the stat bar of the roasting window, and change the
 * shown stat as they go.
 */
#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/data/tables/bean_id.h"
#include "game/logic/bean_card_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/ui/collect_effect.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/roasting_window_context.h"

FIELDS(RoasteryManager, CenterObjectSwitchDirector, RoastingDirector, PackagingDirector, RoastingStages,
       PackagingStages, ScoopSkeletonAnimation, GoldScoopParticles, SilverScoopParticles, BuffParticleObject, RawBeans)

namespace {

// The key is the part of the name after the last underscore, so "Roasting_Idle" becomes "Idle". A
// name without one is its own key, because npos + 1 wraps to 0. If two timelines end alike, the
// later one wins.
std::map<std::string, Timeline> ByStage(const std::vector<Timeline>& timelines) {
  std::map<std::string, Timeline> stages;
  for (auto& timeline : timelines) {
    std::string name = timeline.Name();
    stages[name.substr(name.rfind('_') + 1)] = timeline;
  }
  return stages;
}

std::shared_ptr<BeanStatWindowContext> Stats() { return ContextOf<RoastingWindowContext>()->BeanStat.Get(); }

// The place of the bean that ends with this half. After an odd number of halves, it is half a bean.
vec3 PlaceInBar(CoreFlavor flavor, int half) {
  auto rows = UIWindow::Get(WindowName::Roasting)->Object().Find("Panel/BeanStat/Flavors");
  auto slots = rows->Child(static_cast<int>(flavor))->Find("Beans");
  // Halves count from 1. The third half sits at child 2; a bean completed by the fourth sits
  // midway between children 2 and 3.
  auto last = slots->Child(half - 1)->Position();
  return half % 2 ? last : (slots->Child(half - 2)->Position() + last) / 2.f;
}

void FlyBean(int half, vec3 from, vec3 to, Action onArrival = {}) {
  auto sprite = ObjectFactory::GetGameSprite(half % 2 ? "UI_CoffeeBean_1" : "UI_CoffeeBean_0");
  CollectEffect::ExecuteSingleEffect(
      sprite, from, to, {.Duration = 0.5, .Scale = 1, .HasBubblePop = false, .OnComplete = std::move(onArrival)});
  SoundManager::Instance()->Play(SoundChannel::SFX, "Roasting_Make_7");
}

}  // namespace

void RoasteryManager::OnAwake() {
  _roastingStageDict = ByStage(RoastingStages);
  _packagingStageDict = ByStage(PackagingStages);
}

void RoasteryManager::Ready() { PlayRoasting("Idle", TimelineEnd::Loop); }

vec3 RoasteryManager::ScreenPointOf(const std::string& sceneObject) {
  auto camera = Camera::Main();
  auto object = Scenes::FindObject(sceneObject);
  // Without a camera or the object, the beans fly from or to the zero point instead.
  return camera && object ? camera->WorldToScreen(object->Position()) : vec3(0);
}

void RoasteryManager::PlayRoasting(const std::string& stage, TimelineEnd end) {
  RoastingDirector->Play(_roastingStageDict.at(stage), end);
}

void RoasteryManager::DressScoop(int rarity) {
  static const std::array skins = {"Bronze", "Silver", "Gold", "Platinum"};
  // Bronze is offset 0. A rarity outside the four skins makes `at` throw.
  ScoopSkeletonAnimation->Wear({skins.at(rarity - BeanRarity::Bronze)});
  SilverScoopParticles->SetActive(rarity == BeanRarity::Silver);
  GoldScoopParticles->SetActive(rarity >= BeanRarity::Gold);
}

// ---- roaster and packing stall

void RoasteryManager::SwitchTo(RoasteryStatus status, bool isInstantly) {
  // Set before the event and the routine, because RefreshPackagingTimelineAnimation reads the
  // member and not the routine's parameter.
  Status = status;
  OnRoasteryStatusChanged.Raise(status, isInstantly);
  StartRoutine("Switch", TimelineSwitchRoutine(status));
}

Task<> RoasteryManager::TimelineSwitchRoutine(RoasteryStatus status) {
  while (CenterObjectSwitchDirector->IsPlaying()) co_await NextFrame();
  if (status == RoasteryStatus::CoffeeBeanPackaging) {
    RefreshPackagingTimelineAnimation();
    RoastingDirector->Stop();
  } else {
    PlayRoasting("Idle", TimelineEnd::Loop);
    PackagingDirector->Stop();
  }
}

void RoasteryManager::RefreshPackagingTimelineAnimation() {
  // The packing stall stays still while roasting; the switch routine calls this again when its
  // turn comes.
  if (Status == RoasteryStatus::Roasting) return;
  auto& stage = _packagingStageDict.at(EnumName(GameLogic::BeanCard().GetBeanPackagingStatus()));
  // A refresh that does not change the stage leaves the running loop alone.
  if (PackagingDirector->IsPlaying() && PackagingDirector->Current == stage) return;
  PackagingDirector->Play(stage, TimelineEnd::Loop);
}

void RoasteryManager::PlayPackagingGetRewardAnimation() {
  PackagingDirector->Play(_packagingStageDict.at("GetReward"), TimelineEnd::Hold);
}

// ---- flying beans

Task<> RoasteryManager::RoasterToStatCollectEffect(int targetCount, CoreFlavor flavor) {
  constexpr double pause = 0.15;
  for (int count = 0; count < targetCount; co_await Seconds(pause)) {
    // Two halves at a time, and a single one at the end if the target is odd: 5 gives 2, 4, 5.
    count = std::min(count + 2, targetCount);
    // The count is copied, since the loop has moved on when the bean lands. The weak pointer lets
    // the window's context go while beans are still in the air.
    FlyBean(count, ScreenPointOf("RoastedBeanExit"), PlaceInBar(flavor, count), [=, stats = std::weak_ptr(Stats())] {
      if (auto shown = stats.lock()) shown->SetFlavorStat(flavor, count);
    });
  }
}

Task<> RoasteryManager::StatToRoasterCollectEffect(int fromCount, CoreFlavor flavor) {
  constexpr double pause = 0.1;
  for (int count = fromCount; count > 0; co_await Seconds(pause)) {
    FlyBean(count, PlaceInBar(flavor, count), ScreenPointOf("RoastingBeanEntrance"));
    // An odd count gives up its half bean first, then whole ones follow: 5, 4, 2, 0. Here the stat
    // falls as the bean leaves, not when it arrives.
    count -= count % 2 ? 1 : 2;
    Stats()->SetFlavorStat(flavor, count);
  }
}
