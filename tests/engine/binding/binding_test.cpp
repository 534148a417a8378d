/*
 * Checks how layouts written as XML are bound to view-models: values flow from properties to
 * widgets and back, clicks and events run commands, and lists keep a cell for an item. The
 * contexts and the Doubler component list their members with FIELDS so that layouts can name them,
 * and Window puts a snippet into a ShopContext layout, spawns it and sets the view-model. Bindings
 * are checked against those members when the layout is read, so a wrong name fails before anything
 * is spawned.
 */
#include <gmock/gmock.h>

#include "tests/engine/scene/own_content.h"

ENUM(DoorState, Closed, Open)

namespace {

struct PriceContext : Context {
  Property<int> Amount;
  Property<std::string> Icon;
};
FIELDS(PriceContext, Amount, Icon)

struct RowContext : Context {
  explicit RowContext(std::string title = "") : Title(title) {}
  Property<std::string> Title;
};
FIELDS(RowContext, Title)
struct HeadContext : RowContext {
  using RowContext::RowContext;
};
FIELDS(HeadContext)

struct ShopContext : Context {
  Property<std::string> Title{"Shop"};
  Property<float> Share{0.5f};
  Property<bool> IsLocked, IsMuted;
  Property<DoorState> Door;
  Property<std::shared_ptr<PriceContext>> Price;
  Collection<RowContext> Rows;
  Dictionary Words;
  Event<std::string> OnSaid;
  std::string Pressed;
  int Starts = 0;

  void Initialize() override { Starts++; }
  void Buy(int count) { Pressed += fmt::format("Buy {} ", count); }
  void Press() { Pressed += "Press "; }
  // Gets the element whose event ran the command, so that the test can see which one it was.
  void Touch(SceneObject& element) { Pressed += element.Name + " "; }
  void Fail() { throw std::runtime_error("this command fails"); }
};
FIELDS(ShopContext, Title, Share, IsLocked, IsMuted, Door, Price, Rows, Words, OnSaid, Buy, Press, Touch, Fail)

// A component with a value, an event and a command that layouts can bind.
struct Doubler : Component {
  float Of = 0;
  Property<float> Value;
  std::string Said;
  Event<int> OnRung;
  // Runs when a bound field has been written; setting Value here passes the result on to whatever
  // is bound to it.
  void Changed() override { Value.Set(Of * 2); }
  void Say(std::string text) { Said += text + " "; }
};
FIELDS(Doubler, Of, Value, OnRung, Say)

struct Window {
  explicit Window(const std::string& inside, bool hasContext = true)
      : Content({{"windows/Shop.xml", "<window context='ShopContext'>\n" + inside + "</window>"}}),
        Root(Assets::Get<Template>("Shop").Spawn()),
        Shop(Make<ShopContext>()) {
    if (hasContext) Root.Get<ContextHolder>()->Set(Shop);
  }
  template <class T = Label>
  T& At(const std::string& path) {
    return *Root.Find(path)->Get<T>();
  }
  void Click(const std::string& path) { Root.Find(path)->GetBelow<Button>()->OnClick.Raise({}); }
  // Members are built in this order: the content must exist before Root spawns the layout from it,
  // and it goes last because destruction runs the other way.
  OwnContent Content;
  SceneObject& Root;
  std::shared_ptr<ShopContext> Shop;
};

}  // namespace

