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

// The banners on the home screen, oldest first. Each fades out on its own.
class PhoneToastContext : public Context {
 public:
  Collection<PhoneToastCellContext> PhoneToasts;

  static std::shared_ptr<PhoneToastContext> Shared();
  void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick);
  void Dispose() override;
};
