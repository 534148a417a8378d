#pragma once

// For texts that may contain any characters. When the first of them appears, the font discards the letters that it has
// drawn, so that they do not pile up.
class TextWithDynamicFont : public Component {
 public:
  void Enabled() override;
  void Disabled() override;

 private:
  static inline Static<int> s_usageCount;
};
