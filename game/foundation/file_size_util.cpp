/*
 * Turns a byte count into a short text: the unit changes at powers of 1024, so 1536 becomes 1.5KB,
 * with the decimal sign of the player's language.
 */
#include "game/foundation/file_size_util.h"

#include "game/foundation/localize_extensions.h"

using LocalizeExtensions::WithDecimalSign;

std::string FileSizeUtil::FormatFileSize(int64_t size) {
  constexpr int64_t Kilo = 1 << 10, Mega = 1 << 20, Giga = 1 << 30;
  if (size < Kilo) return fmt::format("{}B", size);
  if (size < Mega) return WithDecimalSign(fmt::format("{:.1f}KB", double(size) / Kilo));
  if (size < Giga) return WithDecimalSign(fmt::format("{:.1f}MB", double(size) / Mega));
  return WithDecimalSign(fmt::format("{:.2f}GB", double(size) / Giga));
}
