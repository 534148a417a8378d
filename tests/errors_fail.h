#pragma once

// While it lives, each error in the log fails the test. `circumstances` may add what was being done.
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
