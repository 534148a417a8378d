#include "engine/device/pixels.h"

namespace engine::Pixels {
namespace {

// Which old places a new one is made of, and how much of each.
struct Share {
  int First = 0;
  std::vector<float> Weights;
};

std::vector<Share> SharesOf(int oldLength, float from, float length, int newLength) {
  float step = length / static_cast<float>(newLength), reach = std::max(1.f, step);
  std::vector<Share> shares(newLength);
  for (int i = 0; i < newLength; i++) {
    float middle = from + (static_cast<float>(i) + 0.5f) * step - 0.5f;
    int first = static_cast<int>(std::floor(middle - reach)) + 1,
        last = static_cast<int>(std::ceil(middle + reach)) - 1;
    first = std::clamp(first, 0, oldLength - 1);
    last = std::clamp(last, first, oldLength - 1);
    shares[i].First = first;
    float sum = 0;
    for (int place = first; place <= last; place++)
      sum += shares[i].Weights.emplace_back(std::max(1e-4f, 1 - std::abs(static_cast<float>(place) - middle) / reach));
    for (auto& weight : shares[i].Weights) weight /= sum;
  }
  return shares;
}

}  // namespace

std::string Scale(const std::string& pixels, int width, int height, const Rect& part, int newWidth, int newHeight) {
  auto columns = SharesOf(width, part.X, part.Width, newWidth), rows = SharesOf(height, part.Y, part.Height, newHeight);
  // Colours count by their alpha, or clear pixels would darken the rims.
  std::vector<vec4> narrowed(static_cast<size_t>(newWidth) * height);
  for (int y = rows.front().First; y < height; y++)
    for (int x = 0; x < newWidth; x++) {
      vec4 sum(0);
      auto pixel = reinterpret_cast<const uint8_t*>(pixels.data()) + (size_t(y) * width + columns[x].First) * 4;
      for (float weight : columns[x].Weights) {
        float alpha = static_cast<float>(pixel[3]) * weight;
        sum += vec4(pixel[0] * alpha, pixel[1] * alpha, pixel[2] * alpha, alpha);
        pixel += 4;
      }
      narrowed[size_t(y) * newWidth + x] = sum;
    }
  std::string scaled(static_cast<size_t>(newWidth) * newHeight * 4, '\0');
  auto result = reinterpret_cast<uint8_t*>(scaled.data());
  for (int y = 0; y < newHeight; y++)
    for (int x = 0; x < newWidth; x++, result += 4) {
      vec4 sum(0);
      int row = rows[y].First;
      for (float weight : rows[y].Weights) sum += narrowed[size_t(row++) * newWidth + x] * weight;
      if (sum.a <= 0) continue;
      for (int i = 0; i < 3; i++) result[i] = static_cast<uint8_t>(sum[i] / sum.a + 0.5f);
      result[3] = static_cast<uint8_t>(sum.a + 0.5f);
    }
  return scaled;
}

void SpreadColours(std::string& pixels, int width) {
  int count = static_cast<int>(pixels.size() / 4);
  for (int i = 0; i < count; i++) {
    if (pixels[i * 4 + 3] != 0) continue;
    for (int beside : {i - 1, i + 1, i - width, i + width})
      if (beside >= 0 && beside < count && pixels[beside * 4 + 3] != 0) {
        std::copy_n(&pixels[beside * 4], 3, &pixels[i * 4]);
        break;
      }
  }
}

std::string TurnOver(const std::string& pixels, int width) {
  std::string turned;
  turned.reserve(pixels.size());
  size_t row = static_cast<size_t>(width) * 4;
  for (size_t at = pixels.size(); at >= row && row > 0; at -= row) turned.append(pixels, at - row, row);
  return turned;
}

}  // namespace engine::Pixels
