#pragma once

namespace engine {

ENUM(LogLevel, Info, Warning, Error)

template <class... A>
class Event;

namespace Log {

void Write(LogLevel level, std::string text);
void SetLevel(LogLevel least);
extern Event<LogLevel, std::string> OnWritten;

template <class... A>
void Info(fmt::format_string<A...> pattern, A&&... values) {
  Write(LogLevel::Info, fmt::format(pattern, std::forward<A>(values)...));
}
template <class... A>
void Warning(fmt::format_string<A...> pattern, A&&... values) {
  Write(LogLevel::Warning, fmt::format(pattern, std::forward<A>(values)...));
}
template <class... A>
void Error(fmt::format_string<A...> pattern, A&&... values) {
  Write(LogLevel::Error, fmt::format(pattern, std::forward<A>(values)...));
}

// Runs code at the edge of the engine (a hook, a handler, a command), and logs any exception with the name of the
// place.
void Caught(std::string_view place);
template <class F>
void Guard(std::string_view place, F&& edge) {
  try {
    edge();
  } catch (...) {
    Caught(place);
  }
}
std::string TextOf(const std::exception_ptr& error);

}  // namespace Log
}  // namespace engine
