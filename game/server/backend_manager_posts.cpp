#include "game/server/backend_manager.h"

Answer<> BackendManager::RefreshPosts(std::vector<PostKind> kinds) { return Given(); }

void BackendManager::ReceiveAllPostsAsync(PostReceiveCallback onComplete) {
  onComplete({false, "Receivable post not found"});
}

bool BackendManager::RemovePost(const std::string& id) {
  return std::erase_if(_posts, [&](auto& post) { return post->Id == id; }) > 0;
}
