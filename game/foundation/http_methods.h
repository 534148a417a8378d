#pragma once

struct TextureReply {
  std::string Error;  // empty if the picture has arrived
  Picture Texture;
};

// Web requests of the game. A scene holds the component with its time-out. An HTTP error code counts as an error, too.
class HTTPMethods : public Component {
 public:
  int TimeOut = 5;  // seconds

  static Ref<HTTPMethods> Instance();  // the one in the loaded scenes, or null; it is never created

  Answer<WebReply> GET(const std::string& uri);
  Answer<WebReply> POST(const std::string& uri, const TextMap& form);
  Answer<WebReply> POST(const std::string& uri, const std::string& json);
  Answer<WebReply> DELETE(const std::string& uri, const TextMap& headers = {});
  Answer<TextureReply> GetTexture(const std::string& uri);

 private:
  Answer<WebReply> Send(const std::string& method, const std::string& uri, const std::string& body = "",
                        const TextMap& headers = {});
};
