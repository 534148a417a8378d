#pragma once

// The player's photos. Each has a file of raw pixels (red, green, blue; rows from the bottom up) and a small file with
// its size.
namespace PhotoUtil {

int PhotoSize();                   // width and height of a new photo: as wide as the screen
Picture CaptureScreen();           // what has just been drawn: call it at the end of a frame
Picture CaptureScreen(Rect part);  // as much of it as is on the screen

bool SavePhotoTexture(const Picture& photo, int photoIndex);
Answer<Picture> LoadPhotoTexture(int photoIndex);  // empty if it cannot be read
void DeletePhotoTexture(int photoIndex);
void DeleteAllPhotoRawData();

// By path, for photos that do not belong to the player who is signed in.
bool SavePhoto(const Picture& photo, const std::filesystem::path& path);
Answer<Picture> LoadPhoto(std::filesystem::path path);

// The folder of a player's files, created if it is missing. Throws if the id is not a plain name.
std::filesystem::path PlayerFolder(const std::string& userId);
void DeletePlayerFolder(const std::string& userId);
std::filesystem::path PhotoRawDataPath(int photoIndex);

}  // namespace PhotoUtil
