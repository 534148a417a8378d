/*
 * Chooses the cafe that is nearest to a renovation and shows its progress, as long as there is no
 * main quest here or elsewhere. Changes of the quest flags, of fame and of the towers all lead to
 * Refresh, and ShowCafe later opens the cafe chosen there.
 */
#include "game/ui/windows/world/renovation_bar_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "game/ui/windows/world/world_button_context.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "texts/UI.h"

FIELDS(RenovationBarContext, IsShown, Title, Levels, Progress, ShowCafe)

namespace {
// The progress of the towers' levels. A cafe's first renovation depends on fame, and only counts once it is due.
float WayToRenovation(int cafe) {
  // This check comes first so that a due first renovation gives 1. Before that it gives 0, so such
  // a cafe jumps from 0 to 1 without values between.
  if (GameLogic::Cafe().CanPrestige(cafe)) return 1;
  if (GameLogic::Cafe().GetPrestigeCount(cafe) == 0) return 0;
  return WorldMapWindowContext::GetTowerLevelOverallAndCondition(cafe).SliderValue();
}
}  // namespace

void RenovationBarContext::Initialize() {
  HomePartContext::Initialize();
  auto refresh = [this](bool) { Refresh(); };
  Listen(MainQuestContext::Shared()->HasMainQuest.OnChanged, refresh);
  Listen(MainQuestContext::Shared()->HasQuestsElsewhere.OnChanged, refresh);
}

void RenovationBarContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  using enum ChangeEventType;
  if (type == TowerLevelUp || type == TowerAdded || type == Fame) Refresh();
}

void RenovationBarContext::Refresh() {
  auto& quests = *MainQuestContext::Shared();
  // The search starts at the current cafe, and only a greater value replaces it. With 0.6 here,
  // 0.6 and 0.9 elsewhere, the cafe with 0.9 wins; without it, the current one stays.
  _cafe = SceneControl::CurrentCafeIndex();
  for (auto& cafe : Saved::Cafes()->CafeModelDict)
    if (WayToRenovation(cafe.Index) > WayToRenovation(_cafe)) _cafe = cafe.Index;
  float way = WayToRenovation(_cafe);
  IsShown.Set(way > 0 && !quests.HasMainQuest.Get() && !quests.HasQuestsElsewhere.Get());
  if (!IsShown.Get()) return;
  Progress.Set(way);
  Title.Set(WithCafe(ScriptLocalization::UI_Skin_AcquisitionType::Remodeling(), _cafe));
  auto levels = WorldMapWindowContext::GetTowerLevelOverallAndCondition(_cafe);
  Levels.Set(fmt::format("{}/{}", levels.Count, levels.Goal));
}

void RenovationBarContext::ShowCafe() { HomePartOf<WorldButtonContext>()->ShowCafe(_cafe); }

ANNOUNCE(HomePart{.Layout = "renovation_bar", .Place = HomePlace::Free, .Content = ContentType::WorldMap});
