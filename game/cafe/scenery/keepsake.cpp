/*
 * Asks every frame whether the children should be shown, and touches them only when the answer
 * differs from the last one. The remembered answer starts empty, so the check in Started applies a
 * state whichever it is.
 */
#include "game/cafe/scenery/keepsake.h"

#include "game/progression/story/story_conditions.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(Keepsake, CatIndex, StoryIndex, IsOnlyAtNight)

namespace {
bool IsNight() {
  constexpr int dusk = 20, dawn = 6;
  int hour = Clock::LocalNow().Hour();
  // Night runs past midnight, hence "or": 23 and 3 are night, 6 is already day.
  return hour >= dusk || hour < dawn;
}
}  // namespace

void Keepsake::Started() { Frame(); }

void Keepsake::Frame() {
  bool isThere = IsDue();
  if (isThere == _isThere) return;
  _isThere = isThere;
  for (auto& thing : Object().Children()) thing->SetActive(isThere);
}

bool Keepsake::IsDue() const {
  if (IsOnlyAtNight && !IsNight()) return false;
  if (StoryIndex == 0) return true;
  if (CatIndex == 0) return StoryConditions::IsTold(StoryIndex);
  // This test comes before the one for watched stories, so a story seen again hides the objects
  // too.
  auto playing = StoryManager::Instance()->PlayingStory();
  if (playing && playing->StoryType == DataTable::StoryType::CatStory && playing->StoryTypeParam == CatIndex)
    return false;
  return Saved::Stories() && Saved::Stories()->GetWatchedCatStoryIndex(CatIndex).contains(StoryIndex);
}
