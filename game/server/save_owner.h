#pragma once

// Whose save the device holds: that of an account, and of the person behind it, who inherits it if the server forgets
// the account. The tables are deleted only if the player or the server says so, never because something is missing.
namespace SaveOwner {

inline constexpr auto Guest = "Guest";  // a person without a platform account

void Set(const std::string& account, const std::string& person);
std::string Account();                           // empty if none is noted
bool IsAnotherThan(const std::string& account);  // false if none is noted
bool IsHeir(const std::string& person);
bool IsGuest();
void AllowNoHeir();   // no other account may take over the tables
void NoteDeletion();  // once the server has deleted the account, the tables and photos go, too

void HandPhotosTo(const std::string& account);
void DeletePlayerData();  // all preferences but the device's; marks of what the player has seen are only set aside
void BringBackMarks();    // those that were set aside for this account

}  // namespace SaveOwner
