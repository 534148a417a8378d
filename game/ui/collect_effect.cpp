/*
 * Plays the feedback for rewards on the overlay window: bursts of icons that fly to a counter, and
 * amount texts that rise and fade. Each public call first looks up its layer and quietly does
 * nothing without one. Icons and texts then run on their own tweens and routines and destroy
 * themselves at the end. The only state kept between calls is the table of destinations for types
 * without a counter.
 */
#include "game/ui/collect_effect.h"

#include "game/app/assets/pictures.h"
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
SceneObject* Overlay() {
  auto overlay = UIWindow::Get(WindowName::Overlay);
  return overlay ? &overlay->Object() : nullptr;
}
// The layer above all windows. Null if no window is open, or if the effect is hidden outside the home screen.
SceneObject* Layer(bool isHiddenOutsideHome) {
  // Effects hidden outside home need Home to be the current window, so one opened on top of it
  // suppresses them as well.
  auto current = UINavigation::Current();
  if (!current || (isHiddenOutsideHome && current->WindowName != WindowName::Home)) return nullptr;
  return Overlay();
}

// Distances are written for a canvas 1080 wide: on a screen of 540 pixels the unit is 0.5, and 100
// units become 50 pixels.
float Unit() { return Screen::Size().x / 1080; }  // of the canvas, in pixels
vec3 OrMiddle(vec3 place) { return place == vec3(0) ? vec3(Screen::Size() / 2.f, 0) : place; }

Static<std::map<ItemType, vec2>> s_destinations;  // as shares of the screen, which may change its size
// A type that was never registered flies to 90% of the width and 10% of the height.
vec3 DestinationWithoutCounter(ItemType type) {
  auto own = s_destinations->find(type);
  return vec3(Screen::Size() * (own == s_destinations->end() ? vec2(0.9f, 0.1f) : own->second), 0);
}

// Other items get one icon each up to the limit, so 12 give 12 and 500 give 30. Coins are measured
// against the cafe's income per second instead: with an income of 5 and a small multiplier of 10,
// fewer than 50 coins are a small burst. Without income no amount is below a threshold, so the
// burst is large.
int CountOf(const Item& item) {
  constexpr int most = 30;
  if (!IsCoin(item.ItemType)) return std::clamp(static_cast<int>(item.Amount), 0, most);
  auto& config = DataContainer::Instance()->Config;
  auto income = GameLogic::Cafe().YieldPerSecond(item.ItemType);
  auto amount = item.GetBigNumber();
  if (amount < income * config.CollectEffectSmallMultiplier) return config.CollectEffectSmallCount;
  if (amount < income * config.CollectEffectMediumMultiplier) return config.CollectEffectMediumCount;
  return config.CollectEffectLargeCount;
}

// Springs out of its source, waits a moment, and falls into the counter.
void Fly(SceneObject& layer, const Item& item, vec3 from, vec3 way, vec3 to, bool isSilent) {
  auto icon = ObjectFactory::CreateCollectEffectObject(from, layer);
  if (!icon) return;
  icon->Get<Image>()->Sprite = ObjectFactory::GetItemTypeSprite(item.ItemType, item.Id);
  icon->Get<Image>()->Color = ObjectFactory::GetItemTypeColor(item.ItemType, item.Id);
  icon->LocalScale = vec3(0);
  // The random start spreads the icons out. Each springs out for half a second and then falls for
  // one, so it lands 1.5 to 2 seconds after the call.
  double delay = Random::Real(0, 0.5);
  icon->ScaleTo(vec3(1), 0.35).Delay(delay).Curve(Ease::OutQuart);
  icon->MoveTo(from + way, 0.5).Delay(delay).Curve(Ease::OutQuart);
  bool isCoin = item.ItemType == ItemType::Coin;
  // Starts when the move above ends; both tweens set the position and must not overlap.
  icon->MoveTo(to, 1).Delay(delay + 0.5).Curve(Ease::InQuart).OnEnd([flying = Ref(icon), isCoin, isSilent] {
    // Played for each icon that lands, even if the icon itself is already gone.
    if (!isSilent) SoundManager::Instance()->Play(SoundChannel::SFX, isCoin ? "Collectee_0" : "Collectee_1");
    if (flying) flying->Destroy();
  });
}

// ---- texts

// The digits keep changing until they settle, from the left.
std::string Running(std::string number, float share) {
  // Characters before this index are final. At a share of 0.5, "+1.25K" has 6 characters, so "+1."
  // stands, 2 and 5 are random, and K is left alone because it is no digit. At a share of 1
  // nothing is replaced.
  for (auto i = static_cast<size_t>(share * static_cast<float>(number.size())); i < number.size(); i++)
    if (std::isdigit(static_cast<unsigned char>(number[i]))) number[i] = static_cast<char>('0' + Random::Int(0, 10));
  return number;
}

struct FloatingText : Component {
  std::string Turned;  // the text it changes into, if any
  float Emphasis = 0;  // strength of the pulse on the way

  // Set Turned and Emphasis before this call, which starts the routine that reads them.
  void Rise(std::string text, Rgba color, float way) {
    auto& label = *Object().Get<Label>();
    label.Text = std::move(text);
    label.Color = color;
    Object().MoveTo(Object().Position() + vec3(0, way, 0), 1).Curve(Ease::OutQuart);
    StartRoutine(Stay());
  }

