#include "game/ui/value_contexts.h"

#include "game/ui/ui_navigation.h"

FIELDS(StringContext, Value)
FIELDS(BoolContext, Value)
FIELDS(IntContext, Value)
FIELDS(ColorContext, Value)
FIELDS(DoubleStringContext, Value1, Value2)
FIELDS(ToggleContext, IsOn, OnValueChanged)
FIELDS(CloseOnlyWindowContext, PressCloseButton)

void ToggleContext::Initialize() {
  Listen(IsOn.OnChanged, [this](bool isOn) { OnValueChanged.Raise(isOn); });
}

void CloseOnlyWindowContext::PressCloseButton() { UINavigation::Pop(); }
