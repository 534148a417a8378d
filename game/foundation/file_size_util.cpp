#include "game/foundation/file_size_util.h"

std::string FileSizeUtil::FormatFileSize(int64_t size) {
  constexpr int64_t kKilo = 1 << 10, kMega = 1 << 20, kGiga = 1 << 30;
  if (size < kKilo) return fmt::format("{}B", size);
  if (size < kMega) return fmt::format("{:.1f}KB", double(size) / kKilo);
  if (size < kGiga) return fmt::format("{:.1f}MB", double(size) / kMega);
  return fmt::format("{:.2f}GB", double(size) / kGiga);
}
