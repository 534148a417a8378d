/*
 * Packs a picture's four-byte pixels into two parallel arrays of colours and run lengths, and
 * fills them out again into a picture of the same size and bytes, so that a sprite comes back as
 * plain pixels.
 */
#include "engine/device/packed_picture.h"

namespace engine {

PackedPicture::PackedPicture(const Picture& picture) : _width(picture.Width()), _height(picture.Height()) {
  auto bytes = picture.Pixels();
  for (size_t i = 0; i < bytes.size(); i += sizeof(uint32_t)) {
    uint32_t pixel;
    std::memcpy(&pixel, &bytes[i], sizeof pixel);
    // A length is a single byte, so 300 equal pixels become two runs, of 255 and 45.
    if (_pixels.empty() || _pixels.back() != pixel || _lengths.back() == UINT8_MAX) {
      _pixels.push_back(pixel);
      _lengths.push_back(0);
    }
    _lengths.back()++;
  }
  _pixels.shrink_to_fit();
  _lengths.shrink_to_fit();
}

Picture PackedPicture::Unpacked() const {
  std::string bytes(static_cast<size_t>(_width) * _height * sizeof(uint32_t), '\0');
  auto next = reinterpret_cast<uint32_t*>(bytes.data());
  for (size_t run = 0; run < _pixels.size(); run++) next = std::fill_n(next, _lengths[run], _pixels[run]);
  return {_width, _height, std::move(bytes)};
}

}  // namespace engine
