/*
 * Sends web requests through one private method, `Send`, which adds the component's time-out.
 * Forms and JSON become text bodies with the matching content type, and a picture is a GET whose
 * answer a coroutine decodes.
 */
#include "game/foundation/http_methods.h"

FIELDS(HTTPMethods, TimeOut)

namespace {

std::string FormText(const TextMap& form) {
  std::vector<std::string> pairs;
  // Keys and values are escaped, so that a & or = inside one of them is not read as a separator
  // between pairs.
  for (auto& [key, value] : form) pairs.push_back(Web::Escape(key) + "=" + Web::Escape(value));
  return fmt::format("{}", fmt::join(pairs, "&"));
}

Task<TextureReply> DecodePicture(Answer<WebReply> answer) {
  WebReply reply = co_await answer;
  // A failed request passes its error on with an empty picture, and nothing is decoded.
  if (!reply.Error.empty()) co_return TextureReply{reply.Error, {}};
  Picture picture = Picture::Decode(reply.Body);
  co_return TextureReply{picture ? "" : "The answer is no picture", picture};
}

}  // namespace

Ref<HTTPMethods> HTTPMethods::Instance() {
  static const Static<Ref<HTTPMethods>> s_instance;
  // The search is repeated at each call while the reference is null, so a component that arrives
  // with a later scene is still found.
  if (!*s_instance) *s_instance = Scenes::FindFirst<HTTPMethods>();
  return *s_instance;
}

Answer<WebReply> HTTPMethods::GET(const std::string& uri) { return Send("GET", uri); }
Answer<WebReply> HTTPMethods::POST(const std::string& uri, const TextMap& form) {
  return Send("POST", uri, FormText(form), {{"Content-Type", "application/x-www-form-urlencoded"}});
}
Answer<WebReply> HTTPMethods::POST(const std::string& uri, const std::string& json) {
  return Send("POST", uri, json, {{"Content-Type", "application/json"}});
}
Answer<WebReply> HTTPMethods::DELETE(const std::string& uri, const TextMap& headers) {
  TextMap all{{"Content-Type", "text/json"}};
  // The caller's headers are written last, so a Content-Type among them replaces the default
  // above.
  for (auto& [key, value] : headers) all[key] = value;
  return Send("DELETE", uri, "", all);
}
Answer<TextureReply> HTTPMethods::GetTexture(const std::string& uri) { return Begin(DecodePicture(GET(uri))); }

Answer<WebReply> HTTPMethods::Send(const std::string& method, const std::string& uri, const std::string& body,
                                   const TextMap& headers) {
  return Web::Send(method, uri, body, headers, TimeOut);
}
