#pragma once

// Texts that must never appear in a log or a crash report, such as tokens and account ids.
namespace engine::Secrets {

void Add(const std::string& text);     // for as long as the program runs
std::string Masked(std::string text);  // with stars in place of the secrets

}  // namespace engine::Secrets
