namespace engine {

void FrameSteps::TakeInput() {}

}  // namespace engine
