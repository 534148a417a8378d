namespace engine {

void FrameSteps::FillLists() {}

}  // namespace engine
