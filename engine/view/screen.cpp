namespace engine {

void FrameSteps::Draw() {}

void Screen::OpenWindow() {}
void Screen::CloseWindow() {}
int Screen::FrameRate() { return 60; }
Picture Screen::Capture(Rect part) { return {}; }

}  // namespace engine
