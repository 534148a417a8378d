#pragma once

// A signboard: a symbol on a background, each with its own colour. An index that is missing in the table Logo is
// replaced by the default.
class LogoContext : public Context {
 public:
  static constexpr int DefaultSymbolIndex = 10000, DefaultBackColorIndex = 20005, DefaultSymbolColorIndex = 20001;
  Property<Picture> Sprite;
  Property<Rgba> BackColor, SymbolColor;
  int SymbolIndex = 0, BackColorIndex = 0, SymbolColorIndex = 0;

  static std::shared_ptr<LogoContext> Shared();  // the player's own, for all windows
  void Refresh();                                // as the player has saved it
  void Refresh(int symbolIndex, int backColorIndex, int symbolColorIndex);
  void SetSprite(int index);
  void SetBackColor(int index);
  void SetSymbolColor(int index);
  void Clear();
  void PressLogoButton();
};
