#pragma once

namespace engine {

// Plays the game as a finger would. The words of its lines serve scripts and tests:
//   wait 2 | await Home | press Home/PhoneButton | touch 270 480 | shot floor.png | expect Home/Coin 120
// A path names objects on the way to one, others may stand between them; the topmost canvas comes first. Where a name
// has blanks, `expect` takes the path in quotes. `await` waits until a finger can press the element. What cannot be
// done throws; scripts add the line.
class PlayScript {
 public:
  static SceneObject* Find(const std::string& path, bool all = false);  // an active one, unless all count
  static void Press(const std::string& path);  // through the same picking as a finger; on the floor in the next frames
  static bool CanPress(const std::string& path);
  static void Touch(vec2 point);                                         // screen pixels; plays in the next frames
  static void Expect(const std::string& path, const std::string& text);  // that a label at or below it shows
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
