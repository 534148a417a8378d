/*
 * Collects secret texts and replaces them with stars, with one lock around both.
 */
#include "engine/core/secrets.h"

namespace engine::Secrets {
namespace {
std::mutex s_lock;  // worker threads log, too
std::set<std::string> s_texts;
}  // namespace

void Add(const std::string& text) {
  std::lock_guard guard(s_lock);
  // An empty text would be found at place 0 again and again, and Masked would never end.
  if (!text.empty()) s_texts.insert(text);
}

std::string Masked(std::string text) {
  std::lock_guard guard(s_lock);
  for (auto& secret : s_texts)
    for (auto place = text.find(secret); place != std::string::npos; place = text.find(secret))
      text.replace(place, secret.size(), "***");
  return text;
}

}  // namespace engine::Secrets
