#pragma once

namespace engine {

ENUM(Permission, Granted, Denied, DeniedForGood)

namespace Device {
std::string Id(), Language(), Platform();  // the language as a code: "en"
float Battery();                           // 0 to 1
bool IsOnline();
void OpenUrl(const std::string& url);  // http and https only
void SetClipboard(const std::string& text);
std::string Clipboard();  // what the game has put there
// On a desktop pictures go into the player's folder, a shared text to the clipboard, and every permission is given.
Answer<bool> Share(const Picture& picture, const std::string& text),
    SaveToGallery(const Picture& picture, const std::string& name);
bool Has(const std::string& permission);
Answer<Permission> Ask(const std::string& permission);
}  // namespace Device

}  // namespace engine
