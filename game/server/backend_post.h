#pragma once

#include "services/game_server.h"

#include "game/save/models/post.h"

// A post on the game server. Its id is the `inDate` of its row.
class BackendPost : public IBackendPost, public std::enable_shared_from_this<BackendPost> {
 public:
  PostKind PostType;

  void Receive(PostReceiveCallback onComplete) override;

 protected:
  BackendPost(PostKind kind, const Json& stored);
};

// From the operators, to all players.
class AdminPostPayload : public BackendPost {
 public:
  std::string Author;

  explicit AdminPostPayload(const Json& stored);
  bool IsRepeating() const;  // sent regularly
};

// For a coupon that the player has redeemed. It never expires.
class CouponPostPayload : public BackendPost {
 public:
  explicit CouponPostPayload(const Json& stored);
};
