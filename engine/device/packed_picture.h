#pragma once

namespace engine {

// A picture stored compactly, as runs of equal pixels. Drawn pictures have long runs.
class PackedPicture {
 public:
  PackedPicture() = default;
  explicit PackedPicture(const Picture& picture);
  Picture Unpacked() const;

 private:
  int _width = 0, _height = 0;
  std::vector<uint32_t> _pixels;  // one per run
  std::vector<uint8_t> _lengths;
};

}  // namespace engine
