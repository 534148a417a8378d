/*
 * A component whose one method ends the program when called.
 */
#pragma once

class ApplicationQuitButton : public Component {
 public:
  void QuitApp() { Program::Quit(); }
};
