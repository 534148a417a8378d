#pragma once

class Skill;

// Shows an effect on everything that a skill helps. For a manager's active skill, the skill camera looks at the first.
void CreateSkillEffects(const Skill& skill);

// Adds the effect of this particular skill to one object that it helps or brings.
void CreateOwnSkillEffect(const Skill& skill, SceneObject& target, float size = 1);
