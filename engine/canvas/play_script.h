#pragma once

namespace engine {

// Plays the game as a finger would. The words of its lines serve scripts and tests:
//   wait 2 | press Home/PhoneButton | touch 270 480 | shot floor.png | expect Home/Coin 120
// What cannot be done throws; scripts add the line.
class PlayScript {
 public:
  static void Press(const std::string& path);          // through the same picking as a finger
  static void Touch(vec2 point);                       // screen pixels
  static std::string TextAt(const std::string& path);  // what the labels at and below it show
  static void Shot(const std::string& file);

  explicit PlayScript(const std::string& file);
  bool Step(double seconds);  // does what is due after this much time; false at the end

 private:
  struct Line {
    int Number;
    std::string Word, Rest;
  };
  std::vector<Line> _lines;
  size_t _next = 0;
  double _waiting = 0;
};

}  // namespace engine
