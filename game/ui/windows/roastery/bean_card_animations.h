#pragma once

// Changes the side of the large card: its flip calls this when the card stands on its edge.
class BeanCardAnimatorEventListener : public Component {
 public:
  void OnEvent();
};

// Plays a card's entrance with the TimelinePlayer beside it, each time that it appears.
class BeanCardEntrance : public Component {
 public:
  Timeline Clip;
  Event<> OnEnded;
  void Enabled() override;
};
