namespace engine {

void FrameSteps::Draw() {}

static ivec2 s_size(540, 960);
vec2 Screen::Size() { return s_size; }
void Screen::SetSize(int width, int height) { s_size = {width, height}; }

void Screen::OpenWindow() {}
void Screen::CloseWindow() {}
bool Screen::HasWindow() { return false; }
int Screen::FrameRate() { return 60; }
Picture Screen::Capture(Rect part) { return {}; }

}  // namespace engine
