#pragma once

// A cell that only displays something that the player has or will get, and can show its name.
class DisplayItemCellContext : public Context {
 public:
  Event<DisplayItemCellContext*> OnSelected;
  Property<std::string> ItemNameTerm;
  Property<Picture> ItemSprite;
  Property<bool> IsLocked;
  Property<bool> IsCellBackgroundActive;
  Property<Rgba> BackgroundCellColor;
  Event<std::string> OnRewardNameRequested;

  DisplayItemCellContext(std::string nameTerm, Picture sprite, bool isLocked, std::optional<Rgba> background = {});
  void Dispose() override;
  void Select() { OnSelected.Raise(this); }
  virtual void InvokeRewardName();
};
