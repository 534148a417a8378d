#pragma once

namespace engine {

// A line while it is being typed. Places count code points. What lies between the caret and the mark is selected.
class TypedLine {
 public:
  TypedLine() = default;
  explicit TypedLine(const std::string& text);  // the caret at its end

  std::string Text() const;
  std::string Selected() const;
  std::string Shown() const;  // as rich text, with the caret
  int End() const { return static_cast<int>(_text.size()); }

  // Replaces the selection. A limit of 0 means no limit.
  void Type(const std::string& text, int limit = 0);
  void Erase(int way);  // erases the selection, or else the code point before (-1) or after (1) the caret

  void MoveTo(int place, bool isSelecting = false);
  void Step(int way, bool isSelecting);  // moves the caret; from a selection, to its end
  void SelectAll();

 private:
  int First() const { return std::min(_caret, _mark); }
  int Last() const { return std::max(_caret, _mark); }

  std::u32string _text;
  int _caret = 0, _mark = 0;
};

}  // namespace engine
