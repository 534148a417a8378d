#include <gtest/gtest.h>

#include "game/cafe/object_factory.h"
#include "game/data/tables/tower.h"
#include "game/ui/value_contexts.h"
#include "tests/test_game.h"
#include "tests/ui/unbound_members.h"

namespace {

// Of the view-models in game/ui, which several features share.
const UnboundMembers Unbound({
    {"AdButtonContext", "ButtonTerm", "in the template ad_button, which comes with the boxes"},
    {"AdRemovalContext", "IsAdRemoved AdRemovalState Expiration", "for the cells of ad posts"},
    {"MissionCellContext", "Title IsDailyMission ProgressText ProgressRatio Reward ButtonType PressGrantButton",
     "in the template mission_cell, which comes with the passes"},
    {"RewardItemContext", "IsGranted IsGrantable IsLocked ItemCellContexts OnRewardNameRequested Select",
     "in the template reward_slot, which comes with the passes"},
    {"PairedRewardItemContext", "Index IsGrantable IsNotificationActive ItemA ItemB",
     "in the template reward_pair, which comes with the passes"},
    {"ItemCellContext", "ItemName OnRewardNameRequested Select", "for cells that tell their names, as those of passes"},
    {"ItemCellContext", "OnSelected", "the view-model that holds the cell listens"},
    {"ItemCellContext", "IsFeedbackActive", "FeedbackTrigger alone starts the effect"},
    {"ItemCellContext", "Position", "the component ItemCell writes it"},
    {"ResourceItemTypeCellContext", "ImagePosition", "the component IconPlace writes it"},
    {"ItemContext", "Item", "for lists of items as lines of text"},
    {"ColorContext", "Value", "for the stars of managers"},
    {"DoubleStringContext", "Value1 Value2", "for the statistics of the photo feed"},
    {"IntContext", "Value", "for any list of numbers"},
    {"IngredientStorageContext", "IngredientId", "its sprite shows it"},
    {"CloseOnlyWindowContext", "PressCloseButton", "for windows that only inform"},
});

TEST(ValueContextsTest, TheirTemplatesFollowThem) {
  TestGame game;
  game.Boot();
  auto& canvas = SceneObject::Create("Cells").Add<Canvas>().Object();
  auto show = [&](const char* layout, std::shared_ptr<Context> context) -> SceneObject& {
    auto& cell = Assets::Get<Template>(layout).Spawn(&canvas);
    cell.Get<ContextHolder>()->Set(context);
    return cell;
  };

  auto toggle = Make<ToggleContext>(true);
  auto& toggleCell = show("toggle_switch", toggle);
  EXPECT_EQ(toggleCell.Find("Handle")->LocalPosition.x, 20);
  toggleCell.Get<Toggle>()->Click({});
  EXPECT_FALSE(toggle->IsOn.Get());
  EXPECT_EQ(toggleCell.Find("Handle")->LocalPosition.x, -20);

  auto storage = Make<IngredientStorageContext>(TowerId::Water, 7);
  auto icon = show("ingredient_storage", storage).Find("ItemCell/Icon")->Get<Image>();
  storage->IngredientId.Set(TowerId::Milk);
  EXPECT_TRUE(icon->Sprite && icon->Sprite == ObjectFactory::GetIngredientSprite(TowerId::Milk));
}

}  // namespace
