#pragma once

// The texts of the game in all languages, read from content/texts/*.tsv.
namespace engine::Localization {

// Texts by term.
std::string Text(const std::string& term);  // in the current language; if there is none, in the first
std::string TextIn(const std::string& term, const std::string& language);
const std::vector<std::string>* Find(const std::string& term);  // a text for each language
// Full keys of its direct children, in the order of the file.
std::vector<std::string> TermsUnder(const std::string& category);

// Languages.
std::vector<std::string> Languages();
std::string Language();                         // "English"
std::string LanguageCode();                     // "en"
void SetLanguage(const std::string& language);  // stays chosen on this device
extern Event<> OnChanged;

// Fills {[NAME]} with the parameter of that name.
std::string Fill(const std::string& text, const TextMap& parameters);

// For Program.
void Open(const std::string& contentFolder);
void Close();  // the language no longer counts as chosen

}  // namespace engine::Localization
