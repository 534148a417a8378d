#pragma once

std::string UserFolder();  // of who is logged in to this machine
bool IsContentFolder(const std::filesystem::path& folder);
std::string FindContentFolder();  // the one named "content" beside the running program or above it; none throws
