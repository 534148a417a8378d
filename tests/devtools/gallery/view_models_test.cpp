/*
 * Spawns single layouts under one canvas, hands each its view-model and checks that changes pass
 * between the two: a click on the widget reaches the context, and a value set in the context
 * reaches the widget.
 */
#include <gtest/gtest.h>

#include "game/app/assets/pictures.h"
#include "game/data/tables/tower.h"
#include "game/devtools/gallery/view_models.h"
#include "tests/test_game.h"
#include "tests/ui/unbound_members.h"

namespace {

const UnboundMembers Unbound({{"IngredientStorageContext", "IngredientId", "its sprite shows it"}});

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
  // The context was made with Water, so Milk's sprite proves that the icon follows the change; the
  // first half keeps two absent sprites from passing as equal.
  EXPECT_TRUE(icon->Sprite && icon->Sprite == ObjectFactory::GetIngredientSprite(TowerId::Milk));
}

}  // namespace
