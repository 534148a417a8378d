namespace engine::Assets {

void Open(const std::string& contentFolder) {}

}  // namespace engine::Assets
