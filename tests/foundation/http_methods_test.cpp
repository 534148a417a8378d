/*
 * Sends requests to a local server that returns them as text, so the tests can check the method,
 * headers and body that really went out.
 */
#include "game/foundation/http_methods.h"

#include "tests/engine/device/echo_server.h"
#include "tests/foundation/foundation_test.h"

namespace {

using HTTPMethodsTest = FoundationTest;

TEST_F(HTTPMethodsTest, SendsFormsJsonAndHeaders) {
  // There is no instance until the component has been added to an object.
  EXPECT_FALSE(HTTPMethods::Instance());
  AddObject<HTTPMethods>();
  auto web = HTTPMethods::Instance();
  EchoServer server;
  EXPECT_TRUE(web->GET(server.Url + "/a").Wait().Body.starts_with("GET /a"));
  auto form = web->POST(server.Url, {{"a", "1"}, {"b", "2&c=3"}}).Wait().Body;
  // The & and = inside a value must be escaped, or 2&c=3 would arrive as two fields.
  EXPECT_TRUE(form.ends_with("\r\n\r\na=1&b=2%26c%3D3")) << form;
  EXPECT_NE(form.find("Content-Type: application/x-www-form-urlencoded\r\n"), std::string::npos);
  auto json = web->POST(server.Url, "{}").Wait().Body;
  EXPECT_NE(json.find("Content-Type: application/json\r\n"), std::string::npos);
  auto deleted = web->DELETE(server.Url, {{"Token", "7"}}).Wait().Body;
  EXPECT_TRUE(deleted.starts_with("DELETE") && deleted.find("Token: 7\r\n") != std::string::npos) << deleted;
}

TEST_F(HTTPMethodsTest, ReportsWhyAPictureFailed) {
  auto& web = AddObject<HTTPMethods>();
  EchoServer server;
  for (auto path : {"/text", "/missing"}) {
    // Either path must end in a finished reply with a reason and no picture, not in an exception.
    auto reply = Finished(web.GetTexture(server.Url + path));
    EXPECT_FALSE(reply.Texture);
    EXPECT_NE(reply.Error, "");
  }
}

}  // namespace
