#pragma once

#include <sys/resource.h>

#include <csignal>

// As long as it lives, no file can be written, not even the log. So check what has happened only afterwards.
class FullDisk {
 public:
  FullDisk() {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &_roomy);
    rlimit full{1, _roomy.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_roomy); }
  FullDisk(const FullDisk&) = delete;

 private:
  rlimit _roomy{};
};
