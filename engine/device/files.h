#pragma once

namespace engine::Files {

std::string Folder();  // the player's own
std::optional<std::string> Read(const std::string& path);
void Write(const std::string& path, const std::string& bytes);  // replaces the whole file, or leaves it unchanged
// The paths of the files with this ending in a folder and those below it, with the times of their last change.
using Times = std::map<std::string, std::filesystem::file_time_type>;
Times List(const std::string& folder, const std::string& ending);
bool HasRoom(std::filesystem::path folder);  // for a small save; the folder need not exist yet

void SetFolders(const std::string& contentFolder, const std::string& saveFolder);  // for Program
std::string ContentFolder();
std::optional<Json> ReadContent(const std::string& path);  // JSON below that folder; an error names the file

}  // namespace engine::Files
