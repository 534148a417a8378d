#pragma once

// The texts of the game in all languages, read from content/texts/*.tsv.
namespace engine::Localization {

std::string Text(const std::string& term);  // in the current language, else in the first
std::string TextIn(const std::string& term, const std::string& language);
std::string Language(), LanguageCode();                         // "English", "en"
const std::vector<std::string>* Find(const std::string& term);  // a text for each column
// TermsUnder: whole keys, direct children only, in the order of the files. Languages: a name for each column.
std::vector<std::string> TermsUnder(const std::string& category), Languages();
void SetLanguage(const std::string& language);  // stays chosen on this device
extern Event<> OnChanged;

// Fills {[NAME]} with the parameter of that name.
std::string Fill(const std::string& text, const TextMap& parameters);

void Open(const std::string& contentFolder);  // for Program

}  // namespace engine::Localization
