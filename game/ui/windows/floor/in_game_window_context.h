#pragma once

#include "game/cafe/focusable_object.h"
#include "game/ui/screen_places.h"
#include "game/ui/windows/showcase/showcase_context.h"

class DripTower;
class Tower;
class TowerSpace;

// Above each seat of the floor. Tutorials find it by its number.
class TowerContext : public FollowingContext {
 public:
  Property<std::string> SeatIndex;
  Ref<::Tower> Tower;  // the tower on this seat, or none

  explicit TowerContext(TowerSpace& seat);
  virtual void SetTower(::Tower* tower);
};

// Above the bar: a button while a cat waits for coffee, then the progress.
class DripTowerContext : public TowerContext {
 public:
  Property<float> Progress;
  Property<bool> IsCookable;
  Property<bool> IsHide;
  using TowerContext::TowerContext;
  void SetTower(::Tower* tower) override;
  void PressBrewingButton();

 private:
  void Refresh();
  Ref<DripTower> _tower;
};

// Something on the floor that the player can tap.
class InteractableBubbleContext : public FollowingContext {
 public:
  Property<bool> IsHide;
  Property<Picture> BubbleSprite, IconSprite;
  Property<std::string> Text;
  Event<> OnRemove;

  InteractableBubbleContext(FocusableObject& object, const Picture& icon, const Picture& bubble);
  void OnClick();

 private:
  Ref<FocusableObject> _object;
};

ENUM(SpeechCategory, Term, Emoji)

// What a mouse or a cat says, in words or by an emoji.
class SpeechBubbleContext : public FollowingContext {
 public:
  Property<float> Alpha;
  Property<std::string> Text;
  Property<Picture> EmojiSprite;
  Property<SpeechCategory> SpeechType;
  Event<> OnRemove;

  SpeechBubbleContext(SceneObject& target, vec3 pivot, float duration);
};

// Everything on the screen that follows an object of the cafe floor.
class InGameWindowContext : public Context {
 public:
  Collection<TowerContext> Towers;  // one for each seat
  Collection<ShowcaseContext> Showcases;
  Collection<InteractableBubbleContext> InteractableBubbles;
  Collection<SpeechBubbleContext> SpeechBubbles;

  void Initialize() override;
  void Dispose() override;

  // Seats
  void AddTowerContext(TowerSpace& seat);
  void SetTowerContext(int seatIndex, Tower* tower);  // none: the seat is empty
  void RemoveTowerContext(int seatIndex);
  std::shared_ptr<TowerContext> GetTowerContext(int seatIndex) const;                 // or none
  std::shared_ptr<TowerContext> GetTowerContextFromTowerIndex(int towerIndex) const;  // the first one, or none

  // Showcases
  void AddShowcaseContext(Showcase& showcase, bool isRedDotActive, vec3 redDotPivot);
  void RemoveShowcaseContext(const Showcase& showcase);
  void SetRedDot(const Showcase& showcase, bool isActive);
  std::shared_ptr<ShowcaseContext> GetShowcaseContext(int showcaseIndex) const;  // or none

  // Bubbles to tap
  void AddInteractableBubbleContext(FocusableObject& object, const Picture& icon, bool isGreen,
                                    const std::string& text = "");
  void AddInteractableBubbleContext(FocusableObject& object, const Picture& icon, const Picture& background,
                                    const std::string& text = "");
  void ChangeInteractableBubbleSprite(const SceneObject& target, const Picture& icon, const Picture& background);
  void HideInteractableBubbleContext(bool isHidden);  // also the bar's button, and bubbles that are added later

  // Speech
  void AddSpeechBubbleContext(SceneObject& target, const std::string& text, vec3 pivot, float duration);
  void AddSpeechBubbleContext(SceneObject& target, const std::vector<std::string>& terms, vec3 pivot, float duration);
  void AddSpeechBubbleContext(std::shared_ptr<SpeechBubbleContext> bubble);
  void AddEmojiBubbleContext(SceneObject& target, const Picture& emoji, vec3 pivot, float duration);
  void RemoveSpeechBubbleContext(const SceneObject& target);  // its oldest one
  void RemoveTargetBubbleContext(const SceneObject& target);  // all of them
  void RemoveTermBubblesContext();
  void RemoveEmojiBubblesContext();
  void RemoveAllBubblesContext();

 private:
  void MakeWay();
  void RemoveSpeechBubbles(const std::function<bool(SpeechBubbleContext&)>& isFitting);
  bool _areBubblesHidden = false;
};
