/*
 * Builds one cell per language and keeps the selection in step with Localization. A pressed cell
 * only changes the language there; the marks and the current name follow from
 * Localization::OnChanged, so a change made elsewhere shows up here too.
 */
#include "game/ui/windows/system/language_settings_window_context.h"

#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "texts/Root.h"

FIELDS(SelectableCellContext, Name, IsSelected, PressSelectButton)
FIELDS(LanguageSettingsWindowContext, LanguageCells, CurrentLanguageLocalized)

void LanguageSettingsWindowContext::Initialize() {
  for (auto& language : Localization::Languages()) {
    if (language == "Comment") continue;  // the last column is no language
    // The key is the language's name in Localization, the one SetLanguage expects back; the shown
    // name is looked up in that language itself.
    auto cell = Make<SelectableCellContext>(language, Localization::TextIn("Localize", language));
    Listen(cell->OnSelected, &LanguageSettingsWindowContext::OnLanguageSelected);
    LanguageCells.Add(cell);
  }
  RefreshSelection();
  Listen(Localization::OnChanged, &LanguageSettingsWindowContext::RefreshSelection);
}

bool LanguageSettingsWindowContext::IsKoreanSelected() { return Localization::LanguageCode() == "ko"; }
bool LanguageSettingsWindowContext::IsJapaneseSelected() { return Localization::LanguageCode() == "ja"; }

void LanguageSettingsWindowContext::RefreshSelection() {
  CurrentLanguage.Set(Localization::Language());
  CurrentLanguageLocalized.Set(ScriptLocalization::Localize());
  for (auto& cell : LanguageCells) cell->IsSelected.Set(cell->Key == CurrentLanguage.Get());
}

void LanguageSettingsWindowContext::OnLanguageSelected(const std::string& language) {
  Localization::SetLanguage(language);
  // Read after SetLanguage, so that the new code is saved and not the previous one.
  Saved::User()->SetLanguage(Localization::LanguageCode());
}
