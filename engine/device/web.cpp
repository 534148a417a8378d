/*
 * Sends HTTP requests with libcurl on worker threads. Send copies its arguments into a task; there
 * Ask runs the blocking transfer and returns a reply whose Status stays 0 if the transfer failed.
 * Escape prepares text for use inside addresses and forms.
 */
#include <curl/curl.h>

namespace engine::Web {
namespace {

using Request = std::unique_ptr<CURL, void (*)(CURL*)>;
using HeaderList = std::unique_ptr<curl_slist, void (*)(curl_slist*)>;

// Curl calls this for each piece of the body; returning another number than it passed would abort
// the transfer.
size_t Append(char* data, size_t size, size_t count, std::string* body) {
  body->append(data, size * count);
  return size * count;
}

WebReply Ask(const std::string& method, const std::string& url, const std::string& body, const TextMap& headers,
             double timeout) {
  Request request(curl_easy_init(), curl_easy_cleanup);
  HeaderList list(nullptr, curl_slist_free_all);
  // The append returns the list's head, which is new for the first line, so ownership is given up
  // before and taken back after.
  auto add = [&](const std::string& line) { list.reset(curl_slist_append(list.release(), line.c_str())); };
  // To curl, "Name;" means a header without a value, while "Name:" would leave the header out.
  for (auto& [name, value] : headers) add(name + (value.empty() ? ";" : ": " + value));
  add("Expect:");  // do not ask the server first whether it accepts the body

  WebReply reply;
  char problem[CURL_ERROR_SIZE] = "";
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(request.get(), option, value); };
  set(CURLOPT_URL, url.c_str());
  set(CURLOPT_HTTPHEADER, list.get());
  if (method != "GET" && method != "POST") set(CURLOPT_CUSTOMREQUEST, method.c_str());
  if (!body.empty() || method == "POST") {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    set(CURLOPT_POSTFIELDS, body.data());
  }
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(timeout * 1000));
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  bool isSecret = curl_strnequal(url.c_str(), "https:", 6);  // then no redirect may leave https
  set(CURLOPT_REDIR_PROTOCOLS_STR, isSecret ? "https" : "http,https");
  set(CURLOPT_ERRORBUFFER, problem);
  set(CURLOPT_WRITEFUNCTION, Append);
  set(CURLOPT_WRITEDATA, &reply.Body);

  auto result = curl_easy_perform(request.get());
  long status = 0;
  curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
  if (result != CURLE_OK)
    reply.Error = *problem ? problem : curl_easy_strerror(result);
  else
    reply.Status = static_cast<int>(status);
  // From 400 on, an answer is an error too, but Status and Body are kept.
  if (reply.Status >= 400) reply.Error = fmt::format("the server answered {}", status);
  return reply;
}

}  // namespace

Answer<WebReply> Send(const std::string& method, const std::string& url, const std::string& body,
                      const TextMap& headers, double timeout) {
  static const auto isReady = curl_global_init(CURL_GLOBAL_DEFAULT);  // before any worker needs it
  (void)isReady;
  return OnWorker([=] { return Ask(method, url, body, headers, timeout); });
}

std::string Escape(const std::string& text) {
  constexpr std::string_view plain = "-._~";
  std::string escaped;
  // Bytes are taken as unsigned, as isalnum accepts no negative values. A space becomes %20, and
  // "é" in UTF-8 becomes %C3%A9.
  for (unsigned char c : text)
    escaped += std::isalnum(c) || plain.find(c) != plain.npos ? std::string(1, c) : fmt::format("%{:02X}", c);
  return escaped;
}

}  // namespace engine::Web
