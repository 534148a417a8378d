#include <SDL.h>

#include <random>

#include "services/card.h"
#include "services/faults.h"

namespace engine::Device {
namespace {

std::string s_clipboard;  // without a window there is no system clipboard

std::string MakeId() {
  std::random_device source;  // not the game's own random numbers, which can be repeated
  std::string id;
  for (int i = 0; i < 4; i++) id += fmt::format("{:08x}", source());
  return id;
}

// On a phone the picture would go to other apps. The desktop saves it in the player's folder and returns the path. It
// replaces no other picture: "Image.png" is followed by "Image_2.png".
std::string Keep(const Picture& picture, const std::string& folder, const std::string& name) {
  auto place = std::filesystem::absolute(Files::Folder()) / folder;
  std::filesystem::create_directories(place);
  auto stem = std::filesystem::path(name).stem().string();
  auto file = place / (stem + ".png");
  for (int number = 2; std::filesystem::exists(file); number++) file = place / fmt::format("{}_{}.png", stem, number);
  Files::Write(file, picture.Png());
  return file;
}

// Shown where a phone would offer its share menu.
void TellWhereItIs(const std::string& text) { Card::Ask("Share", text, {"Done"}); }

// Answers false if the action fails, or if a test makes it fail.
Answer<bool> Try(const std::string& call, Action action) {
  auto disturbance = Faults::Of(call);
  return Faults::Reply(disturbance, [=] {
    try {
      if (!disturbance.IsFailing) action();
      return !disturbance.IsFailing;
    } catch (const std::exception& error) {
      Log::Error("[{}] {}", call, error.what());
      return false;
    }
  });
}

std::string KeyOf(const std::string& permission) { return "Permission/" + permission; }

}  // namespace

std::string Id() {
  auto id = Preferences::GetText("DeviceId");
  if (id.empty()) Preferences::SetText("DeviceId", id = MakeId());
  return id;
}

std::string Language() {
  for (auto variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (std::string_view value = std::getenv(variable) ? std::getenv(variable) : ""; !value.empty())
      return value.starts_with("C") || value.size() < 2 ? "en" : std::string(value.substr(0, 2));
  return "en";
}

// The kind of phone that the desktop stands in for, unless a test names another.
std::string Platform() {
  auto other = Faults::Of("Device.Platform").Answer;
  return other.is_string() ? other.get<std::string>() : "Android";
}

float Battery() {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? 1 : static_cast<float>(percent) / 100;
}

bool IsOnline() { return !Faults::Of("Device.IsOnline").IsFailing; }  // the services are on this machine

void OpenUrl(const std::string& url) {
  auto scheme = url.substr(0, url.find("://"));
  std::ranges::transform(scheme, scheme.begin(), [](unsigned char c) { return std::tolower(c); });
  if (scheme != "http" && scheme != "https") {
    Log::Warning("[Device] Only web pages are opened, not {}", url);
    return;
  }
  Log::Info("[Device] Opens {}", url);
  if (Screen::HasWindow()) SDL_OpenURL(url.c_str());  // passes it as one argument, without a shell
}

void SetClipboard(const std::string& text) {
  s_clipboard = text;
  if (Screen::HasWindow()) SDL_SetClipboardText(text.c_str());
}
std::string Clipboard() {
  if (!Screen::HasWindow()) return s_clipboard;
  std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

Answer<bool> Share(const Picture& picture, const std::string& text) {
  return Try("Device.Share", [=] {
    if (picture) {
      auto file = Keep(picture, "shared", "Image");
      TellWhereItIs(
          Localization::Fill(Card::Translated("Your picture is here: {[PLACE]}"), {{"PLACE", Label::Plain(file)}}));
    } else {
      SetClipboard(text);
      TellWhereItIs("Copied. Paste it wherever you like.");
    }
  });
}

Answer<bool> SaveToGallery(const Picture& picture, const std::string& name) {
  return Try("Device.SaveToGallery", [=] { Keep(picture, "gallery", name); });
}

bool Has(const std::string& permission) {
  return Preferences::GetText(KeyOf(permission)) == EnumName(Permission::Granted);
}

Answer<Permission> Ask(const std::string& permission) {
  auto disturbance = Faults::Of("Device.Ask");
  return Faults::Reply(disturbance, [=] {
    auto decision = disturbance.IsFailing ? Permission::Denied : Permission::Granted;
    if (disturbance.Answer.is_string()) ValueForm<Permission>::Read(disturbance.Answer, decision);
    Preferences::SetText(KeyOf(permission), EnumName(decision));
    return decision;
  });
}

}  // namespace engine::Device
