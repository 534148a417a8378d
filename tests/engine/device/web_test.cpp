/*
 * Sends real requests to a small server inside the test. It answers with the request it received,
 * so the body of a reply shows what was sent: method, path, headers and content. Wait blocks until
 * the reply or the error is there.
 */
#include "tests/engine/device/echo_server.h"

#include <gtest/gtest.h>

TEST(Web, SendsAndReceives) {
  EchoServer server;
  auto posted = Web::Send("POST", server.Url + "/a", "x=1", {{"Content-Type", "text/json"}}).Wait();
  EXPECT_EQ(posted.Status, 200);
  EXPECT_TRUE(posted.Body.starts_with("POST /a HTTP/1.1")) << posted.Body;
  EXPECT_NE(posted.Body.find("Content-Type: text/json"), std::string::npos);
  EXPECT_TRUE(posted.Body.ends_with("\r\n\r\nx=1"));
  EXPECT_TRUE(Web::Send("DELETE", server.Url + "/b").Wait().Body.starts_with("DELETE /b"));
  // The redirect is followed without the caller's help, so the echoed request is already the one
  // to the new path.
  EXPECT_TRUE(Web::Send("GET", server.Url + "/moved").Wait().Body.starts_with("GET /new"));
  // The ü is two bytes in UTF-8, C3 and BC, and each is escaped on its own.
  EXPECT_EQ(Web::Escape("a b&ü"), "a%20b%26%C3%BC");
}

TEST(Web, ReportsErrors) {
  EchoServer server;
  auto missing = Web::Send("GET", server.Url + "/missing").Wait();
  EXPECT_EQ(missing.Status, 404);
  EXPECT_NE(missing.Error, "");
  // Where no HTTP answer is accepted, the status is 0 and the error says why. The 404 above
  // differs: it is an answer, so it keeps its status and has an error as well.
  for (auto url : {server.Url + "/silent", server.Url + "/trap", std::string("file:///etc/hostname"),
                   std::string("http://127.0.0.1:1")}) {
    auto reply = Web::Send("GET", url, "", {}, 0.2).Wait();
    EXPECT_EQ(reply.Status, 0) << url;
    EXPECT_NE(reply.Error, "") << url;
  }
}

TEST(Web, ARedirectToAnotherHostDropsTheAuthorization) {
  EchoServer server;
  TextMap headers = {{"Authorization", "Bearer token"}};
  // On the same host the token must arrive. This also proves that the server echoes it, so that
  // its absence below is due to the other host.
  EXPECT_NE(Web::Send("GET", server.Url + "/moved", "", headers).Wait().Body.find("token"), std::string::npos);
  auto away = Web::Send("GET", server.Url + "/away", "", headers).Wait();
  EXPECT_TRUE(away.Body.starts_with("GET /new")) << away.Error;
  EXPECT_EQ(away.Body.find("token"), std::string::npos);
}
