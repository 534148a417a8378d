#pragma once

// An item in a list of which one is selected.
class SelectableCellContext : public Context {
 public:
  const std::string Key;
  Property<std::string> Name;
  Property<bool> IsSelected;
  Event<std::string> OnSelected;  // with the key

  SelectableCellContext(std::string key, std::string name) : Key(std::move(key)), Name(std::move(name)) {}
  void PressSelectButton() { OnSelected.Raise(Key); }
};

// The languages, each under its own name. A choice changes all texts at once.
class LanguageSettingsWindowContext : public Context {
 public:
  Collection<SelectableCellContext> LanguageCells;
  Property<std::string> CurrentLanguage, CurrentLanguageLocalized;  // "German", "Deutsch"

  void Initialize() override;
  static bool IsKoreanSelected();
  static bool IsJapaneseSelected();

 private:
  void OnLanguageSelected(const std::string& language);
  void RefreshSelection();
};
