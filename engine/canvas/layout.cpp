namespace engine {

void FrameSteps::LayOut() {}

}  // namespace engine
