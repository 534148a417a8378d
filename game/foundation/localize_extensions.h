#pragma once

namespace LocalizeExtensions {

// Fills the place {[param]} of a translated text.
std::string ReplaceLocalize(std::string str, const std::string& param, const std::string& replaceText);

}  // namespace LocalizeExtensions
