#include "game/cafe/mice/manager_mouse.h"
#include "game/data/tables/manager_id.h"
#include "game/progression/story/story_event.h"

// What stories do with the mice on the floor.

ANNOUNCE(StoryEvent{"ManagerMoveToSafeWaypoint", [] {
                      if (auto patissier = ManagerMouse::GetManagerMouse(ManagerId::Crumb))
                        patissier->SetState(MouseState::Move);
                    }});
