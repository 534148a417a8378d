#pragma once

// What FIELDS does not say about a value.
struct OptionOffer {
  std::vector<std::string> Choices = {};
  std::optional<vec2> Range = {};  // minimum and maximum

  template <NamedEnum E>
  static OptionOffer OfEnum() {
    OptionOffer offer;
    for (auto value : EnumValues<E>()) offer.Choices.push_back(EnumName(value));
    return offer;
  }
};

// One member of an object, as a line of the panel.
class OptionContext : public Context {
 public:
  std::string Name;  // also of its cell, so that a script can press DebugOverlay/InfinityCoin

  OptionContext(const Field& field, void* object) : Name(field.Name), _field(field), _object(object) {}

 protected:
  const Field& _field;
  void* _object;
};

class OptionActionContext : public OptionContext {
 public:
  using OptionContext::OptionContext;

  void Press();
};

// Can be typed or stepped through; with a range it is a slider.
class OptionValueContext : public OptionContext {
 public:
  Property<std::string> Text;
  Property<bool> IsWrong;  // the text is invalid, and the last valid one applies
  bool HasRange = false;
  Property<float> Share;  // of the range

  OptionValueContext(const Field& field, void* object, OptionOffer offer);
  void Initialize() override;
  void Refresh();
  void Step(int by);

 private:
  void Write(const std::string& text);
  void Slide(float share);

  OptionOffer _offer;
};

class OptionCategoryContext : public Context {
 public:
  std::string Name;
  Property<bool> IsSelected;
  Collection<OptionContext> Options;
  Event<OptionCategoryContext*> OnPressed;

  explicit OptionCategoryContext(std::string name) : Name(std::move(name)) {}
  void Press() { OnPressed.Raise(this); }
};

// Lets developers edit the values and call the methods that FIELDS lists for an object, which must outlive the panel.
// Each class with a FIELDS line is a category.
class OptionsPanelContext : public Context {
 public:
  using Offers = std::map<std::string, OptionOffer>;  // by field

  Collection<OptionCategoryContext> Categories;
  Property<std::shared_ptr<OptionCategoryContext>> Selected;

  template <class T>
  static std::shared_ptr<OptionsPanelContext> Of(T& object, const Offers& offers) {
    auto panel = Make<OptionsPanelContext>();
    for (auto& field : Classes::FieldsOf(typeid(T))) panel->Add(field, &object, offers);
    return panel;
  }

  void Refresh(const std::string& option);  // its value has changed elsewhere

 private:
  void Add(const Field& field, void* object, const Offers& offers);
  OptionCategoryContext& CategoryOf(const Field& field);
  void Select(OptionCategoryContext* category);
};