TEST(Binding, FollowsValues) {
  Window window(R"(
    <text name="Title" text="{Title}"/>
    <text name="Line" text="{Title}: {Share} of {Price.Amount}"/>
    <object name="Open" active="{Door==Open}"/> <object name="Free" active="{!IsLocked}"/>
    <object name="Priced" active="{Price}"/> <object name="Half" active="{Share >= 0.5}"/>
    <image name="Bar" fill="{Doubler.Value}"><Doubler of="{Share}"/></image>
    <text name="Words" parameters="{Words}"/>
    <object name="Cost" context="{Price}"><text name="Amount" text="{Amount}"/></object>
    <text name="First" text="{Rows.0.Title}"/>)");
  auto& shop = *window.Shop;
  EXPECT_EQ(window.At("Title").Text, "Shop");
  EXPECT_EQ(window.At("Line").Text, "Shop: 0.5 of ");
  EXPECT_EQ(window.At("Cost/Amount").Text, "") << "an absent step gives the default";
  // The fill follows a chain: Share 0.5 goes into Of, Changed doubles it, and Value 1 goes into
  // the image. With Share 0.1 it ends at 0.2 further down.
  EXPECT_EQ(window.At<Image>("Bar").Fill, 1);
  auto isActive = [&](const char* name) { return window.Root.Find(name)->IsActive(); };
  EXPECT_FALSE(isActive("Open"));
  EXPECT_TRUE(isActive("Free"));
  EXPECT_FALSE(isActive("Priced"));
  EXPECT_TRUE(isActive("Half"));

  shop.Title.Set("Bakery");
  shop.Door.Set(DoorState::Open);
  shop.IsLocked.Set(true);
  shop.Share.Set(0.1f);
  shop.Words.Set("VALUE", "12");
  auto price = Make<PriceContext>();
  shop.Price.Set(price);
  shop.Rows.Add(Make<RowContext>("Bread"));
  // Set after the price has been attached, so the texts must follow a change below the property
  // and not just a new Price.
  price->Amount.Set(7);
  EXPECT_EQ(window.At("Title").Text, "Bakery");
  EXPECT_EQ(window.At("Line").Text, "Bakery: 0.1 of 7");
  EXPECT_EQ(window.At("Cost/Amount").Text, "7");
  EXPECT_EQ(window.At("First").Text, "Bread");
  EXPECT_EQ(*window.At("Words").Parameters.Get().Find("VALUE"), "12");
  EXPECT_FLOAT_EQ(window.At<Image>("Bar").Fill, 0.2f);
  EXPECT_TRUE(isActive("Open"));
  EXPECT_FALSE(isActive("Free"));
  EXPECT_TRUE(isActive("Priced"));
  EXPECT_FALSE(isActive("Half"));

  shop.Price.Set(nullptr);
  // The old price is still alive through the local pointer, but the labels must no longer listen
  // to it.
  price->Amount.Set(8);
  EXPECT_EQ(window.At("Cost/Amount").Text, "");
  window.Root.Get<ContextHolder>()->Set(Make<ShopContext>());
  shop.Title.Set("Old");
  EXPECT_EQ(window.At("Title").Text, "Shop") << "another view-model";
}

TEST(Binding, WritesWhileActive) {
  Window window(R"(<object name="Box"><text name="Title" text="{Title}"/><Doubler say="{OnSaid}"/></object>)");
  auto& label = window.At("Box/Title");
  auto& doubler = window.At<Doubler>("Box");
  window.Shop->OnSaid.Raise("one");
  window.Root.Find("Box")->SetActive(false);
  // While Box is inactive the label is not written and the event is not passed on. The last value
  // is caught up on later, but the event "two" is lost, as Said shows.
  window.Shop->Title.Set("Later");
  window.Shop->OnSaid.Raise("two");
  EXPECT_EQ(label.Text, "Shop");
  window.Root.Find("Box")->SetActive(true);
  EXPECT_EQ(label.Text, "Later") << "once when it gets active";
  window.Shop->OnSaid.Raise("three");
  EXPECT_EQ(doubler.Said, "one three ");
}

TEST(Binding, WritesBackFromWidgets) {
  Window window(R"(<toggle name="Mute" isOn="{IsMuted}"/><slider name="Share" value="{Share}"/>)");
  window.At<Toggle>("Mute").IsOn.Set(true);
  EXPECT_TRUE(window.Shop->IsMuted.Get());
  window.Shop->IsMuted.Set(false);
  EXPECT_FALSE(window.At<Toggle>("Mute").IsOn.Get());
  window.At<Slider>("Share").Value.Set(0.75f);
  EXPECT_EQ(window.Shop->Share.Get(), 0.75f);
}

TEST(Binding, RunsCommands) {
  Window window(R"(
    <button name="Buy" click="Fail; Buy(3); Touch; Door:Say(hello); Press"/>
    <object name="Door"><Doubler rung="Buy"/></object>
    <use template="Styled" click="Press"/><template name="Styled"><Button/></template>)");
  std::vector<std::string> errors;
  Listener listener;
  listener.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) { errors.push_back(text); });
  window.Click("Buy");
  EXPECT_EQ(window.Shop->Pressed, "Buy 3 Buy Press ");
  EXPECT_EQ(window.At<Doubler>("Door").Said, "hello ");
  EXPECT_THAT(errors, testing::Contains(testing::HasSubstr("this command fails")));
  window.Shop->Pressed.clear();
  // The layout gives Buy no value, so it takes the one the event carries, here 5.
  window.At<Doubler>("Door").OnRung.Raise(5);
  window.Click("Styled");
  EXPECT_EQ(window.Shop->Pressed, "Buy 5 Press ");
}

