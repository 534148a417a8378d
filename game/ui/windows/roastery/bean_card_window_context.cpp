/*
 * Runs the phone's book of bean cards, with one tab for single cards and one for the sets that
 * grant skills. The window context builds the card list and a row for each set once, in
 * Initialize; the rows then follow the book's window and refresh themselves when it shows. A set's
 * skill counts as active when none of its cards is locked. The book opens on the list tab each
 * time.
 */
#include "game/ui/windows/roastery/bean_card_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/items/skill.h"
#include "game/ui/collection_list_context.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/phone_app.h"

FIELDS(BeanCardCollectionCellContext, Title, SkillDescription, IsExpanded, IsSkillActivated, BeanCardCells,
       OnClickTitle)
FIELDS(BeanCardWindowContext, TapType, IsListActive, IsCollectionActive, CardListContext, CollectionCells, OnClickList,
       OnClickCollection)

namespace {
// The book never has anything to claim.
class BeanCardNotificationContext : public NotificationContext {
  bool IsLit() override { return false; }
};
}  // namespace

ANNOUNCE(Badge::Of<BeanCardNotificationContext>(BadgeType::BeanCard));
ANNOUNCE(PhoneApp{.Type = AppType::BeanCard,
                  .Content = ContentType::BeanCard,
                  .Window = WindowName::BeanCard,
                  .Badge = BadgeType::BeanCard,
                  .IsInstalledInStory = true});

void BeanCardCollectionCellContext::Initialize() {
  for (int bean : _skillData.ElementIndexes) BeanCardCells.Add(Make<BeanCardContext>(bean));
  FollowWindow(WindowName::BeanCard);
}

void BeanCardCollectionCellContext::Dispose() {
  DisposeAll(BeanCardCells);
  WindowContext::Dispose();
}

void BeanCardCollectionCellContext::RefreshCollection() {
  // Runs on each showing, so a row that was left unfolded is folded again.
  IsExpanded.Set(false);
  Title.Set(Localization::Text(fmt::format("CoffeeBean/Collection/{}", _skillData.Index)));
  SkillDescription.Set(Skill::GetSkillDescription(_skillData.Type, _skillData.TypeParam, _skillData.Value));
  // CountMissing reads the cells' IsLocked, so they are refreshed before it is called. One locked
  // card out of four gives 1 and leaves the skill off.
  for (auto& cell : BeanCardCells) cell->Refresh();
  IsSkillActivated.Set(CountMissing() == 0);
}

int BeanCardCollectionCellContext::CountMissing() const {
  return static_cast<int>(std::ranges::count_if(BeanCardCells, [](auto& cell) { return cell->IsLocked.Get(); }));
}

void BeanCardWindowContext::OpenOverRoastery() {
  // The phone has to be open before the book is pushed onto it.
  UINavigation::OpenPhone(false);
  UINavigation::Push(WindowName::BeanCard, {.HidesBefore = true});
}

void BeanCardWindowContext::Initialize() {
  CardListContext.Set(Make<BeanCardListContext>(WindowName::BeanCard));
  CardListContext.Get()->InitializeList<BeanCardContext>();
  // The row is bound by reference because the cell keeps a reference to it; a copy made in the
  // loop would leave the cell with a dangling one.
  for (auto& [index, row] : DataContainer::Instance()->CoffeeBeanCollectionSkillDict)
    CollectionCells.Add(Make<BeanCardCollectionCellContext>(row));
}

void BeanCardWindowContext::Dispose() {
  DisposeAll(CollectionCells);
  DisposePart(CardListContext);
  WindowContext::Dispose();
}

void BeanCardWindowContext::OnClickCollection() {
  // The rows are ordered when the tab is tapped, not on each refresh, so unfolding one does not
  // move the others.
  PutNearestFirst(CollectionCells);
  ShowTab(BeanCardTapCategory::Collection);
}

void BeanCardWindowContext::ShowTab(BeanCardTapCategory tab) {
  TapType.Set(tab);
  // Both flags come from the same argument, so exactly one tab is active.
  IsListActive.Set(tab == BeanCardTapCategory::List);
  IsCollectionActive.Set(tab == BeanCardTapCategory::Collection);
}

// Away from the cafe, the phone's other apps are of no use.
void BeanCardWindowContext::OnBack() {
  if (SceneControl::IsCafeSceneUnloaded())
    UINavigation::ClosePhone();
  else
    UINavigation::Pop();
}
