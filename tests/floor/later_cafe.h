#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/app/bundles.h"
#include "tests/balance.h"
#include "tests/late_game.h"

// Adds as many managers as the cafe requires before it opens.
inline void MeetManagersFor(int cafeIndex) {
  for (auto& [manager, row] : Tables()->ManagerDict)
    if (Saved::Managers()->ManagerModelDict.Count() < Tables()->CafeDict.at(cafeIndex).RequireManagerCount)
      Saved::Managers()->AddManager(manager, 1);
}

// Opens a later cafe, as if it had been bought, and ends at its home screen.
inline void EnterCafe(LateGame& game, int cafeIndex) {
  if (SceneControl::CurrentCafeIndex() == cafeIndex) return;
  FetchBundle(fmt::format("Cafe{}", cafeIndex));
  Saved::Cafes()->PurchaseCafe(cafeIndex);
  SceneControl::ChangeToCafeScene(cafeIndex);
  game.ReachHome();
}
