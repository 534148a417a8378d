#pragma once

namespace engine {

ENUM(Permission, Granted, Denied, DeniedForGood)

namespace Device {
// The device and its state.
std::string Id();
std::string Language();  // as a code: "en"
std::string Platform();
float Battery();  // 0 to 1
bool IsOnline();

// Handing things to other programs.
void OpenUrl(const std::string& url);  // http and https only
void SetClipboard(const std::string& text);
std::string Clipboard();  // what the game has put there

// On a desktop, pictures go to the player's folder, shared texts to the clipboard, and every permission is granted.
Answer<bool> Share(const Picture& picture, const std::string& text);
Answer<bool> SaveToGallery(const Picture& picture, const std::string& name);

// Permissions.
bool Has(const std::string& permission);
Answer<Permission> Ask(const std::string& permission);
}  // namespace Device

}  // namespace engine
