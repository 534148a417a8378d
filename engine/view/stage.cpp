/*
 * Paints cameras and canvases interleaved by their Order, and keeps one WorldPainter per camera
 * from one call to the next.
 */
#include "engine/view/stage.h"

#include "engine/view/flat_painter.h"

namespace engine {

void Stage::Paint(PaintTarget& target) {
  auto cameras = Camera::All();
  // Drops the painters of cameras that are no longer listed, so no key outlives its camera for
  // long.
  std::erase_if(_worlds, [&](auto& world) { return !std::ranges::count(cameras, world.first); });
  auto toTarget = glm::scale(glm::mat4(1), vec3(target.Size() / Screen::Size(), 1));
  auto camera = cameras.begin();
  // `camera` moves on across the calls, so each camera is painted once.
  auto paintCameras = [&](int upTo) {
    for (; camera != cameras.end() && (*camera)->Order <= upTo; camera++)
      _worlds[*camera].Paint(**camera, target, camera == cameras.begin());
  };
  for (auto canvas : Canvas::All()) {
    if (canvas->IsInWorld) continue;
    paintCameras(canvas->Order);
    canvas->Elements();  // this also places the canvas itself
    FlatPainter(target).PaintCanvas(*canvas, toTarget * canvas->Object().Matrix());
  }
  // The cameras above the last canvas.
  paintCameras(INT_MAX);
}

void Stage::Paint(const Camera& camera, PaintTarget& target) {
  _worlds[&camera].Paint(camera, target, camera.Sees.IsEmpty());
}

}  // namespace engine
