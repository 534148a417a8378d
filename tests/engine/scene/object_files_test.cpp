/*
 * Tests how XML files become objects, scenes and templates, and what happens to files that are
 * wrong. Most tests write small files through OwnContent, which starts the engine on them, and
 * then spawn a template or load a scene and look at the objects. Robot and Route stand in for the
 * components and records of a game: their FIELDS lines name what a file may set. Loading of scenes
 * happens in Program::Step, so the scene test steps the program before it looks.
 */
#include <gmock/gmock.h>

#include "tests/engine/scene/own_content.h"

namespace {

struct Route {
  std::string Name;
  Ref<SceneObject> Goal;
};
// A file writes these names in small letters, as attributes of a <route> element inside the robot.
FIELDS(Route, Name, Goal)

struct Robot : Component {
  int Speed = 1;
  std::vector<int> Gears;
  std::vector<Route> Routes;
  Ref<Robot> Friend;
  std::vector<Ref<SceneObject>> Stops;
  Template Spare;
  // Records the calls of the three methods below in their order. It is missing from FIELDS, so a
  // file cannot set it.
  std::string Steps;
  void Created() override { Steps += "created "; }
  void Changed() override { Steps += "changed "; }
  void Enabled() override { Steps += "enabled "; }
};
FIELDS(Robot, Speed, Gears, Routes, Friend, Stops, Spare)

std::string ErrorOf(const std::function<void()>& action) {
  // Returns the message of the error, or an empty text if the action succeeds. Something thrown
  // that is no std::exception passes through and fails the test.
  try {
    action();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

}  // namespace

TEST(ObjectFiles, BuildsObjects) {
  // "Other" and "Roof/Edge" are named before their objects appear in the file, so references can
  // be resolved only once the objects after them are known.
  OwnContent content({{"models/Yard.xml", R"(<template at="1 2 3" turn="0 90 0">
    <object name="Robot" layer="Tower" tag="Main" scale="2">
      <Robot speed="3" gears="1 2 5" friend="Other" stops="Gate Roof/Edge" spare="Wheel">
        <route name="Home" goal="Gate"/><route name="Out"/>
      </Robot>
      <object name="Gate"/>
    </object>
    <object name="Roof"><object name="Edge"/><object name="Other" active="false"><Robot/></object></object>
    <object name="Gate"/>
    <template name="Wheel"><ball color="#F00"/></template>
  </template>)"}});
  auto& yard = Assets::Get<Template>("Yard").Spawn();
  auto& object = *yard.Find("Robot");
  auto& robot = *object.Get<Robot>();
  EXPECT_EQ(yard.Name, "Yard");
  // The template is turned by 90 degrees about the y axis and the robot is its child, so the
  // robot's forward direction changes from z to x.
  EXPECT_NEAR(object.Forward().x, 1, 1e-5);
  EXPECT_EQ(object.LocalScale, vec3(2));
  EXPECT_EQ(object.Layer, Names("Tower"));
  EXPECT_EQ(object.Tag, "Main");
  EXPECT_EQ(robot.Speed, 3);
  EXPECT_EQ(robot.Gears, (std::vector{1, 2, 5}));
  ASSERT_EQ(robot.Routes.size(), 2u);
  EXPECT_EQ(robot.Routes[1].Name, "Out");
  // Two objects are called "Gate", one inside the robot and one beside it. The one inside wins.
  EXPECT_EQ(robot.Routes[0].Goal, object.Child(0)) << "the nearest one";
  // The file names an object, but the field refers to a Robot, so it receives the component of
  // that object.
  EXPECT_EQ(robot.Friend, yard.Find("Roof/Other")->Get<Robot>());
  EXPECT_EQ(robot.Stops[1], yard.Find("Roof/Edge"));
  EXPECT_EQ(robot.Steps, "created changed enabled ");
  EXPECT_EQ(robot.Friend->Steps, "") << "born inactive";
  // Activating the object makes up for the calls it missed at birth, in the same order as for an
  // active one.
  robot.Friend->Object().SetActive(true);
  EXPECT_EQ(robot.Friend->Steps, "created changed enabled ");
  // The short colour "#F00" means full red, and a missing alpha means opaque.
  EXPECT_EQ(robot.Spare.Spawn(&yard).Child(0)->Get<Solid>()->Color, (Rgba{1, 0, 0, 1}));
  // The four are Robot, Roof, Gate and the wheel just spawned below the yard. The template itself
  // would be a fifth.
  EXPECT_EQ(yard.ChildCount(), 4) << "a template is no object";
}

TEST(ObjectFiles, CopiesTemplates) {
  // The template is written in one window file and used by the others, so templates are found by
  // name across files.
  OwnContent content({{"windows/style.xml", R"(<window><template name="Card" size="20 10">
                        <object name="Inner"><image name="Icon" color="#FF0000"/></object><Robot speed="2"/></template>
                      </window>)"},
                      {"windows/Shop.xml", R"(<window>
                        <use template="Card" name="First" offset="0 5">
                          <image name="Icon" fill="0.5"/><Robot gears="7"/><text name="New" text="Hi"/><text name="New"/>
                        </use>
                        <use template="Card" anchor="0 0 1 1"><Robot speed="9"/></use>
                      </window>)"},
                      {"windows/Hand.xml", R"(<window><list name="Cards">
                        <template name="Card"><use template="Card" name="Own"/></template></list></window>)"}});
  auto& shop = Assets::Get<Template>("Shop").Spawn();
  auto& first = *shop.Find("First");
  // The copy names "Icon" directly, although the template holds it inside "Inner". The part is
  // still found and changed in its place.
  auto icon = first.Find("Inner/Icon")->Get<Image>();
  EXPECT_EQ(icon->Color, (Rgba{1, 0, 0, 1})) << "from the template";
  EXPECT_EQ(icon->Fill, 0.5f) << "from the copy";
  // The three are "Inner" and the two texts. The texts share a name but match no part of the
  // template, so neither replaces the other.
  EXPECT_EQ(first.ChildCount(), 3) << "the part was changed, the two texts were added";
  // <Robot> in the copy changes the robot of the template and adds no second one: the speed of 2
  // stays and the gears are new.
  EXPECT_EQ(first.GetAll<Robot>().size(), 1u);
  EXPECT_EQ(first.Get<Robot>()->Speed, 2);
  EXPECT_EQ(first.Get<Robot>()->Gears, std::vector{7});
  EXPECT_EQ(first.Get<Panel>()->Anchor, vec4(0.5f)) << "a size without an anchor is centred";
  EXPECT_EQ(first.Get<Panel>()->Offset, vec2(0, 5));
  // A copy without a name of its own takes the name of its template.
  EXPECT_EQ(shop.Find("Card")->Get<Panel>()->Anchor, vec4(0, 0, 1, 1));
  EXPECT_TRUE(first.Find("Inner")->Get<Panel>()) << "all below a canvas have one";
  auto& hand = Assets::Get<Template>("Hand").Spawn();
  // Inside the list's own "Card", the name means the "Card" of the other file, so this is no
  // endless nesting. The name of the file itself, used within it, is refused in the next test.
  EXPECT_TRUE(hand.GetBelow<ItemList>()->Templates[0].Spawn(&hand).Find("Own/Inner/Icon"))
      << "a template may start from one of its name";
}

TEST(ObjectFiles, RefusesWrongFiles) {
  struct Case {
    std::string File, Message;
  };
  // A message that starts with a colon begins with the line of the mistake, counted from 1. Two
  // line breaks before <object>, for example, give ":3:".
  for (auto& [file, message] : std::vector<Case>{
           {"<template>\n<object at='1 2'/></template>", R"(:2: <object> at: "1 2" is not 3 numbers)"},
           {"<template><ball color='Hony'/></template>", R"(:1: <ball> color: "Hony" is not a colour)"},
           {"<template>\n\n<object colour='#FFF'/></template>", ":3: <object> colour: no component has such a field"},
           {"<template><bal/></template>", ":1: <bal> is no known tag"},
           {"<template><Robott/></template>", ":1: <Robott>: there is no component Robott"},
           {"<template><Robot sped='1'/></template>", ":1: <Robot> sped: there is no such field"},
           {"<template><Robot speed='fast'/></template>", R"(:1: <Robot> speed: "fast" is not a number)"},
           {"<template><Robot><rout/></Robot></template>", ":1: <Robot> holds no <rout>"},
           {"<template>\n<Robot friend='Nobody'/></template>", ":2: Friend: there is no object 'Nobody'"},
           {"<template><object name='A'/><Robot friend='A'/></template>", ":1: Friend='A': the object lacks"},
           {"<template><Robot spare='Nothing'/></template>", ":1: <Robot> spare: there is no template 'Nothing'"},
           {"<template><use template='Nothing'/></template>", ":1: <use> template: there is no template 'Nothing'"},
           {"<template><use template='Wrong'/></template>", ":1: the template 'Wrong' contains itself"},
           {"<template><object active='maybe'/></template>", R"(:1: <object> active: "maybe" is not true or false)"},
           {"<template><object at='1' at='2'/></template>", ":1: <object> gives at twice"},
           {"<template><object>Hello</object></template>", ":1: <object> holds the text 'Hello'"},
           {"<template>\n<object></template>", ":2: "},
           {"", "models/Wrong.xml:1: "},
       }) {
    OwnContent content({{"models/Wrong.xml", file}});
    // Reading and spawning run inside the same call, so it does not matter which of the two
    // reports the mistake.
    auto error = ErrorOf([] { ReadTemplate("Wrong").Spawn(); });
    // The path is put in front of the message. The empty file's entry starts with the path instead
    // of a colon, so there the path alone is looked for.
    EXPECT_THAT(error, testing::HasSubstr("models/Wrong.xml" + (message.starts_with(':') ? message : ""))) << file;
    EXPECT_TRUE(Scenes::FindAll<Camera>(true).empty() && Scenes::Kept().Objects().empty()) << "nothing is left of it";
  }
}

TEST(ObjectFiles, SurviveMangledText) {
  std::string text = R"(<template at="1 2 3"><object name="A" active="true"><Robot speed="3" gears="1 2" friend="A">
    <route name="Home" goal="A"/></Robot><text text="{B.0.C==2}" color="#F00"/></object><use template="B" scale="2"/>
    <template name="B"><button click="A:Say(1); B.C"/><list items="{D}"/></template></template>)";
  // A fixed seed makes the same 300 texts in each run, so a failure can be repeated.
  Random::Seed(1);
  // Gives a number from 0 to one less than the bound. The bound must not be 0, which holds below:
  // three changes erase at most 57 characters, far fewer than the text has.
  auto any = [](size_t below) { return static_cast<size_t>(Random::Int(0, static_cast<int>(below))); };
  for (int i = 0; i < 300; i++) {
    auto mangled = text;
    for (size_t changes = 1 + any(3); changes > 0; changes--) {
      auto at = any(mangled.size());
      // The three kinds of change are equally likely: one third erases up to 19 characters, and
      // the rest is split evenly between copying a piece to another place and overwriting one
      // character. The characters to write are mostly those with a meaning in the files. The
      // highest index is the zero that ends the literal, so a zero byte can get in too.
      if (any(3) == 0)
        mangled.erase(at, any(20));
      else if (any(2) == 0)
        mangled.insert(at, mangled.substr(any(mangled.size()), any(20)));
      else
        mangled[at] = R"(<>"/{}=;. 09aZ)"[any(15)];
    }
    OwnContent content({{"models/Wrong.xml", mangled}});
    ErrorOf([] { ReadTemplate("Wrong").Spawn(); });  // the sanitizers check it, whether it is refused or not
  }
}

TEST(Scenes, LoadsAndUnloads) {
  OwnContent content(
      {{"scenes/Boot.xml", "<scene number='0'><Robot/><object name='Music' keep='true'/></scene>"},
       {"scenes/Shop.xml", "<scene number='2'><object name='Door'><object name='Bell'/></object></scene>"},
       {"scenes/Cafe.xml", "<scene><object name='Bar'/></scene>"},
       {"scenes/Wrong.xml", "<scene><object name='Bar' at='x'/></scene>"}});
  std::string events;
  Listener listener;
  listener.Listen(Scenes::OnLoaded,
                  [&](Scene* scene, bool isAdditional) { events += scene->Name + (isAdditional ? "+ " : " "); });
  listener.Listen(Scenes::OnActiveChanged, [&](Scene*, Scene* scene) { events += "->" + scene->Name + " "; });
  auto open = [] {
    std::string names;
    for (auto scene : Scenes::Open()) names += scene->Name + " ";
    return names;
  };

  // The first step loads the scene with number 0. The listeners were added after the start and
  // still hear of it, so nothing is loaded during the start itself.
  Program::Step(0.1);
  EXPECT_EQ(open(), "Boot ");
  EXPECT_EQ(Scenes::All().size(), 2u);
  // The reference does not keep its robot alive. It turns false when the scene is replaced below.
  Ref<Robot> robot = Scenes::FindFirst<Robot>();
  ASSERT_TRUE(robot);

  // With true the scene is added to the open ones, and the active scene stays the same. Without
  // it, the new scene replaces them.
  auto cafe = Scenes::Load("Cafe", true);
  EXPECT_EQ(open(), "Boot ") << "a load happens in the next frame";
  Program::Step(0.1);
  EXPECT_TRUE(cafe.IsDone());
  EXPECT_EQ(open(), "Boot Cafe ");
  EXPECT_EQ(Scenes::Active()->Name, "Boot");

  // One file has a mistake in it and the other does not exist. Both loads fail through their
  // results, and the step does not throw.
  auto wrong = Scenes::Load("Wrong"), missing = Scenes::Load("Missing");
  Program::Step(0.1);
  EXPECT_TRUE(wrong.HasFailed() && missing.HasFailed());
  EXPECT_EQ(open(), "Boot Cafe ") << "a wrong file changes nothing";

  Scenes::Load("Shop");
  Program::Step(0.1);
  EXPECT_EQ(open(), "Shop ");
  EXPECT_FALSE(robot);
  EXPECT_TRUE(Scenes::FindObject("Music")) << "kept";
  // An object deep inside a scene knows its scene as well, although "Bell" is a child of "Door".
  EXPECT_EQ(Scenes::FindObject("Bell")->InScene()->Name, "Shop");

  Scenes::Load("Cafe", true);
  Program::Step(0.1);
  // Shop is the active scene, so unloading it makes the remaining Cafe active.
  Scenes::Unload("Shop");
  Program::Step(0.1);
  EXPECT_EQ(open(), "Cafe ");
  EXPECT_FALSE(Scenes::FindObject("Bell"));
  // A replacing load reports the change of the active scene before the loaded scene. The
  // additional loads change no active scene, the failed ones report nothing, and the final
  // "->Cafe" comes from the unloading.
  EXPECT_EQ(events, "->Boot Boot Cafe+ ->Shop Shop Cafe+ ->Cafe ");
}

TEST(Camera, ProjectsPoints) {
  auto& object = SceneObject::Create("Camera");
  auto& camera = object.Add<Camera>();
  object.Tag = "Main";
  object.LocalPosition = {0, 40, -119};
  object.LocalRotation = FromDegrees({15, 0, 0});
  camera.FieldOfView = 35;
  EXPECT_EQ(Camera::Main(), &camera);
  // Perspective and flat projection must both pass the same checks.
  for (bool isFlat : {false, true}) {
    camera.IsFlat = isFlat;
    vec3 point(3, 5, 7);
    auto seen = camera.WorldToScreen(point);
    EXPECT_GT(seen.x, Screen::Size().x / 2) << "to the right";
    // The z of the screen point carries the depth, which is what makes the way back to the same
    // point possible.
    EXPECT_LT(glm::distance(camera.ScreenToWorld(seen), point), 0.01f);
    auto ray = camera.ScreenRay(vec2(seen));
    // The cross product is zero when the point lies on the line of the ray.
    EXPECT_LT(glm::length(glm::cross(point - ray.From, ray.Way)), 0.01f) << "the ray meets the point";
  }
  auto middle = camera.WorldToScreen(object.Position() + object.Forward() * 9.f);
  // A point 9 units straight ahead lands in the middle of the screen with a z of 9, so z is a
  // distance along the view and not a share of the depth range.
  EXPECT_LT(glm::distance(middle, vec3(Screen::Size() / 2.f, 9)), 0.01f);
  Program::Reset();
}
