/*
 * Shows rewards as icons and texts on the overlay window. Each effect asks Layer for that window
 * and quietly does nothing without it. Whatever it creates destroys itself when its move or its
 * time is over, so callers keep no handle. Nothing here changes what the player owns: the caller
 * adds the item, as VisitorCat does.
 */
#include "game/cafe/collect_effect.h"

#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"

namespace CollectEffect {
namespace {

// Effects lie over all windows, but never without one.
SceneObject* Layer(bool isHiddenOutsideHome) {
  auto current = UINavigation::Current();
  // With the flag set, any current window but Home means no effect.
  if (!current || (isHiddenOutsideHome && current->WindowName != WindowName::Home)) return nullptr;
  auto overlay = UIWindow::Get(WindowName::Overlay);
  return overlay ? &overlay->Object() : nullptr;
}

vec3 OrMiddle(vec3 place) { return place == vec3(0) ? vec3(Screen::Size() / 2.f, 0) : place; }

int CountOf(const Item& item) {
  constexpr int most = 30;
  // One icon for each piece: 5 give 5 icons, 45 give 30, and a negative amount none.
  if (item.ItemType != ItemType::Coin && item.ItemType != ItemType::MouseCoin)
    return std::clamp(static_cast<int>(item.Amount), 0, most);
  auto& config = DataContainer::Instance()->Config;
  // Coins are measured against the income of a second, so that the same sum looks smaller as the
  // cafe grows.
  auto income = item.ItemType == ItemType::Coin ? GameLogic::Cafe().CalculateCoinIncomePerSecond()
                                                : GameLogic::Cafe().CalculateMouseCoinIncomePerSecond();
  auto amount = item.GetBigNumber();
  // With an income of 100 and a multiplier of 10, 999 is small and 1000 is not. Without income
  // nothing is below the limits, so even a tiny sum gets the large count.
  if (amount < income * config.CollectEffectSmallMultiplier) return config.CollectEffectSmallCount;
  if (amount < income * config.CollectEffectMediumMultiplier) return config.CollectEffectMediumCount;
  return config.CollectEffectLargeCount;
}

// Springs out of its source, waits a moment, and falls into the counter.
void Fly(SceneObject& layer, const Item& item, vec3 from, vec3 way, vec3 to) {
  auto icon = ObjectFactory::CreateGamePrefab("Collectee", &layer);
  if (!icon) return;
  icon->Get<Image>()->Sprite = ObjectFactory::GetItemTypeSprite(item.ItemType, item.Id);
  icon->SetPosition(from);
  icon->LocalScale = vec3(0);
  // Shared by all three tweens of an icon. With 0.2, it springs out from 0.2 to 0.7 seconds and
  // falls from 0.7 to 1.7.
  double delay = Random::Real(0, 0.5);
  icon->ScaleTo(vec3(1), 0.35).Delay(delay).Curve(Ease::OutCubic);
  icon->MoveTo(from + way, 0.5).Delay(delay).Curve(Ease::OutCubic);
  bool isCoin = item.ItemType == ItemType::Coin;
  // Starts just as the first move ends, so the two never pull at the icon together. The icon may
  // be gone by the end, hence the Ref; the sound plays anyway.
  icon->MoveTo(to, 1).Delay(delay + 0.5).Curve(Ease::InCubic).OnEnd([flying = Ref(icon), isCoin] {
    SoundManager::Instance()->Play(SoundChannel::SFX, isCoin ? "Collectee_0" : "Collectee_1");
    if (flying) flying->Destroy();
  });
}

void Float(SceneObject& text, vec3 from, double seconds) {
  text.SetPosition(from);
  text.MoveTo(from + vec3(0, 50, 0), seconds);
  // Lives exactly as long as it moves.
  text.Destroy(seconds);
}

}  // namespace

void ExecuteEffect(const Item& item, vec3 from, bool isHiddenOutsideHome) {
  auto layer = Layer(isHiddenOutsideHome);
  if (!layer) return;
  from = OrMiddle(from);
  auto to = ContextControl::GetTrackingResourceIconPosition(item.ItemType);
  // Zero means that no place is known for this counter, so the icons fly to a fixed corner.
  if (to == vec3(0)) to = vec3(Screen::Size() * vec2(0.9f, 0.1f), 0);
  int count = CountOf(item);
  for (int i = 0; i < count; i++) {
    // Distances are meant for a width of 1080: on 1440 pixels, 300 become 400.
    float pixels = Screen::Size().x / 1080;
    // Spreads the icons evenly around the source, with a little disorder: 12 icons lie 30 degrees
    // apart, each shifted by up to 10.
    double angle = glm::radians(i * 360.0 / count + Random::Int(-10, 10)), distance = Random::Int(150, 300) * pixels;
    Fly(*layer, item, from, vec3(std::sin(angle) * distance, std::cos(angle) * distance, 0), to);
  }
}

void ExecuteTextEffect(const Item& item, vec3 from, bool isHiddenOutsideHome) {
  auto layer = Layer(isHiddenOutsideHome);
  // A missing layer also gives a null text, so one check covers both.
  auto text = layer ? ObjectFactory::CreateEffect("CollectEffectText", layer, from) : nullptr;
  if (!text) return;
  text->Get<Label>()->Text = "+" + item.ToString();
  Float(*text, OrMiddle(from) + vec3(0, 50, 0), 2);
}

void ExecuteTextSimpleEffect(const Item& item, SceneObject& source) {
  constexpr float height = 11;  // over a tower
  auto layer = Layer(true);
  auto text = layer ? ObjectFactory::CreateEffect("CollectEffectTextSimple", layer, vec3(0)) : nullptr;
  if (!text) return;
  text->Get<Label>()->Text = "+" + item.ToWithIconString();
  // Taken once, so the text does not follow the tower if the camera moves. The z is dropped below
  // to keep the text flat on the layer.
  auto place = CameraManager::Instance()->ScreenPointOf(source.Position() + vec3(0, height, 0));
  Float(*text, {place.x, place.y, 0}, 1.5);
}

void ExecuteSingleEffect(const Picture& sprite, vec3 from, vec3 to) {
  auto layer = Layer(false);
  auto icon = layer ? ObjectFactory::CreateGamePrefab("Collectee", layer) : nullptr;
  if (!icon) return;
  icon->Get<Image>()->Sprite = sprite;
  // Only the start may be zero for the middle; the target is used as it is.
  icon->SetPosition(OrMiddle(from));
  icon->ScaleTo(vec3(1.5f), 0.1);
  icon->MoveTo(to, 1).Curve(Ease::InCubic).OnEnd([flying = Ref(icon)] {
    if (!flying) return;
    // Before Destroy, because it needs the icon's parent and position.
    ObjectFactory::CreateEffect("BubblePopEffect", flying->Parent(), flying->Position());
    flying->Destroy();
  });
}

}  // namespace CollectEffect
