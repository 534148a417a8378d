#pragma once

#include "game/logic/bean_card_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/resource_item_type_cell_context.h"

// The panel at the roaster.
class RoastingContext : public Context {
 public:
  Property<bool> IsRoastable;
  Property<bool> HasWaitingBatch;   // it continues without a ticket
  Property<vec3> BeanInfoPosition;  // on the screen

  void Refresh();
  void StartRoast();
};

// The panel at the packing stall.
class CoffeeBeanPackagingContext : public WindowContext {
 public:
  Property<::BeanPackagingStatus> BeanPackagingStatus;
  Property<DateTime> PackagingEndTime;

  void Initialize() override { FollowWindow(WindowName::RoastHome); }
  void Refresh();
  void OpenPackagingWindow();

 private:
  void OnFocus() override { Refresh(); }
};

ENUM(RoastHomeStatus, None, Roasting, CoffeeBeanPackaging)  // None: moving from one to the other

// The roastery's home screen. Badges, quest bar and toasts are only on the cafe's home screen.
class RoastHomeWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<std::string> BeforeCafeIndex;
  Property<RoastHomeStatus> RoasteryStatus = RoastHomeStatus::Roasting;
  Property<std::shared_ptr<::RoastingContext>> RoastingContext;
  Property<std::shared_ptr<::CoffeeBeanPackagingContext>> CoffeeBeanPackagingContext;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  static Answer<bool> MoveToPackaging();  // from anywhere

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  // ---- the two panels. A switch during another one is ignored
  void SetRoasteryStatusAsRoasting();
  void SetRoasteryStatusAsPackaging();
  void SetRoasteryStatusAsPackagingInstantly();

  // ---- leaving
  void OpenCoffeeBeanProbability();
  void OpenBeanCardList();
  void OpenWorld();
  Answer<bool> MoveToCafe(int cafeIndex);
  void MoveToLastCafe();
  void OnBackRequested() override;

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutine("Clock"); }
  Task<> FollowClock();
  void SwitchTo(RoastHomeStatus status, bool isInstantly);
  void ShowPanel(RoastHomeStatus status);
  void RecreateResourceItemCells();

  std::optional<Answer<bool>> _move;
};
