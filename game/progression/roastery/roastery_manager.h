#pragma once

#include "game/foundation/singleton.h"
#include "game/progression/roastery/roast_rules.h"

ENUM(RoasteryStatus, Roasting, CoffeeBeanPackaging)
ENUM(CoreFlavor, Body, Sweet, Acid, Bitter)

// Leads a batch from the scoop through up to three roasts to its card. Each step is saved before it is shown, so an
// unfinished batch waits in the drum.
// roastery_manager.cpp        the steps of a batch, and their windows
// roastery_manager_scene.cpp  what the roaster and the packing stall show
class RoasteryManager : public Singleton<RoasteryManager> {
 public:
  // Set in the scene. The name of a stage is the part of its timeline's name after the last underscore.
  Ref<TimelinePlayer> CenterObjectSwitchDirector, RoastingDirector, PackagingDirector;
  std::vector<Timeline> RoastingStages, PackagingStages;
  Ref<Skeleton> ScoopSkeletonAnimation;
  Ref<SceneObject> GoldScoopParticles, SilverScoopParticles, BuffParticleObject;
  Ref<SceneObject> RawBeans;  // in the drum, until the first roast has browned them

  void Ready();  // when the player has arrived
  static const RoastBatch& Batch();
  static void Reset();  // throws the batch away

  // ---- the steps of a batch. A step does nothing if it is not its turn
  static std::optional<std::string> WhyNoNewBatch();  // a text for the player; empty if one can begin
  void SelectBean();                                  // costs a ticket, or continues the unfinished batch
  bool CanReselectBean() const;
  void ReselectBean();
  void Roast();
  void SkipRoast() { _isSkipRoast = true; }
  void AddSuccessProbability();  // costs cash; once for each roast
  void CollectBeanCard();
  void CollectBeforeBeanCard();  // after an ad, gives the bean from before a failed roast
  bool IsBusy() const { return static_cast<bool>(_step); }

  // ---- switching between the roaster and the packing stall
  RoasteryStatus Status = RoasteryStatus::Roasting;
  Event<RoasteryStatus, bool> OnRoasteryStatusChanged;  // true: instantly
  void SetRoasteryStatus(RoasteryStatus status) { SwitchTo(status, false); }
  void SetRoasteryStatusInstantly(RoasteryStatus status) { SwitchTo(status, true); }
  void RefreshPackagingTimelineAnimation();
  void PlayPackagingGetRewardAnimation();

  // ---- beans fly between the roaster and a bar of the roasting window. The bar counts half beans
  Task<> RoasterToStatCollectEffect(int targetCount, CoreFlavor flavor);  // until it shows `targetCount`
  Task<> StatToRoasterCollectEffect(int fromCount, CoreFlavor flavor);    // until it is empty

  static vec3 ScreenPointOf(const std::string& sceneObject);

 protected:
  void OnAwake() override;

 private:
  void Scoop(const std::string& stage);
  Task<> SelectRoutine();
  void ContinueBatch();
  Task<> RoastRoutine(RoastResult result);
  Task<> WaitForDrum();
  static void ShowRoastedBean(RoastResult result);
  Task<> CollectAfterAd();
  void Collect(int beanIndex);
  Task<> CollectRoutine(int beanIndex);

  void PlayRoasting(const std::string& stage, TimelineEnd end = TimelineEnd::Hold);
  void DressScoop(int rarity);
  void SwitchTo(RoasteryStatus status, bool isInstantly);
  Task<> TimelineSwitchRoutine(RoasteryStatus status);

  std::map<std::string, Timeline> _roastingStageDict, _packagingStageDict;
  Routine _step;  // the running step, which the player has to wait for
  bool _isSkipRoast = false;
};
