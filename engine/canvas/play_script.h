#pragma once

namespace engine {

// Plays the game as a finger would. Scripts and tests use these commands:
//   wait 2 | await Home | press Home/PhoneButton | touch 270 480 | shot floor.png | expect Home/Coin 120
// A path names some of the objects on the way to an element, in order; others may be in between. The topmost canvas is
// searched first. If a name has blanks, `expect` takes the path in quotes. `await` waits until a finger can press the
// element. A command that cannot be carried out throws; scripts add the line number.
class PlayScript {
 public:
  static SceneObject* Find(const std::string& path, bool all = false);  // only active objects, unless `all` is set
  // Finds its target as a finger would; on the floor, takes the next few frames.
  static void Press(const std::string& path);
  static bool CanPress(const std::string& path);
  static void Touch(vec2 point);  // screen pixels; plays in the next frames
  // Throws unless a label at or below it shows the text.
  static void Expect(const std::string& path, const std::string& text);
  static void Shot(const std::string& file);

  explicit PlayScript(const std::string& file);
  bool Step(double seconds);  // does what is due after this much time; false at the end

 private:
  struct Line {
    int Number;
    std::string Word, Rest;
  };
  void Play(const Line& line);
  std::vector<Line> _lines;
  size_t _next = 0;
  double _waiting = 0, _awaited = 0;  // seconds
};

}  // namespace engine
