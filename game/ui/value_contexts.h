#pragma once

// View-models of a single value, for lists and parts of windows.

class StringContext : public Context {
 public:
  Property<std::string> Value;
  explicit StringContext(std::string value = "") : Value(std::move(value)) {}
};

class BoolContext : public Context {
 public:
  Property<bool> Value;
  explicit BoolContext(bool value = false) : Value(value) {}
};

// The dots below a row of pages: one for each page, and the current page's is lit.
void MakePageDots(Collection<BoolContext>& dots, int pageCount, int page = -1);
void LightPageDot(Collection<BoolContext>& dots, int page);

class IntContext : public Context {
 public:
  Property<int> Value;
  explicit IntContext(int value) : Value(value) {}
};

class ColorContext : public Context {  // such as a star
 public:
  Property<Rgba> Value;
  explicit ColorContext(Rgba value) : Value(value) {}
};

class DoubleStringContext : public Context {  // a name and an amount
 public:
  Property<std::string> Value1, Value2;
  DoubleStringContext(std::string value1, std::string value2) : Value1(std::move(value1)), Value2(std::move(value2)) {}
};

// A window whose only command is to close.
class CloseOnlyWindowContext : public Context {
 public:
  void PressCloseButton();
};
