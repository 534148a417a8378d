#pragma once

// The first sign-in of a designer. The browser asks for consent and brings the answer to a port of this machine, which
// is open for as long as this object lives.
class GoogleAuthorizationHelper {
 public:
  explicit GoogleAuthorizationHelper(int port);  // 0: any that is free
  ~GoogleAuthorizationHelper();

  std::string RedirectAddress() const;
  std::string ConsentAddress(const std::string& clientId) const;  // to be opened in a browser
  // Waits until the browser has come back. It is the code that the service changes into tokens, as it stands in the
  // address. Throws when the designer has refused.
  std::string WaitForCode() const;

 private:
  int _listener = -1;
  std::string _state;  // only who knows it brings the answer to our question
};
