/*
 * Places the children once, on creation, in rows centred on the shelf.
 */
#include "game/cafe/achievements/shelf.h"

FIELDS(Shelf, Boards, Width, Between, Space)

void Shelf::Created() {
  int things = Object().ChildCount();
  // Rounds up: 7 things on 2 boards make 4 per board, the first at -0.375 of Width.
  int perBoard = (things + Boards - 1) / Boards;
  if (perBoard * Space > Width)
    Log::Error("[Shelf] {} has no room for {} things: make it longer or add a board", Object().Name, things);
  for (int thing = 0; thing < things; thing++) {
    float column = thing % perBoard + 0.5f;
    int board = thing / perBoard;
    Object().Child(thing)->LocalPosition = {Width * (column / perBoard - 0.5f), -Between * board, 0};
  }
}
