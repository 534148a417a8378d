#pragma once

// A banner of one of the phone's apps. A tap runs the action that came with it.
class PhoneToastCellContext : public Context {
 public:
  Property<Picture> AppSprite;
  Property<std::string> AppNameText, MessageText;
  Property<float> MessageAlpha = 1;

  PhoneToastCellContext(const Picture& picture, const std::string& title, const std::string& message, Action onClick);
  void ClickToast();

 private:
  Action _onClick;
};

// The banners on the home screen, oldest first. Each fades out on its own. They wait in a queue until the player is at
// home and there is room.
class PhoneToastContext : public Context {
 public:
  Collection<PhoneToastCellContext> PhoneToasts;

  static std::shared_ptr<PhoneToastContext> Shared();
  // Without `isNews`, the message is still worth showing however long it has waited.
  void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick,
                         std::function<bool()> isNews = {});
  void Dispose() override;

 private:
  struct Waiting {
    std::shared_ptr<PhoneToastCellContext> Toast;
    std::function<bool()> IsNews;
  };

  Task<> ShowWaiting();
  void Show(std::shared_ptr<PhoneToastCellContext> toast);

  std::deque<Waiting> _waiting;
  Routine _showing;
};
