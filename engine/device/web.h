#pragma once

namespace engine {

struct WebReply {
  int Status = 0;  // 0: no answer came; Error tells why
  std::string Body, Error;
};

namespace Web {
Answer<WebReply> Send(const std::string& method, const std::string& url, const std::string& body = "",
                      const TextMap& headers = {}, double timeout = 10);
std::string Escape(const std::string& text);  // for addresses and forms
}  // namespace Web

}  // namespace engine
