/*
 * Scales and flips pictures of four bytes per pixel, and gives colour to their transparent pixels.
 * Scale first works out which old columns and rows each new one blends. For each new row it then
 * sums the old rows into one line, and gathers the new pixels from that line. Colours are
 * multiplied by their alpha while they are summed, and divided by it when they are stored.
 */
#include "engine/device/pixels.h"

namespace engine::Pixels {
namespace {

using Colour = float __attribute__((ext_vector_type(4)));
using Wholes = int32_t __attribute__((ext_vector_type(4)));
using Bytes = uint8_t __attribute__((ext_vector_type(4)));

// Weights the colour by its alpha, or transparent pixels would darken the edges.
Colour Weighed(const char* pixel) {
  Bytes bytes;
  std::memcpy(&bytes, pixel, sizeof bytes);
  auto colour = __builtin_convertvector(__builtin_convertvector(bytes, Wholes), Colour);
  return colour * Colour{colour.a, colour.a, colour.a, 1};
}

void Store(Colour weighed, char* pixel) {
  // Undoes the weighting, so the alpha must be above 0. The added half makes the cut to whole
  // numbers round to the nearest.
  Colour colour = weighed / Colour{weighed.a, weighed.a, weighed.a, 1} + 0.5f;
  auto bytes = __builtin_convertvector(__builtin_convertvector(colour, Wholes), Bytes);
  std::memcpy(pixel, &bytes, sizeof bytes);
}

// Which old pixels a new one is made of, and how much of each.
struct Share {
  int First = 0;
  std::vector<float> Weights;
};

// Each new pixel blends the old ones closer to its middle than `reach`, the nearest counting most.
// Shrinking 4 pixels to 2 gives a step and reach of 2; the first new middle is at 0.5, so pixels
// 0, 1 and 2 weigh 0.75, 0.75 and 0.25 before they are divided by their sum. When growing, the
// reach stays at 1, which blends neighbours.
std::vector<Share> SharesOf(int oldLength, float from, float length, int newLength) {
  float step = length / static_cast<float>(newLength), reach = std::max(1.f, step);
  std::vector<Share> shares(newLength);
  for (int i = 0; i < newLength; i++) {
    float middle = from + (static_cast<float>(i) + 0.5f) * step - 0.5f;
    int first = static_cast<int>(std::floor(middle - reach)) + 1,
        last = static_cast<int>(std::ceil(middle + reach)) - 1;
    // A part that extends past the edge repeats the pixels at the edge.
    first = std::clamp(first, 0, oldLength - 1);
    last = std::clamp(last, first, oldLength - 1);
    shares[i].First = first;
    shares[i].Weights.reserve(last - first + 1);
    float sum = 0;
    // The tiny minimum keeps the sum above 0 when the middle lies far outside and only an edge
    // pixel is left.
    for (int place = first; place <= last; place++)
      sum += shares[i].Weights.emplace_back(std::max(1e-4f, 1 - std::abs(static_cast<float>(place) - middle) / reach));
    for (auto& weight : shares[i].Weights) weight /= sum;
  }
  return shares;
}

}  // namespace

// Both new sizes must be above 0, since the first and last column are looked at; Cut makes sure of
// it.
std::string Scale(const std::string& pixels, int width, int height, const Rect& part, int newWidth, int newHeight) {
  auto columns = SharesOf(width, part.X, part.Width, newWidth), rows = SharesOf(height, part.Y, part.Height, newHeight);
  int left = columns.front().First, right = columns.back().First + static_cast<int>(columns.back().Weights.size());
  std::vector<Colour> line(width);  // of the old width, at the height of one new row
  std::string scaled(static_cast<size_t>(newWidth) * newHeight * 4, '\0');
  auto result = scaled.data();
  for (auto& row : rows) {
    std::ranges::fill(line, Colour(0));
    auto source = pixels.data() + static_cast<size_t>(row.First) * width * 4;
    for (float weight : row.Weights) {
      for (int x = left; x < right; x++) line[x] += Weighed(source + x * 4) * weight;
      source += width * 4;
    }
    for (auto& column : columns) {
      Colour sum = 0;
      for (int x = column.First; float weight : column.Weights) sum += line[x++] * weight;
      // Without any alpha there is no colour to recover, and the pixel stays clear, as all bytes
      // started at 0.
      if (sum.a > 0) Store(sum, result);
      result += 4;
    }
  }
  return scaled;
}

void SpreadColours(std::string& pixels, int width) {
  int count = static_cast<int>(pixels.size() / 4);
  for (int i = 0; i < count; i++) {
    if (pixels[i * 4 + 3] != 0) continue;
    for (int beside : {i - 1, i + 1, i - width, i + width})
      if (beside >= 0 && beside < count && pixels[beside * 4 + 3] != 0) {
        // The alpha stays 0, so a pixel filled here never becomes a source for another, and
        // colours spread by one pixel only.
        std::copy_n(&pixels[beside * 4], 3, &pixels[i * 4]);
        break;
      }
  }
}

std::string TurnOver(const std::string& pixels, int width) {
  std::string turned;
  turned.reserve(pixels.size());
  size_t row = static_cast<size_t>(width) * 4;
  // A row of 0 bytes would never bring `at` down, hence the second condition.
  for (size_t at = pixels.size(); at >= row && row > 0; at -= row) turned.append(pixels, at - row, row);
  return turned;
}

}  // namespace engine::Pixels
