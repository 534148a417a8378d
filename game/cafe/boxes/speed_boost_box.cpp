/*
 * Keeps the band's animation and the cafe's music in step with the jazz buff. The start and the
 * end of a buff share one handler, which asks the buff logic for the present state.
 */
#include "game/cafe/boxes/speed_boost_box.h"

#include "game/app/services/sound_manager.h"
#include "game/data/tables/story.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

FIELDS(SpeedBoostBox)

namespace {
bool IsBandPlaying() { return GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz); }
}  // namespace

SpeedBoostLogic& SpeedBoostBox::Logic() { return GameLogic::GetSpeedBoostLogic(GameLogic::Cafe().CurrentCafeIndex()); }

void SpeedBoostBox::Enabled() {
  FloorBox::Enabled();
  for (auto event : {&GameLogic::Buff().OnBuffActivated, &GameLogic::Buff().OnBuffDeactivated})
    Listen(*event, &SpeedBoostBox::OnBuffChanged);
  // A boost that is already running is treated like one that starts now, music included. Otherwise
  // the band idles and the music is left alone.
  if (IsBandPlaying())
    OnBuffChanged(BuffType::Jazz);
  else
    ShowBand();
}

void SpeedBoostBox::OnFocused() { OpenPopup(WindowName::SpeedBoostBox, StoryId::SpeedBoost); }

void SpeedBoostBox::OnBuffChanged(BuffType type) {
  // Both events report other buffs too.
  if (type != BuffType::Jazz) return;
  ShowBand();
  SoundManager::Instance()->PlayCafeBGM(GameLogic::Cafe().CurrentCafeIndex());
}

void SpeedBoostBox::ShowBand() {
  auto timeline = Assets::Get<Timeline>(IsBandPlaying() ? "SpeedBoostBox/Jazz" : "SpeedBoostBox/Idle");
  Object().Get<TimelinePlayer>()->Play(timeline, TimelineEnd::Loop);
}
