/*
 * Edits texts by key and announces only real changes.
 */
namespace engine {

void Dictionary::Set(const std::string& key, const std::string& text) {
  auto known = _texts.Find(key);
  // A new key is announced even if its text is empty.
  if (known && *known == text) return;
  _texts[key] = text;
  OnChanged.Raise();
}

void Dictionary::Remove(const std::string& key) {
  if (_texts.erase(key)) OnChanged.Raise();
}

void Dictionary::Clear() {
  if (_texts.empty()) return;
  _texts.clear();
  OnChanged.Raise();
}

}  // namespace engine
