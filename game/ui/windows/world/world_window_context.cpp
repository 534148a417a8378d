/*
 * Turns the cafe table into pages that the player can leaf through, buy from and travel by, with
 * one extra page for a cafe that is still to come. A page holds copies of the game's state, taken
 * at its last refresh, and its move buttons obey those copies, while a purchase reads the state
 * anew. Buying a cafe or showing the window therefore refreshes the pages. Turning goes through
 * the Page property, whose change may lead to an offer.
 */
#include "game/ui/windows/world/world_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/pending.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "texts/UI.h"

FIELDS(WorldCafeContext, Title, UnlockText, CafeSprite, PurchaseCost, IsCurrentCafe, IsPurchased, IsUnlocked, IsMovable,
       IsPurchasable, IsRoasteryMovable, FireworkTrigger, MoveToCafe, PurchaseCafe, MoveToRoasters)
FIELDS(WorldWindowContext, Coin, WorldCafes, Page, TurnPage, Back)

namespace {
// One condition per line. Those that are met are green.
std::string ConditionsOf(const CafeOpening& opening) {
  // The count joins the text before the colour is applied, so a condition that is met is green to
  // its end.
  auto line = [](const std::string& text, int required, bool isMet, const std::string& count = "") {
    auto filled = WithValue(text, required) + count;
    return isMet ? "<color=#36EA6A>" + filled + "</color>" : filled;
  };
  // The fame line names the cafe before this one: the conditions of cafe 3 speak of cafe 2.
  auto fame = line(WithCafe(ScriptLocalization::UI::RequireLevel_WorldMap(), opening.CafeIndex - 1),
                   opening.RequireFame, opening.HasFame());
  if (opening.RequireManagerCount == 0) return fame;
  return fame + "\n" +
         line(ScriptLocalization::UI_ContentLockCondition::ManagerCount(), opening.RequireManagerCount,
              opening.HasManagers(), fmt::format("  ({}/{})", opening.ManagerCount, opening.RequireManagerCount));
}
}  // namespace

WorldCafeContext::WorldCafeContext(int cafeId)
    : CafeId(cafeId), IsComingSoon(!DataContainer::Instance()->CafeDict.Find(cafeId)) {}

void WorldCafeContext::Initialize() {
  CafeSprite.Set(ObjectFactory::GetGameSprite(IsComingSoon ? "Cafe_ComingSoon" : fmt::format("Cafe_{}", CafeId)));
  // The coming cafe has no row in the table, so the lookup below must not be reached for it.
  if (IsComingSoon) return;
  _price.Amount = DataContainer::Instance()->CafeDict.Find(CafeId)->UnlockPrice;
  PurchaseCost.Set(Make<CostContext>(WindowName::World));
  PurchaseCost.Get()->SetCost(_price);
}

void WorldCafeContext::Refresh() {
  Title.Set(IsComingSoon ? ScriptLocalization::UI::Unprepared() : CafeNameOf(CafeId));
  if (IsComingSoon) return;
  CafeOpening opening(CafeId);
  IsCurrentCafe.Set(SceneControl::CurrentCafeIndex() == CafeId);
  IsPurchased.Set(opening.IsPurchased);
  IsUnlocked.Set(opening.IsUnlocked());
  UnlockText.Set(opening.IsPurchased ? "" : ConditionsOf(opening));
  // The current cafe is a destination just while the cafe scene is unloaded; otherwise the player
  // is already there. IsCurrentCafe has to be set before this line reads it.
  IsMovable.Set(opening.IsPurchased && (!IsCurrentCafe.Get() || SceneControl::IsCafeSceneUnloaded()));
  IsPurchasable.Set(opening.IsPurchasable());
  IsRoasteryMovable.Set(false);
}

void WorldCafeContext::MoveToCafe() {
  // The first check covers a scene change started elsewhere, the second the one this page began,
  // so a second press does not start another.
  bool isOnTheWay = SceneControl::IsSceneMoving() || IsPending(_move);
  if (IsMovable.Get() && !isOnTheWay) _move = SceneControl::ChangeToCafeScene(CafeId);
}
void WorldCafeContext::PurchaseCafe() {
  // A coming cafe is turned away before an opening is built for it. If the purchase fails, the
  // pages stay as they are and no firework is raised.
  if (IsComingSoon || !CafeOpening(CafeId).Purchase()) return;
  ContextOf<WorldWindowContext>()->RefreshAllCafe();
  FireworkTrigger.Raise();
}
void WorldCafeContext::MoveToRoasters() {
  if (IsRoasteryMovable.Get()) SceneControl::ChangeToRoasteryScene();
}

void WorldWindowContext::Initialize() {
  // The extra page gets the id after the last one: after cafes 0 to 3 it is 4, which the table
  // must lack for the page to count as coming soon. MoveWorldCafe uses a cafe's id as its page, so
  // the ids have to run from 0 in order, without gaps.
  int last = 0;
  for (auto& [index, cafe] : DataContainer::Instance()->CafeDict) {
    WorldCafes.Add(Make<WorldCafeContext>(index));
    last = index;
  }
  WorldCafes.Add(Make<WorldCafeContext>(last + 1));
  Listen(Page.OnChanged, &WorldWindowContext::OnPageTurned);
  RefreshAllCafe();
}
// Adding the count lets a step back wrap round, since % keeps the sign in C++: with 5 pages, -1
// from page 0 gives 4. A step must not go below minus the count.
void WorldWindowContext::TurnPage(int step) { Page.Set((Page.Get() + step + WorldCafes.Count()) % WorldCafes.Count()); }
void WorldWindowContext::OnShowing() {
  AssetContext::OnShowing();
  MoveWorldCafe(SceneControl::IsCafeSceneUnloaded() ? 0 : SceneControl::CurrentCafeIndex());
}
void WorldWindowContext::MoveWorldCafe(int cafeIndex) {
  Page.Set(cafeIndex);
  RefreshAllCafe();
}
void WorldWindowContext::RefreshAsset() { Coin.Set(Saved::CurrentCafe()->Coin.ToString()); }
void WorldWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Coin) RefreshAsset();
}
void WorldWindowContext::RefreshAllCafe() {
  for (auto& cafe : WorldCafes) cafe->Refresh();
}
bool WorldWindowContext::IsCafePurchasable() const {
  return std::ranges::any_of(WorldCafes,
                             [](auto& cafe) { return !cafe->IsComingSoon && CafeOpening(cafe->CafeId).IsCalling(); });
}

// Players who cannot afford a cafe that is open to them get an offer for a package that helps.
void WorldWindowContext::OnPageTurned(int page) {
  // Page 1 gets no offer. Neither does the coming cafe, as its refresh ends before IsPurchasable
  // is set.
  constexpr int without = 1;
  if (page == without || page >= WorldCafes.Count()) return;
  auto& cafe = *WorldCafes[page];
  if (cafe.IsPurchasable.Get() && !Item::HasEnough(cafe.Price())) GameLogic::Shop().AddPromotion(ProductId::Monthly1);
}

void WorldWindowContext::Back() {
  // An unloaded cafe scene means that the player came from the roastery, which has a home window
  // of its own.
  bool isInRoastery = SceneControl::IsCafeSceneUnloaded();
  UINavigation::PopAll();
  if (isInRoastery)
    UINavigation::Push(WindowName::RoastHome);
  else
    UINavigation::OpenHome();
}