 private:
  Task<> Stay() {
    co_await Seconds(0.2);
    if (Emphasis > 0) Object().Punch(vec3(Emphasis), 0.2);
    if (!Turned.empty()) {
      // Not awaited: it runs for 0.5 seconds while the routine waits 1.5 in all, so the number has
      // settled before the fade.
      Animate(0.f, 1.f, 0.5, [this](float share) { Object().Get<Label>()->Text = Running(Turned, share); });
      co_await Seconds(0.2);
    }
    co_await Seconds(1.3);
    co_await Animate(1.f, 0.f, 1, [this](float alpha) { Object().Get<Group>()->Alpha = alpha; }).Curve(Ease::OutQuart);
    Object().Destroy();
  }
};

// Passes a missing layer or effect on as null, so callers need a single check.
FloatingText* CreateText(SceneObject* layer, vec3 place) {
  auto text = layer ? ObjectFactory::CreateEffect("CollectEffectText", layer, place) : nullptr;
  return text ? &text->Add<FloatingText>() : nullptr;
}

}  // namespace

void ExecuteEffect(const Item& item, vec3 from, bool isHiddenOutsideHome, bool isSilent) {
  auto layer = Layer(isHiddenOutsideHome);
  if (!layer) return;
  from = OrMiddle(from);
  auto to = ContextControl::GetTrackingResourceIconPosition(item.ItemType);
  // Zero stands for no visible counter here.
  if (to == vec3(0)) to = DestinationWithoutCounter(item.ItemType);
  int count = CountOf(item);
  for (int i = 0; i < count; i++) {
    // Spreads the icons evenly around the source, with up to about ten degrees of jitter: four
    // start near 0, 90, 180 and 270 degrees. A count of zero never gets here, so the division is
    // sound.
    double angle = glm::radians(i * 360.0 / count + Random::Int(-10, 10)), distance = Random::Int(150, 300) * Unit();
    Fly(*layer, item, from, vec3(std::sin(angle) * distance, std::cos(angle) * distance, 0), to, isSilent);
  }
}

void ExecuteEffectWithText(const Item& item, vec3 from, bool isHiddenOutsideHome) {
  ExecuteEffect(item, from, isHiddenOutsideHome);
  ExecuteTextEffect(item, from, isHiddenOutsideHome);
}

// Keeps a share of the screen, not pixels: x = 270 on a width of 1080 is stored as 0.25 and stays
// in place after a resize. A later call for the same type replaces the earlier one.
void UpdateCollectEffectDestination(ItemType type, vec3 place) {
  (*s_destinations)[type] = vec2(place) / Screen::Size();
}

void ExecuteTextEffect(const Item& item, vec3 from, bool isHiddenOutsideHome) {
  float unit = Unit();
  if (auto text = CreateText(Layer(isHiddenOutsideHome), OrMiddle(from) + vec3(0, 100 * unit, 0)))
    text->Rise("+" + item.ToString(), {}, 100 * unit);
}

void ExecuteTextEffect(const Item& before, const Item& after, float addedPercentage, vec3 from,
                       bool isHiddenOutsideHome) {
  auto layer = Layer(isHiddenOutsideHome);
  float unit = Unit();
  // The amount starts 100 units above the source and the percentage 50 below that; both rise by
  // the same 100 units, so they keep their distance.
  from = OrMiddle(from) + vec3(0, 100 * unit, 0);
  if (auto text = CreateText(layer, from)) {
    text->Turned = "+" + after.ToString();
    text->Emphasis = 0.05f;
    text->Rise("+" + before.ToString(), {}, 100 * unit);
  }
  if (addedPercentage == 0) return;
  if (auto text = CreateText(layer, from - vec3(0, 50 * unit, 0))) {
    text->Emphasis = 0.1f;
    text->Rise(fmt::format("<size=70%>{}%", addedPercentage), {1, 0, 0}, 100 * unit);
  }
}

void ExecuteTextSimpleEffect(const Item& item, SceneObject& source) {
  constexpr float height = 11;  // over a tower
  auto floor = UIWindow::Get(WindowName::InGameOverlay);
  // The layer is only asked for to learn whether Home is current; the text itself goes to the
  // in-game overlay.
  if (!Layer(true) || !floor) return;
  auto place = CameraManager::Instance()->ScreenPointOf(source.Position() + vec3(0, height, 0));
  auto text = ObjectFactory::CreateEffect("CollectEffectTextSimple", &floor->Object(), {place.x, place.y, 0});
  if (!text) return;
  text->Get<Label>()->Text = "+" + item.ToWithIconString();
  // Lives exactly as long as its animation clip.
  text->Destroy(text->Get<Animator>()->Length("FloatingText"));
}

// Plays over whichever window is open, as it does not ask for the current one. OnComplete runs
// only when the icon arrives: without an overlay, or if the icon is destroyed on the way, it is
// not called.
void ExecuteSingleEffect(const Picture& sprite, vec3 from, vec3 to, const SingleEffect& effect) {
  auto layer = Overlay();
  auto icon = layer ? ObjectFactory::CreateCollectEffectObject(OrMiddle(from), *layer) : nullptr;
  if (!icon) return;
  icon->Get<Image>()->Sprite = sprite;
  icon->ScaleTo(vec3(effect.Scale), 0.1).Curve(Ease::OutQuart);
  icon->MoveTo(to, effect.Duration).Curve(Ease::InQuart).OnEnd([flying = Ref(icon), effect] {
    if (!flying) return;
    if (effect.HasBubblePop) CreateBubblePopEffect(flying->Position());
    flying->Destroy();
    if (effect.OnComplete) effect.OnComplete();
  });
}

void CreateBubblePopEffect(vec3 place) {
  if (auto layer = Overlay()) ObjectFactory::CreateEffect("BubblePopEffect", layer, place);
}

}  // namespace CollectEffect
