#include "game/foundation/file_size_util.h"

namespace {
std::string Decimal(double number, int places) {
  auto text = fmt::format("{:.{}f}", number, places);
  if (Localization::LanguageCode() == "de") std::ranges::replace(text, '.', ',');
  return text;
}
}  // namespace

std::string FileSizeUtil::FormatFileSize(int64_t size) {
  constexpr int64_t Kilo = 1 << 10, Mega = 1 << 20, Giga = 1 << 30;
  if (size < Kilo) return fmt::format("{}B", size);
  if (size < Mega) return Decimal(double(size) / Kilo, 1) + "KB";
  if (size < Giga) return Decimal(double(size) / Mega, 1) + "MB";
  return Decimal(double(size) / Giga, 2) + "GB";
}
