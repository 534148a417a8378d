/*
 * Scales an object between a hundredth of its size and its full size, and deactivates it once it
 * has shrunk.
 */
#include "game/progression/story/entrance.h"

void Entrance::Show(SceneObject& object, bool isShown) {
  constexpr float hidden = 0.01f;
  auto entrance = object.Get<Entrance>();
  if (!entrance) {
    entrance = &object.Add<Entrance>();
    // Measured only once, because later calls may find the object half shrunk.
    entrance->_size = object.LocalScale;
    if (isShown) object.LocalScale *= hidden;
  }
  if (isShown) object.SetActive(true);
  entrance->_growth.Stop();
  entrance->_growth = object.ScaleTo(entrance->_size * (isShown ? 1 : hidden), Seconds);
  if (isShown) return;
  entrance->_growth.OnEnd([object = Ref(object)] {
    if (object) object->SetActive(false);
  });
}
