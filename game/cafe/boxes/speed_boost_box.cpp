#include "game/cafe/boxes/speed_boost_box.h"

#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

FIELDS(SpeedBoostBox)

namespace {
bool IsBandPlaying() { return GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz); }
}  // namespace

SpeedBoostLogic& SpeedBoostBox::Logic() { return GameLogic::GetSpeedBoostLogic(GameLogic::Cafe().CurrentCafeIndex()); }
int SpeedBoostBox::FillSeconds() const { return DataContainer::Instance()->Config.SpeedBoostBoxMaxSecond; }

// Before anything is sold there are no prices to raise.
float SpeedBoostBox::ElapsedRatio() { return GameLogic::Cafe().HasIncome(ItemType::Coin) ? Logic().ElapsedRatio() : 0; }

void SpeedBoostBox::Enabled() {
  FloorBox::Enabled();
  _whileEnabled.Listen(Logic().OnGetReward, [this] { GetReward(); });
  _whileEnabled.Listen(Logic().OnForceFilled, [this] { RefreshRatio(); });
  for (auto event : {&GameLogic::Buff().OnBuffActivated, &GameLogic::Buff().OnBuffDeactivated})
    _whileEnabled.Listen(*event, [this](BuffType type) { OnBuffChanged(type); });
  if (IsBandPlaying())
    OnBuffChanged(BuffType::Jazz);
  else
    ShowBand();
}

void SpeedBoostBox::Disabled() {
  FloorBox::Disabled();
  _whileEnabled.EndAll();
}

void SpeedBoostBox::OnFocused() { OpenPopup(WindowName::SpeedBoostBox, StoryId::SpeedBoost); }

void SpeedBoostBox::GetReward() {
  RefreshRatio();
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, DataContainer::Instance()->Config.SpeedBoostBoxDuration);
}

void SpeedBoostBox::OnBuffChanged(BuffType type) {
  if (type != BuffType::Jazz) return;
  ShowBand();
  SoundManager::Instance()->PlayCafeBGM(GameLogic::Cafe().CurrentCafeIndex());
}

void SpeedBoostBox::ShowBand() {
  auto timeline = Assets::Get<Timeline>(IsBandPlaying() ? "SpeedBoostBox/Jazz" : "SpeedBoostBox/Idle");
  Object().Get<TimelinePlayer>()->Play(timeline, TimelineEnd::Loop);
}
