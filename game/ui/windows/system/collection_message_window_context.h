#pragma once

class Skill;

// Announces completed collections, one after the other.
class CollectionMessageWindowContext : public Context {
 public:
  static void EnqueueCollectionSkill(const std::shared_ptr<Skill>& skill) {}
};
