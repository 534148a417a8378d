/*
 * Keeps what a view shows in step with its data: Initialize fills the derived properties once, and
 * listeners refresh them when the id or the switch changes.
 */
#include "game/devtools/gallery/view_models.h"

#include "game/app/assets/pictures.h"

FIELDS(IngredientStorageContext, IngredientId, Count, Sprite)
FIELDS(ToggleContext, IsOn, BackgroundColor, HandlePosition)

void IngredientStorageContext::Initialize() {
  Listen(IngredientId.OnChanged, &IngredientStorageContext::SetSprite);
  SetSprite();
}

void IngredientStorageContext::SetSprite() {
  // An id of 0 stands for no ingredient and gives an empty picture.
  Sprite.Set(IngredientId.Get() ? ObjectFactory::GetIngredientSprite(IngredientId.Get()) : Picture());
}

void ToggleContext::Initialize() {
  RefreshLook();
  Listen(IsOn.OnChanged, [this](bool isOn) {
    // The look comes first, so that listeners of OnValueChanged find it up to date.
    RefreshLook();
    OnValueChanged.Raise(isOn);
  });
}

void ToggleContext::RefreshLook() {
  constexpr float besideMiddle = 20;
  BackgroundColor.Set(*Rgba::Parse(IsOn.Get() ? "#0ca861" : "#CBCBCB"));
  HandlePosition.Set({IsOn.Get() ? besideMiddle : -besideMiddle, 0, 0});
}
