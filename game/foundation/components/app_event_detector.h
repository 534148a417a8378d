#pragma once

// Raises an event when the app gains or loses the focus, pauses or resumes.
class AppEventDetector : public Component {
 public:
  Event<bool> OnAppFocused, OnAppPaused;

  void Created() override;
};
