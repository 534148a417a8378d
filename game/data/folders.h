#pragma once

std::string UserFolder();  // the home folder of the user who is logged in
bool IsContentFolder(const std::filesystem::path& folder);
std::string FindContentFolder();  // "content", beside the running program or above it; throws if there is none
