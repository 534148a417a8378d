#pragma once

// Whose progress the device holds: an account, and the person behind it, who is its heir if the server forgets it.
// The tables go only on the player's word or the server's, never because something is missing.
namespace SaveOwner {

inline constexpr auto Guest = "Guest";  // the person without a platform's account

void Set(const std::string& account, const std::string& person);
std::string Account();                           // empty where none is noted
bool IsAnotherThan(const std::string& account);  // false where none is noted
bool IsHeir(const std::string& person);
bool IsGuest();
void AllowNoHeir();   // the tables are this account's and never another's
void NoteDeletion();  // nor anybody's, once the server has deleted the account: they go, and the photos with them

void HandPhotosTo(const std::string& account);
void DeletePlayerData();  // all preferences but those of the device; what the player has seen and ticked is put aside
void BringBackMarks();    // that was put aside for this account

}  // namespace SaveOwner
