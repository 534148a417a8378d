namespace engine {

struct PictureData : AssetData {};

std::string Picture::Png() const { return ""; }

}  // namespace engine
