#pragma once

// The level of the current cafe's pass, and the button that buys experience.
class PassInfoContext : public Context {
 public:
  Property<std::string> PassName, PassLevel, PassExp;
  Property<float> PassExpRatio;
  Property<Picture> PassExpSprite;
  Property<bool> PassPurchaseExpIsActive;

  void Initialize() override;
  void Refresh();
  void PressAddExpButton();

 private:
  static Task<> BuyExp();

  Routine _purchase;
};
