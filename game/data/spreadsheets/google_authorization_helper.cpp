/*
 * Acts as a tiny web server for one sign-in. The constructor opens a port and picks a random
 * state, ConsentAddress puts both into the link for the browser, and WaitForCode answers
 * connections until one brings the same state back. The port must be open before the link is
 * built, because the link contains its number.
 */
#include "game/data/spreadsheets/google_authorization_helper.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>

namespace {
const std::string ConsentPage = "https://accounts.google.com/o/oauth2/v2/auth";
const std::string ReadingOfSheets = "https://www.googleapis.com/auth/spreadsheets.readonly";

std::string RandomText() {
  // Four numbers of eight hexadecimal digits each make a text of 32, which needs no escaping in an
  // address.
  std::random_device source;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", source(), source(), source(), source());
}

// Returns the first line of a request. Reads all of it, or the browser shows no answer. Some connections send nothing.
std::string ReadRequest(int browser) {
  constexpr size_t longest = 16384;
  // Limits each wait for data to two seconds. A silent connection then gives an empty line instead
  // of blocking the real answer.
  timeval patience{.tv_sec = 2};
  setsockopt(browser, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  std::string request;
  // Reads letter by letter to stop exactly at the empty line that ends the headers; waiting for
  // more would only run into the time limit.
  for (char letter; request.size() < longest && recv(browser, &letter, 1, 0) == 1;) {
    request += letter;
    if (request.ends_with("\r\n\r\n")) break;
  }
  return request.substr(0, request.find('\r'));
}

// From a line such as "GET /?state=1&code=2 HTTP/1.1".
std::string Parameter(const std::string& request, const std::string& name) {
  // Cuts off the HTTP version, which would otherwise become part of the last parameter.
  auto address = request.substr(0, request.rfind(' '));
  // The mark before the name makes it match as a whole: "code" is not found within "xcode=1".
  for (auto mark : {'?', '&'})
    if (auto place = address.find(mark + name + '='); place != std::string::npos) {
      // Skips the mark, the name and the equals sign. If no & follows, the length is larger than
      // what remains, and substr stops at the end of the address.
      auto begin = place + name.size() + 2;
      return address.substr(begin, address.find('&', begin) - begin);
    }
  return "";
}

void Reply(int browser, const std::string& status, const std::string& heading) {
  auto page = fmt::format("<h1>{}</h1>", heading);
  auto reply =
      fmt::format("HTTP/1.1 {}\r\nContent-Type: text/html\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", status,
                  page.size(), page);
  // Without this flag, a browser that has already closed the connection would end the whole
  // program with SIGPIPE.
  send(browser, reply.data(), reply.size(), MSG_NOSIGNAL);
}
}  // namespace

GoogleAuthorizationHelper::GoogleAuthorizationHelper(int port) : _state(RandomText()) {
  _listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // Lets a second run use the same port at once, while connections of the previous run are still
  // fading out in the system.
  int isReused = 1;
  setsockopt(_listener, SOL_SOCKET, SO_REUSEADDR, &isReused, sizeof isReused);
  // Binds to the loopback address, so other machines cannot connect.
  sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  if (bind(_listener, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0 && listen(_listener, 4) == 0) return;
  // The text is made before close, which may overwrite errno. The socket is closed by hand because
  // the destructor does not run when a constructor throws.
  auto error = fmt::format("cannot listen to port {}: {}", port, std::strerror(errno));
  close(_listener);
  throw std::runtime_error(error);
}

GoogleAuthorizationHelper::~GoogleAuthorizationHelper() { close(_listener); }

std::string GoogleAuthorizationHelper::RedirectAddress() const {
  sockaddr_in place{};
  socklen_t size = sizeof place;
  // Asks the system for the actual port, since a port of 0 lets the system choose one.
  getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size);
  return fmt::format("http://127.0.0.1:{}", ntohs(place.sin_port));
}

std::string GoogleAuthorizationHelper::ConsentAddress(const std::string& clientId) const {
  // Offline access together with the consent prompt makes the service return a refresh token, even
  // if the designer has agreed before.
  return fmt::format(
      "{}?response_type=code&access_type=offline&prompt=consent&client_id={}&redirect_uri={}&scope={}&state={}",
      ConsentPage, Web::Escape(clientId), Web::Escape(RedirectAddress()), Web::Escape(ReadingOfSheets), _state);
}

// Browsers also send requests of their own, such as for an icon. These lack the state, get a 404,
// and the wait goes on.
std::string GoogleAuthorizationHelper::WaitForCode() const {
  for (;;) {
    int browser = accept(_listener, nullptr, nullptr);
    if (browser < 0) throw std::runtime_error(fmt::format("the browser cannot come back: {}", std::strerror(errno)));
    auto request = ReadRequest(browser);
    bool isOurs = Parameter(request, "state") == _state;
    auto code = Parameter(request, "code");
    if (!isOurs)
      Reply(browser, "404 Not Found", "There is nothing here.");
    else if (code.empty())
      Reply(browser, "200 OK", "The spreadsheets stay closed. You may close this window.");
    else
      Reply(browser, "200 OK", "The spreadsheets and the editor are now linked. You may close this window.");
    // The browser has its answer and the connection is closed before a refusal is thrown, so the
    // designer sees a page in either case.
    close(browser);
    if (isOurs && code.empty()) throw std::runtime_error("the spreadsheets may not be read");
    if (isOurs) return code;
  }
}
