#pragma once

// How much higher the screen is than one of 9 to 16 that is as wide. A wider one counts as that one.
float TallnessOfScreen();

// Lets its camera see as much from left to right on a tall screen as on a usual one: only floor and sky are added.
class WholeWidth : public Component {
 public:
  void Created() override;
  void LateFrame() override;

 private:
  float _fieldOfView = 0;  // from top to bottom, on a usual screen
};
