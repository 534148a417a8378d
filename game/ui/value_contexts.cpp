/*
 * Builds and updates page dots, and gives simple windows their close command.
 */
#include "game/ui/value_contexts.h"

#include "game/ui/ui_navigation.h"

FIELDS(StringContext, Value)
FIELDS(BoolContext, Value)
FIELDS(IntContext, Value)
FIELDS(ColorContext, Value)
FIELDS(DoubleStringContext, Value1, Value2)
FIELDS(CloseOnlyWindowContext, PressCloseButton)

void MakePageDots(Collection<BoolContext>& dots, int pageCount, int page) {
  DisposeAll(dots);
  // Three pages with page 1 give false, true, false; the default page -1 lights none.
  for (int dot = 0; dot < pageCount; dot++) dots.Add(Make<BoolContext>(dot == page));
}

void LightPageDot(Collection<BoolContext>& dots, int page) {
  for (int dot = 0; dot < dots.Count(); dot++) dots[dot]->Value.Set(dot == page);
}

// Closes whichever window is on top.
void CloseOnlyWindowContext::PressCloseButton() { UINavigation::Pop(); }
