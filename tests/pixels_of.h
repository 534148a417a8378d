/*
 * Shoots the scene with and without the object and counts the pixels that differ; the object ends
 * up active in any case.
 */
#pragma once

// How many pixels of an object are visible.
inline int PixelsOf(SceneObject& object, const Camera& camera) {
  constexpr int width = 300;
  auto with = camera.Shoot(width, width).Pixels();
  object.SetActive(false);
  auto without = camera.Shoot(width, width).Pixels();
  object.SetActive(true);
  int count = 0;
  for (size_t pixel = 0; pixel < with.size(); pixel += 4) count += with.compare(pixel, 4, without, pixel, 4) != 0;
  return count;
}
