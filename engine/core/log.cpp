/*
 * Masks secrets in each text, prints it to stderr if its level reaches the threshold, and raises
 * OnWritten. The threshold governs only the printing, so listeners also get the quieter levels.
 * Other threads post the event through OnMain, so handlers run on the main thread.
 */
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>

#include "engine/core/secrets.h"

namespace engine::Log {
namespace {
std::atomic<LogLevel> s_least = LogLevel::Info;
const std::thread::id MainThread = std::this_thread::get_id();

spdlog::logger& Output() {
  static auto logger = [] {
    auto made = spdlog::stderr_logger_mt("mugwell");
    made->set_pattern("%H:%M:%S %L %v");
    return made;
  }();
  return *logger;
}
}  // namespace

Event<LogLevel, std::string> OnWritten;

void Write(LogLevel level, std::string text) {
  text = Secrets::Masked(std::move(text));
  if (level >= s_least) {
    // Indexed by LogLevel, so the order must match that enum.
    static constexpr spdlog::level::level_enum levels[] = {spdlog::level::info, spdlog::level::warn,
                                                           spdlog::level::err};
    // Passed as a value, so braces in the text are not read as a pattern.
    Output().log(levels[static_cast<int>(level)], "{}", text);
  }
  if (std::this_thread::get_id() == MainThread)
    OnWritten.Raise(level, text);
  else
    OnMain([=] { OnWritten.Raise(level, text); });
}

void SetLevel(LogLevel least) { s_least = least; }

std::string TextOf(const std::exception_ptr& error) {
  try {
    if (error) std::rethrow_exception(error);
  } catch (const std::exception& exception) {
    return exception.what();
  } catch (...) {
    return "unknown failure";
  }
  return "";
}

// Call it inside a catch block; elsewhere there is no current exception and the text is empty.
void Caught(std::string_view place) { Error("[{}] {}", place, TextOf(std::current_exception())); }

}  // namespace engine::Log
