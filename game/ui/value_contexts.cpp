#include "game/ui/value_contexts.h"

#include "game/app/assets/pictures.h"
#include "game/ui/ui_navigation.h"

FIELDS(StringContext, Value)
FIELDS(BoolContext, Value)
FIELDS(IntContext, Value)
FIELDS(ColorContext, Value)
FIELDS(DoubleStringContext, Value1, Value2)
FIELDS(IngredientStorageContext, IngredientId, Count, Sprite)
FIELDS(ToggleContext, IsOn, BackgroundColor, HandlePosition)
FIELDS(CloseOnlyWindowContext, PressCloseButton)

void MakePageDots(Collection<BoolContext>& dots, int pageCount, int page) {
  DisposeAll(dots);
  for (int dot = 0; dot < pageCount; dot++) dots.Add(Make<BoolContext>(dot == page));
}

void LightPageDot(Collection<BoolContext>& dots, int page) {
  for (int dot = 0; dot < dots.Count(); dot++) dots[dot]->Value.Set(dot == page);
}

void IngredientStorageContext::Initialize() {
  Listen(IngredientId.OnChanged, &IngredientStorageContext::SetSprite);
  SetSprite();
}

void IngredientStorageContext::SetSprite() {
  Sprite.Set(IngredientId.Get() ? ObjectFactory::GetIngredientSprite(IngredientId.Get()) : Picture());
}

void ToggleContext::Initialize() {
  RefreshLook();
  Listen(IsOn.OnChanged, [this](bool isOn) {
    RefreshLook();
    OnValueChanged.Raise(isOn);
  });
}

void ToggleContext::RefreshLook() {
  constexpr float besideMiddle = 20;
  BackgroundColor.Set(*Rgba::Parse(IsOn.Get() ? "#0ca861" : "#CBCBCB"));
  HandlePosition.Set({IsOn.Get() ? besideMiddle : -besideMiddle, 0, 0});
}

void CloseOnlyWindowContext::PressCloseButton() { UINavigation::Pop(); }
