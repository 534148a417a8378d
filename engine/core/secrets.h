#pragma once

// Texts that must not stand in a log or a crash report, such as tokens and the ids of accounts.
namespace engine::Secrets {

void Add(const std::string& text);     // for as long as the program runs
std::string Masked(std::string text);  // with stars in their place

}  // namespace engine::Secrets
