#include "game/ui/windows/world/world_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/cafe_name.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"

FIELDS(WorldCafeContext, Title, UnlockText, CafeSprite, PurchaseCost, IsCurrentCafe, IsPurchased, IsUnlocked, IsMovable,
       IsPurchasable, IsRoasteryMovable, FireworkTrigger, MoveToCafe, PurchaseCafe, MoveToRoasters)
FIELDS(WorldWindowContext, Coin, WorldCafes, Page, TurnPage, Back)

WorldCafeContext::WorldCafeContext(int cafeId)
    : CafeId(cafeId), IsComingSoon(!DataContainer::Instance()->CafeDict.Find(cafeId)) {}

void WorldCafeContext::Initialize() {
  CafeSprite.Set(ObjectFactory::GetGameSprite(IsComingSoon ? "Cafe_ComingSoon" : fmt::format("Cafe_{}", CafeId)));
  if (IsComingSoon) return;
  _price.Amount = DataContainer::Instance()->CafeDict.Find(CafeId)->UnlockPrice;
  PurchaseCost.Set(Make<CostContext>(WindowName::World));
  PurchaseCost.Get()->SetCost(_price);
}

void WorldCafeContext::Refresh() {
  auto title = CafeId == 0 ? ScriptLocalization::UI::SpCafeId() : ScriptLocalization::UI::CafeId();
  if (IsComingSoon) title = ScriptLocalization::UI::Unprepared();
  Title.Set(IsComingSoon ? ScriptLocalization::UI::Unprepared() : CafeNameOf(CafeId));
  if (IsComingSoon) return;
  auto save = SaveDataContainer::Instance();
  auto& cafes = save->CafeDataModel()->CafeModelDict;
  auto& row = *DataContainer::Instance()->CafeDict.Find(CafeId);
  bool isPurchased = cafes.Find(CafeId) != nullptr, isUnlocked = true;
  std::string conditions;
  auto ask = [&](const std::string& text, int value, int required) {
    bool isMet = value >= required;
    isUnlocked &= isMet;
    conditions += (conditions.empty() ? "" : "\n") + (isMet ? "<color=#36EA6A>" + text + "</color>" : text);
  };
  if (!isPurchased) {
    auto before = cafes.Find(CafeId - 1);
    ask(Localization::Fill(ScriptLocalization::UI::RequireLevel_WorldMap(),
                           {{"VALUE", std::to_string(row.RequireFame)}}),
        before ? before->Fame : 0, row.RequireFame);
    if (int required = row.RequireManagerCount) {
      int count = save->ManagerDataModel()->ManagerModelDict.Count();
      ask(fmt::format("{}  ({}/{})",
                      Localization::Fill(ScriptLocalization::UI_ContentLockCondition::ManagerCount(),
                                         {{"VALUE", std::to_string(required)}}),
                      count, required),
          count, required);
    }
  }
  IsCurrentCafe.Set(SceneControl::CurrentCafeIndex() == CafeId);
  IsPurchased.Set(isPurchased);
  IsUnlocked.Set(isUnlocked);
  UnlockText.Set(conditions);
  IsMovable.Set(isPurchased && (!IsCurrentCafe.Get() || SceneControl::IsCafeSceneUnloaded()));
  IsPurchasable.Set(isUnlocked && !isPurchased);
  IsRoasteryMovable.Set(false);
}

void WorldCafeContext::MoveToCafe() {
  bool isOnTheWay = SceneControl::IsSceneMoving() || (_move && !_move->IsDone());
  if (IsMovable.Get() && !isOnTheWay) _move = SceneControl::ChangeToCafeScene(CafeId);
}
void WorldCafeContext::PurchaseCafe() {
  if (!IsPurchasable.Get()) return;
  if (!Item::HasEnough(_price)) {
    ContextControl::OpenNotEnoughPopup(_price);
    return;
  }
  Item::SubtractItem(_price, ItemChangeReason::Cafe);
  SaveDataContainer::Instance()->CafeDataModel()->PurchaseCafe(CafeId);
  ContextOf<WorldWindowContext>()->RefreshAllCafe();
  QuestManager::Instance()->RefreshMainQuest();
  FireworkTrigger.Raise();
}
void WorldCafeContext::MoveToRoasters() {
  if (IsRoasteryMovable.Get()) SceneControl::ChangeToRoasteryScene();
}

void WorldWindowContext::Initialize() {
  int last = 0;
  for (auto& [index, cafe] : DataContainer::Instance()->CafeDict) {
    WorldCafes.Add(Make<WorldCafeContext>(index));
    last = index;
  }
  WorldCafes.Add(Make<WorldCafeContext>(last + 1));
  Listen(Page.OnChanged, &WorldWindowContext::OnPageTurned);
  RefreshAllCafe();
}
void WorldWindowContext::TurnPage(int step) { Page.Set((Page.Get() + step + WorldCafes.Count()) % WorldCafes.Count()); }
void WorldWindowContext::OnShowing() {
  AssetContext::OnShowing();
  Page.Set(SceneControl::IsCafeSceneUnloaded() ? 0 : SceneControl::CurrentCafeIndex());
  RefreshAllCafe();
}
void WorldWindowContext::RefreshAsset() {
  Coin.Set(SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->Coin.ToString());
}
void WorldWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Coin) RefreshAsset();
}
void WorldWindowContext::RefreshAllCafe() {
  for (auto& cafe : WorldCafes) cafe->Refresh();
}
bool WorldWindowContext::IsCafePurchasable() const {
  for (auto& cafe : WorldCafes)
    if (cafe->IsPurchasable.Get()) return true;
  return false;
}

// Who cannot pay for an open cafe is told of a package that helps.
void WorldWindowContext::OnPageTurned(int page) {
  constexpr int without = 1;
  if (page == without || page >= WorldCafes.Count()) return;
  auto& cafe = *WorldCafes[page];
  if (cafe.IsPurchasable.Get() && !Item::HasEnough(cafe.Price())) GameLogic::Shop().AddPromotion(ProductId::Monthly1);
}

void WorldWindowContext::Back() {
  bool isInRoastery = SceneControl::IsCafeSceneUnloaded();
  UINavigation::PopAll();
  if (isInRoastery)
    UINavigation::Push(WindowName::RoastHome);
  else
    UINavigation::OpenHome();
}
