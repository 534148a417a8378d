/*
 * Edits a line as code points, with a caret and a mark as the two ends of the selection; when they
 * are equal, nothing is selected. Erasing is typing nothing over a selection.
 */
#include "engine/view/text.h"

namespace engine {

// Relies on the order of the members: End reads _text, which is declared before _caret.
TypedLine::TypedLine(const std::string& text) : _text(CodePoints(text)), _caret(End()), _mark(_caret) {}

std::string TypedLine::Text() const { return Utf8(_text); }
std::string TypedLine::Selected() const { return Utf8(_text.substr(First(), Last() - First())); }

std::string TypedLine::Shown() const {
  auto part = [this](int from, int to) { return Label::Plain(Utf8(_text.substr(from, to - from))); };
  auto selected = First() == Last() ? "" : "<color=blue>" + part(First(), Last()) + "</color>";
  auto caret = "|";
  return part(0, First()) + (_caret < _mark ? caret + selected : selected + caret) + part(Last(), End());
}

void TypedLine::Type(const std::string& text, int limit) {
  auto typed = CodePoints(text);
  std::erase_if(typed, [](char32_t point) { return point < ' ' || point == 0x7F; });  // such as pasted line breaks
  _text.erase(First(), Last() - First());
  // Counted after the selection is gone, which makes room. With a limit of 5, typing "abcd" over
  // the "ell" of "hello" leaves room for 3 and gives "habco".
  auto room = limit > 0 ? static_cast<size_t>(std::max(0, limit - End())) : typed.size();
  typed.resize(std::min(typed.size(), room));
  _text.insert(First(), typed);
  MoveTo(First() + static_cast<int>(typed.size()));
}

void TypedLine::Erase(int way) {
  // Selects the neighbor first. At the end of the line MoveTo clamps, the selection stays empty
  // and nothing is erased.
  if (First() == Last()) MoveTo(_caret + way, true);
  Type("");
}

void TypedLine::MoveTo(int place, bool isSelecting) {
  _caret = std::clamp(place, 0, End());
  if (!isSelecting) _mark = _caret;
}

void TypedLine::Step(int way, bool isSelecting) {
  if (isSelecting || First() == Last())
    MoveTo(_caret + way, isSelecting);
  else
    MoveTo(way < 0 ? First() : Last());
}

void TypedLine::SelectAll() {
  _mark = 0;
  _caret = End();
}

}  // namespace engine
