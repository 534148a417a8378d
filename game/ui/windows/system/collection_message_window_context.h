#pragma once

#include "game/ui/window_context.h"

class Skill;

// Announces completed collections one after the other, while the home screen of a cafe or of the roastery is on top.
class CollectionMessageWindowContext : public WindowContext {
 public:
  Property<std::string> CollectionName;
  Property<std::string> SkillDescription;
  Property<float> MessageAlpha;
  Property<vec3> MessagePosition;  // from its place in the layout

  void Initialize() override;
  void Dispose() override;
  void EnqueueCollectionSkill(std::shared_ptr<Skill> skill);

 private:
  void ShowPendingCollectionSkills();
  Task<> ShowAndFade();

  std::deque<std::shared_ptr<Skill>> _pendingSkills;
  bool _isSkillMessageShowing = false;
};
