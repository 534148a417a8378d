namespace engine {

void Preferences::Open(const std::string& folder) {}
void Preferences::Close() {}
void FrameSteps::SavePreferences() {}

}  // namespace engine
