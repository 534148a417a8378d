#pragma once

// The first sign-in of a designer. The browser asks for consent and sends the answer to a port of this machine, which
// is open as long as this object exists.
class GoogleAuthorizationHelper {
 public:
  explicit GoogleAuthorizationHelper(int port);  // 0: any free port
  ~GoogleAuthorizationHelper();

  std::string RedirectAddress() const;
  std::string ConsentAddress(const std::string& clientId) const;  // to be opened in a browser
  // Waits for the browser's answer, and returns the code that the service exchanges for tokens, as it is in the
  // address. Throws if the designer has refused.
  std::string WaitForCode() const;

 private:
  int _listener = -1;
  std::string _state;  // proves that an answer belongs to our request
};
