#pragma once

// Beside a text that may hold any characters. When the first of these shows after none did, the font forgets what it
// has drawn, so that such texts do not pile up.
class TextWithDynamicFont : public Component {
 public:
  void Enabled() override;
  void Disabled() override;

 private:
  static inline Static<int> s_usageCount;
};
