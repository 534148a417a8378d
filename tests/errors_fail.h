#pragma once

// While this object exists, each logged error fails the test. `circumstances` can add what the test was doing.
class ErrorsFail {
 public:
  explicit ErrorsFail(std::function<std::string()> circumstances = {}) {
    _log.Listen(Log::OnWritten, [=](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) ADD_FAILURE() << text << (circumstances ? circumstances() : "");
    });
  }

 private:
  Listener _log;
};
