/*
 * Shows ingredients as coloured layers in a cup. The number of filled layers is also the index of
 * the next layer and its note, so InitializeMenu sets it back before it adds what is stored. Each
 * added ingredient colours its layer, shows its icon and lifts the liquid's surface.
 */
#include "game/cafe/seasons/dice_game_cup_behaviour.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/foundation/utilities.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"

FIELDS(DiceGameCupBehaviour, Layers, Notes, LiquidTop, Entrance, LayerHeight, LiquidDefaultColor)

namespace {

Rgba ColorOf(int ingredientIndex) {
  int season = GameLogic::SeasonalEvent().CurrentEnteredSeasonIndex;
  auto row = RowsUnder(DataContainer::Instance()->SeasonalProductDict, season).Find(ingredientIndex);
  // An ingredient without a row in the entered season gets the default colour.
  return row ? Utilities::ColorFromHex(row->Color) : Rgba();
}

Rgba Lighter(Rgba color) {
  // 0.5 becomes 0.6, and 0.95 stops at 1.
  auto lighter = [](float part) { return std::min(part + 0.1f, 1.f); };
  return {lighter(color.R), lighter(color.G), lighter(color.B), color.A};
}

}  // namespace

void DiceGameCupBehaviour::InitializeMenu(const std::vector<int>& seasonalIngredientIndexes) {
  _ingredientStackCount = 0;
  LiquidTop->Object().LocalPosition = vec3(0);
  LiquidTop->Color = LiquidDefaultColor;
  for (auto& layer : Layers->Children()) layer->SetActive(false);
  for (auto& note : Notes->Children()) note->Find("Icon")->SetActive(false);
  for (int ingredient : seasonalIngredientIndexes) AddIngredient(ingredient, false);
}

void DiceGameCupBehaviour::AddIngredient(int seasonalIngredientIndex, bool isSkipAnimation) {
  if (_ingredientStackCount >= Layers->ChildCount()) return;
  // Layers and notes are paired by position, so there must be a note for each layer.
  auto& layer = *Layers->Child(_ingredientStackCount);
  auto& icon = *Notes->Child(_ingredientStackCount)->Find("Icon");
  _ingredientStackCount++;

  auto color = ColorOf(seasonalIngredientIndex);
  layer.SetActive(true);
  layer.GetBelow<Solid>()->Color = color;
  LiquidTop->Color = Lighter(color);
  icon.SetActive(true);
  icon.Get<Image>()->Sprite = ObjectFactory::GetItemTypeSprite(ItemType::SeasonalProduct, seasonalIngredientIndex);

  // The count already includes the new layer: with a height of 2, the second one puts the surface
  // at 4.
  vec3 surface(0, LayerHeight * static_cast<float>(_ingredientStackCount), 0);
  if (isSkipAnimation) {
    LiquidTop->Object().LocalPosition = surface;
    return;
  }
  auto pouring = layer.Get<Feedback>();
  pouring->Play();
  // The surface rises for as long as the clip lasts, so both finish together.
  LiquidTop->Object().MoveLocalTo(surface, pouring->Clip.Length());
}

void DiceGameCupBehaviour::AppearMenu() {
  // Both directions share one feedback, so each has to set its own before it plays.
  Entrance->IsReversed = false;
  Entrance->Play();
}

void DiceGameCupBehaviour::DisappearMenu() {
  // Only the count is reset. The layers stay visible while the cup leaves, and InitializeMenu
  // hides them later.
  _ingredientStackCount = 0;
  Entrance->IsReversed = true;
  Entrance->Play();
}
