/*
 * Moves to the next page, counting the children of the pages' first child: with three pages, index
 * 2 is followed by 0.
 */
#include "game/ui/components/page_turner.h"

FIELDS(PageTurner, Next)

void PageTurner::Next() {
  auto pages = Object().GetBelow<Pages>();
  auto list = pages ? pages->Object().Child(0) : nullptr;
  // The count must be above zero, because it is the divisor.
  if (list && list->ChildCount() > 0) pages->Page.Set((pages->Page.Get() + 1) % list->ChildCount());
}
