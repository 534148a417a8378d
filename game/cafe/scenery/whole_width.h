#pragma once

// The height of the screen relative to a 9:16 screen of the same width; 1 for wider screens.
float TallnessOfScreen();

// The vertical field of view that shows as much from left to right as this one does on a 9:16 screen.
float FieldOfWholeWidth(float fieldOfView);

// Keeps the camera's horizontal view on tall screens, so that they only show more floor and sky.
class WholeWidth : public Component {
 public:
  void Created() override;
  void LateFrame() override;

 private:
  float _fieldOfView = 0;  // vertical, on a 9:16 screen
};
