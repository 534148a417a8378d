/*
 * Paints the stage in memory and copies what changed to the window's SDL surface. Paint takes the
 * changes from _picture, but starts over with the whole picture when the layout is new or the
 * window was exposed. Show then writes straight into the window or goes through _rows, which
 * allows another format or size, and returns the window parts that SDL must update.
 */
#include "engine/view/processor_painter.h"

namespace engine {

ProcessorPainter::ProcessorPainter(SDL_Window* window) : _window(window) {
  // Otherwise SDL may show it through a graphics card that the processor emulates.
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_AddEventWatch(TakeEvent, this);
}

// Needs the same pair as the constructor, or SDL would go on calling TakeEvent for a destroyed
// painter.
ProcessorPainter::~ProcessorPainter() { SDL_DelEventWatch(TakeEvent, this); }

int ProcessorPainter::TakeEvent(void* self, SDL_Event* event) {
  if (event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_EXPOSED)
    static_cast<ProcessorPainter*>(self)->_isLost = true;
  return 0;
}

// Whether the picture can be copied to the window unchanged.
bool ProcessorPainter::IsAlike(const SDL_Surface& window, const Layout& layout) {
  // A direct copy bypasses SDL's clipping, so the picture must end inside the window.
  auto end = layout.Place + layout.PlaceSize;
  return window.format->format == SDL_PIXELFORMAT_XRGB8888 && layout.PlaceSize == layout.Size && end.x <= window.w &&
         end.y <= window.h;
}

void ProcessorPainter::Paint(Stage& stage, const SDL_Rect& place, ivec2 size) {
  auto window = SDL_GetWindowSurface(_window);
  if (!window) return;
  _picture.Begin(size);
  stage.Paint(_picture);
  auto changes = _picture.End();

  Layout layout{{window->w, window->h}, {place.x, place.y}, {place.w, place.h}, size};
  bool isNew = std::exchange(_layout, layout) != layout || _isLost;
  _isLost = false;
  if (isNew) {
    _rows.reset(IsAlike(*window, layout)
                    ? nullptr
                    : SDL_CreateRGBSurfaceWithFormat(0, size.x, size.y, 32, SDL_PIXELFORMAT_XRGB8888));
    SDL_FillRect(window, nullptr, SDL_MapRGB(window->format, Stage::Night.R, Stage::Night.G, Stage::Night.B));
    changes = {{0, 0, float(size.x), float(size.y)}};
  }
  if (changes.empty()) return;
  auto shown = Show(changes, *window, place);
  // The borders around the picture were filled as well.
  if (isNew) shown = {{0, 0, window->w, window->h}};
  SDL_UpdateWindowSurfaceRects(_window, shown.data(), static_cast<int>(shown.size()));
}

// Returns the parts of the window that have changed.
std::vector<SDL_Rect> ProcessorPainter::Show(const std::vector<Rect>& changes, SDL_Surface& window,
                                             const SDL_Rect& place) {
  auto pixels = static_cast<char*>(window.pixels) + place.y * window.pitch + place.x * sizeof(uint32_t);
  for (auto& part : changes)
    _picture.Pixels().CopyForScreen(part, _rows ? _rows->pixels : pixels, _rows ? _rows->pitch : window.pitch);
  // Stretching blends neighbouring pixels, so the whole place is drawn again, however small the
  // changes.
  if (_rows && (_rows->w != place.w || _rows->h != place.h)) {
    auto whole = place;
    if (SDL_SoftStretchLinear(_rows.get(), nullptr, &window, &whole) != 0)
      SDL_BlitScaled(_rows.get(), nullptr, &window, &whole);
    return {place};
  }
  std::vector<SDL_Rect> shown;
  for (auto& part : changes) {
    // Y counts from the bottom in the picture and from the top in SDL: in a height of 960, a part
    // at 100 that is 50 high starts at row 810.
    SDL_Rect from{int(part.X), place.h - int(part.Y + part.Height), int(part.Width), int(part.Height)};
    SDL_Rect to{place.x + from.x, place.y + from.y, from.w, from.h};
    if (_rows) SDL_BlitSurface(_rows.get(), &from, &window, &to);
    // After a blit, SDL has already cut this rectangle to the window.
    shown.push_back(to);
  }
  return shown;
}

}  // namespace engine
