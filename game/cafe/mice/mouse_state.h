/*
 * Lists the states of a mouse; their names also select animations and props, so renaming one
 * affects both.
 */
#pragma once

ENUM(MouseState, Idle, Move, QueueRation, Rationing, ReadyPut, PuttingIngredient, Clicking, Resting, SpellSkill, Angry,
     Tumble, Lazy, Special)
