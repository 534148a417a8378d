#pragma once

namespace engine {

// A picture that is kept for later in little room: as runs of equal pixels. What is drawn has long ones.
class PackedPicture {
 public:
  PackedPicture() = default;
  explicit PackedPicture(const Picture& picture);
  Picture Unpacked() const;

 private:
  int _width = 0, _height = 0;
  std::vector<uint32_t> _pixels;  // one of each run
  std::vector<uint8_t> _lengths;
};

}  // namespace engine
