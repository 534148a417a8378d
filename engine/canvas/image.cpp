namespace engine {

FIELDS(Image, Sprite, Fill, GradientTo)

void Image::Paint(Painter& painter) {}

}  // namespace engine
