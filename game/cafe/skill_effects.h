#pragma once

class Skill;

// Shows on the cafe floor what a skill helps. For a manager's own skill the skill camera looks at the first of it.
void CreateSkillEffects(const Skill& skill);

// What only this manager's skill leaves, at one thing that it helps or brings.
void CreateOwnSkillEffect(const Skill& skill, SceneObject& target, float size = 1);
