#pragma once

// Changes the side of the large card. The flip animation calls this when the card is edge-on.
class BeanCardAnimatorEventListener : public Component {
 public:
  void OnEvent();
};

// Plays a card's entrance with the TimelinePlayer beside it, each time the card appears.
class BeanCardEntrance : public Component {
 public:
  Timeline Clip;
  Event<> OnEnded;
  void Enabled() override;
};