TEST(Binding, RefusesUnknownMembers) {
  struct Case {
    std::string Inside, Message;
  };
  for (auto& [inside, message] : std::vector<Case>{
           {"<text text='{Titel}'/>", "<text> text: ShopContext has no member 'Titel'"},
           {"<text text='{Price.Amount} {Price.Name}'/>", "<text> text: PriceContext has no member 'Name'"},
           {"<text text='{Title.Length}'/>", "<text> text: 'Title' is no view-model and has no member 'Length'"},
           {"<object context='{Price}'><text text='{Title}'/></object>", "<text> text: PriceContext has no"},
           {"<list items='{Rows}'><template><text text='{Name}'/></template></list>",
            "RowContext has no member 'Name'"},
           {"<object active='{Door==Opne}'/>", "<object> active: \"Opne\" is not a known name"},
           {"<text text='{Title'/>", "<text> text: a brace is not closed"},
           {"<button click='Sell'/>", "<button> click: ShopContext has no member 'Sell'"},
           {"<button click='Title'/>", "<button> click: 'Title' is no method"},
           {"<button click='Buy'/>", "<button> click: 'Buy' needs a value"},
           {"<button click='Buy(many)'/>", "<button> click: \"many\" is not a number"},
           {"<object context='ShapContext'/>", "<object> context: there is no view-model ShapContext"},
       }) {
    OwnContent content({{"windows/Shop.xml", "<window context='ShopContext'>\n" + inside + "</window>"}});
    try {
      ReadTemplate("Shop");
      ADD_FAILURE() << inside;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), testing::StartsWith("windows/Shop.xml:2: "));
      EXPECT_THAT(error.what(), testing::HasSubstr(message));
    }
  }
}

TEST(ItemList, KeepsCellsOfItems) {
  // insertIndex 1 keeps Header in front of the cells. A HeadContext gets the template that names
  // it, other rows get Row, and a plain number, as in Stars, makes that many cells without items.
  Window window(R"(<list name="Rows" items="{Rows}" insertIndex="1"><text name="Header"/>
    <template name="Head" context="HeadContext"><text name="Text" text="= {Title}"/></template>
    <template name="Row"><text name="Text" text="{Title}"/></template></list>
    <list name="Stars" items="3"><template name="Star"/></list>)");
  auto& rows = window.Shop->Rows;
  auto& list = *window.Root.Find("Rows");
  // Steps the program first, because cells are made and removed in its binding step; children
  // without a Text, such as Header, are left out.
  auto shown = [&] {
    Program::Step(0.1);
    std::string texts;
    for (auto& child : list.Children())
      if (auto text = child->Find("Text")) texts += text->Get<Label>()->Text + " ";
    return texts;
  };
  auto bread = Make<RowContext>("Bread");
  rows.Add(bread);
  rows.Add(Make<RowContext>("Cake"));
  EXPECT_EQ(list.ChildCount(), 1) << "cells come in the binding step";
  EXPECT_EQ(shown(), "Bread Cake ");
  EXPECT_EQ(window.Root.Find("Stars")->ChildCount(), 3);

  Ref<SceneObject> cell = list.Get<ItemList>()->CellOf(*bread);
  rows.Insert(0, Make<HeadContext>("All"));
  // Bread goes from 1 to 2, behind Cake: All, Cake, Bread. With Header as child 0 its cell is
  // child 3, and it must be the same object, moved and not made anew.
  rows.Move(1, 2);
  EXPECT_EQ(shown(), "= All Cake Bread ");
  EXPECT_EQ(list.Child(3), cell.Get());
  EXPECT_EQ(list.Child(0)->Name, "Header");

  rows.Remove(bread);
  EXPECT_EQ(shown(), "= All Cake ");
  // The Ref turns empty once the cell is destroyed, so the cell is really gone and not just
  // hidden.
  EXPECT_FALSE(cell);
  window.Root.Get<ContextHolder>()->Set(nullptr);
  EXPECT_EQ(shown(), "");
}

TEST(ContextHolder, InitializesOnce) {
  auto context = std::static_pointer_cast<ShopContext>(Context::Create("ShopContext"));
  EXPECT_EQ(context->Starts, 0) << "constructors and Create read nothing";
  auto& object = SceneObject::Create("Window");
  object.Add<ContextHolder>().Set(context);
  // Two holders share one context, and the second must not run Initialize again.
  object.Add<ContextHolder>().Set(context);
  EXPECT_EQ(context->Starts, 1);
  Program::Reset();
}
