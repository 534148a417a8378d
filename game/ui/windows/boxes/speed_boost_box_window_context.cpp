/*
 * Shows the jukebox box and the band's buff together, and lets the player choose whether the
 * band's song is heard. The ad button leads to GetReward, which collects from the box and
 * refreshes the popup. Refresh also runs when the box fills and when the band's buff starts or
 * ends, so the open popup follows both. The music choice is kept in the preferences, apart from
 * the box.
 */
#include "game/ui/windows/boxes/speed_boost_box_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/foundation/hashed_preferences.h"
#include "game/logic/game_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/boxes/shop_links.h"
#include "texts/UI.h"

FIELDS(SpeedBoostBoxWindowContext, DescriptionText, RemainUpTimeText, IsBoostActivated, IsFull, IsFreeAd,
       IsAdPromotionActive, IsChangeBGM, BuffExpiration, FullAt, AdButton, ResourceItemCells, Back,
       OpenShopRemoveAdProduct)

void SpeedBoostBoxWindowContext::Initialize() {
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI::Ad_Reward, WindowName::SpeedBoostBox, [this] { GetReward(); }));
  AddCounters(ResourceItemCells, WindowName::SpeedBoostBox, {ItemType::MouseCoin});
  Listen(GameLogic::Buff().OnBuffActivated, &SpeedBoostBoxWindowContext::OnBuffChanged);
  Listen(GameLogic::Buff().OnBuffDeactivated, &SpeedBoostBoxWindowContext::OnBuffChanged);
  // The stored choice is loaded before the listener is added, so that loading does not count as a
  // new choice, which would save it and might restart the music. Without a stored value the song
  // is on.
  IsChangeBGM.Set(HashedPreferences::GetInt(SpeedBoostLogic::MusicPreference, 1) != 0);
  Listen(IsChangeBGM.OnChanged, &SpeedBoostBoxWindowContext::OnMusicChosen);
}

void SpeedBoostBoxWindowContext::Dispose() {
  FocusPopupContext::Dispose();
  DisposePart(AdButton);
  DisposeAll(ResourceItemCells);
}

void SpeedBoostBoxWindowContext::Refresh() {
  auto box = SpeedBoostBox::Get();
  if (!box) return;
  Listen(box->OnRewardMax, &SpeedBoostBoxWindowContext::Refresh);
  IsBoostActivated.Set(GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz));
  IsFull.Set(box->Logic().IsFull());
  IsFreeAd.Set(box->Logic().IsFreeAd);
  BuffExpiration.Set(GameLogic::Buff().GetBuffExpiration(BuffType::Jazz));
  FullAt.Set(box->Logic().FullAt());
  // Must follow the lines above, because Description reads IsFull and IsBoostActivated from the
  // properties and not from the box.
  DescriptionText.Set(Description());
  IsAdPromotionActive.Set(HasRemoveAdOffer());
}

std::string SpeedBoostBoxWindowContext::Description() const {
  // A full box comes first, even while the band still plays: the text then tells what the buff
  // does. Otherwise it depends on whether the band is playing.
  if (IsFull.Get()) return GameLogic::Buff().GetBuffDescription(BuffType::Jazz);
  return IsBoostActivated.Get() ? ScriptLocalization::UI_SpeedBoostBox::Desc2()
                                : ScriptLocalization::UI_SpeedBoostBox::Desc0();
}

void SpeedBoostBoxWindowContext::OnBuffChanged(BuffType type) {
  // Both signals report any buff, and the others do not concern this popup.
  if (type == BuffType::Jazz) Refresh();
}

void SpeedBoostBoxWindowContext::OnMusicChosen(bool isBandHeard) {
  HashedPreferences::SetInt(SpeedBoostLogic::MusicPreference, isBandHeard);
  Preferences::Save();
  // Starts the cafe's music again so that the choice is heard at once. If the band is not playing,
  // the choice is just stored.
  if (IsBoostActivated.Get()) SoundManager::Instance()->PlayCafeBGM(SceneControl::CurrentCafeIndex());
}

void SpeedBoostBoxWindowContext::GetReward() {
  if (auto box = SpeedBoostBox::Get()) box->Logic().GetReward();
  Refresh();
}

void SpeedBoostBoxWindowContext::Back() { UINavigation::PopWhile(WindowName::SpeedBoostBox); }
void SpeedBoostBoxWindowContext::OpenShopRemoveAdProduct() { OpenRemoveAdOffer(); }
