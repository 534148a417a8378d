/*
 * Shows collections of interior skins, with a cell for each skin that is locked or not by what the
 * save holds. The window makes one list for each row of the skill table, and each list makes its
 * own cells through an overridden factory. On showing, the lists are refreshed from the save and
 * then put in order.
 */
#include "game/ui/windows/looks/interior_collection_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/progression/story/story_event.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/home/phone_app.h"
#include "texts/UI.h"

FIELDS(InteriorCollectionCellContext, ShowName)
FIELDS(InteriorCollectionListContext)
FIELDS(InteriorCollectionWindowContext, Cells)
ANNOUNCE(PhoneApp{.Type = AppType::Interior, .Content = ContentType::Interior, .Window = WindowName::Interior});
ANNOUNCE(StoryEvent{"Unlock/Interior", [] { GameLogic::Skin().ObtainBranch0Skin(); }});

namespace {
// Owning a skin means that its index is a key here. The count stored with it is not looked at.
const OrderedMap<int, int>& OwnedSkins() { return Saved::Resources()->SkinDict; }
}  // namespace

void InteriorCollectionCellContext::Initialize(int index) {
  _skinIndex = index;
  IconSprite.Set(ObjectFactory::GetSkinSprite(index));
}

void InteriorCollectionCellContext::Refresh() { IsLocked.Set(!OwnedSkins().contains(_skinIndex)); }

// Relies on the lock state of the last refresh. The tooltip has one line for an owned skin and two
// for a locked one.
void InteriorCollectionCellContext::ShowName(SceneObject& button) {
  std::vector<std::string> lines{SkinNameOf(_skinIndex)};
  if (IsLocked.Get()) lines.push_back(ScriptLocalization::UI_Skin_AcquisitionType::Gacha());  // like all interiors
  ContextControl::OpenTooltip(button, lines);
}

// The title key is built from the row's index, so index 3 reads "Skin/Collection/3".
void InteriorCollectionListContext::Refresh() {
  CollectionListContext::Refresh();
  Title.Set(Localization::Text(fmt::format("Skin/Collection/{}", _skillData.Index)));
}

std::shared_ptr<CollectionCellContext> InteriorCollectionListContext::MakeCell() const {
  return Make<InteriorCollectionCellContext>();
}

// Keeps the indexes and drops the counts, so a second copy of a skin makes no difference to the
// result.
std::set<int> InteriorCollectionListContext::SaveDataCache() const {
  std::set<int> skins;
  for (auto& [skin, count] : OwnedSkins()) skins.insert(skin);
  return skins;
}

void InteriorCollectionWindowContext::Initialize() {
  for (auto& [index, row] : DataContainer::Instance()->InteriorCollectionSkillDict)
    Cells.Add(Make<InteriorCollectionListContext>(row));
}

void InteriorCollectionWindowContext::OnShowing() {
  // Refreshed before sorting, so that the order follows what the player owns now.
  for (auto& set : Cells) set->Refresh();
  PutNearestFirst(Cells);
}

void InteriorCollectionWindowContext::Dispose() {
  DisposeAll(Cells);
  WindowContext::Dispose();
}
