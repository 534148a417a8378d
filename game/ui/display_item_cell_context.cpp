/*
 * Holds what one display cell shows, and raises events when it is selected or asked for its name.
 * A cell made without a background colour gets a default one and has its background switched off.
 */
#include "game/ui/display_item_cell_context.h"

FIELDS(DisplayItemCellContext, ItemNameTerm, ItemSprite, IsLocked, IsCellBackgroundActive, BackgroundCellColor,
       OnRewardNameRequested, Select, InvokeRewardName)

DisplayItemCellContext::DisplayItemCellContext(std::string nameTerm, Picture sprite, bool isLocked,
                                               std::optional<Rgba> background)
    : ItemNameTerm(std::move(nameTerm)),
      ItemSprite(std::move(sprite)),
      IsLocked(isLocked),
      IsCellBackgroundActive(background.has_value()),
      BackgroundCellColor(background.value_or(Rgba())) {}

void DisplayItemCellContext::Dispose() {
  Context::Dispose();
  // Listeners are let go here, so a disposed cell no longer calls them.
  OnSelected.Clear();
}

// The term is translated at the moment of asking, so the name follows the language in use.
void DisplayItemCellContext::InvokeRewardName() { OnRewardNameRequested.Raise(Localization::Text(ItemNameTerm.Get())); }
