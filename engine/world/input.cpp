/*
 * Gathers SDL events and fed input, and turns them into one consistent set of touches, strokes and
 * wheel steps per frame. The event handlers and Feed functions queue into Next; BeginFrame then
 * moves to Now what this frame may show, and the reading functions answer from there. The pointer
 * is the exception: it is not queued, but changes at once. TakeInput should run once per frame,
 * because each run replaces the strokes and wheel steps of the run before and moves every touch on
 * by at most one phase.
 */
#include <SDL2/SDL.h>

#include "engine/canvas/fingers.h"
#include "engine/view/pace.h"

namespace engine {
namespace {

struct Deeds {
  std::vector<Touch> Touches;
  std::vector<Stroke> Strokes;
  float Wheel = 0;
};
struct InputState {
  Deeds Now, Next;  // in Next, one finger may have several touches, each waiting for its frame
  vec2 Pointer{0};
};
Static<InputState> s_input;

Touch* FindFinger(std::vector<Touch>& touches, int finger) {
  auto found = std::ranges::find(touches, finger, &Touch::Finger);
  return found == touches.end() ? nullptr : &*found;
}

// A window of other proportions has dark bars beside the screen.
bool IsOnScreen(vec2 place) { return place == glm::clamp(place, vec2(0), Screen::Size()); }

// A touch that is over stays listed for one frame, so that readers can see its end; the next
// BeginFrame erases it.
bool IsOver(const Touch& touch) { return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled; }

// Takes a fed touch into this frame. Returns false if it has to wait because its finger has already done something in
// this frame. A drag may leave the screen, but no touch begins beside it.
bool Take(const Touch& fed, std::vector<Touch>& touches) {
  auto known = FindFinger(touches, fed.Finger);
  if (fed.Phase == TouchPhase::Began) {
    if (!IsOnScreen(fed.Position)) return true;
    // A finger that is already down cannot begin again, so that event is dropped. If the finger
    // began or ended in this very frame, the new touch waits instead. A quick double tap (Began,
    // Ended, Began, Ended) is thus spread over four frames.
    if (known) return known->Phase == TouchPhase::Moved || known->Phase == TouchPhase::Stationary;
    // Fingers that end in this same frame no longer count as down, so the one that follows them is
    // first again.
    bool isFirst = std::ranges::all_of(touches, IsOver);
    touches.push_back({.Finger = fed.Finger, .Phase = fed.Phase, .Position = fed.Position, .IsFirst = isFirst});
    return true;
  }
  if (!known) return true;  // its finger is not being tracked
  // Moves of one frame are merged: from x = 10, moves to 14 and 19 leave a Delta of 9. An end
  // after a move waits, so that the movement is seen before the touch is over.
  if (known->Phase != TouchPhase::Stationary && !(known->Phase == TouchPhase::Moved && fed.Phase == TouchPhase::Moved))
    return false;
  known->Phase = fed.Phase;
  known->Delta += fed.Position - known->Position;
  known->Position = fed.Position;
  return true;
}

void BeginFrame() {
  auto& [now, next, pointer] = *s_input;
  auto touches = std::move(now.Touches);
  std::erase_if(touches, IsOver);
  for (auto& touch : touches) {
    // A finger that is held still sends no events, so it counts as resting unless Take finds
    // something new for it.
    touch.Phase = TouchPhase::Stationary;
    touch.Delta = vec2(0);
  }
  std::vector<Touch> waiting;
  // Once one touch of a finger waits, its later ones queue up behind it, which keeps them in
  // order. Other fingers are not held up by this.
  for (auto& fed : next.Touches)
    if (FindFinger(waiting, fed.Finger) || !Take(fed, touches)) waiting.push_back(fed);
  // Strokes and wheel steps pass into the frame whole. Only touches can be held back, so they are
  // put back after the exchange has emptied Next.
  now = std::exchange(next, {});
  now.Touches = std::move(touches);
  next.Touches = std::move(waiting);
  if (!now.Touches.empty()) pointer = now.Touches.front().Position;
  if (!IsOnScreen(pointer)) now.Wheel = 0;
  if (!now.Touches.empty() || !now.Strokes.empty() || now.Wheel != 0) Pace::Enliven();
}

vec2 MouseAt(Uint32 windowId, int x, int y) {
  // The sizes start at 1 so that the division below stays defined if SDL does not fill them in.
  int width = 1, height = 1;
  SDL_GetWindowSize(SDL_GetWindowFromID(windowId), &width, &height);
  return Screen::FromWindow(vec2(x, y) / vec2(width, height));
}

void TakeKey(const SDL_KeyboardEvent& event) {
  auto key = event.keysym.sym;
  // Keys that repeat while they are held.
  constexpr std::array repeated{SDLK_BACKSPACE, SDLK_DELETE, SDLK_LEFT, SDLK_RIGHT};
  // This comes before the renaming below, so a held back key or Enter counts once.
  if (event.repeat && !std::ranges::count(repeated, key)) return;
  bool writesLetter = event.keysym.mod & KMOD_ALT;  // some systems report AltGr as Ctrl and Alt
  if (key == SDLK_AC_BACK) key = SDLK_ESCAPE;
  if (key == SDLK_KP_ENTER) key = SDLK_RETURN;
  Input::Feed({.Key = SDL_GetKeyName(key),
               .IsControl = (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) && !writesLetter,
               .IsShift = (event.keysym.mod & KMOD_SHIFT) != 0});
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
  if (event.event == SDL_WINDOWEVENT_FOCUS_GAINED) Program::OnFocused.Raise(true);
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) {
    // The release may happen where this window does not hear of it, and the touch would then stay
    // down. The cancellations are queued, and the BeginFrame that follows the event loop plays
    // them.
    for (auto& touch : Input::Touches()) Input::Feed({touch.Finger, TouchPhase::Cancelled, touch.Position});
    Program::OnFocused.Raise(false);
  }
  if (event.event == SDL_WINDOWEVENT_MINIMIZED) Program::OnPaused.Raise(true);
  if (event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_MAXIMIZED)
    Program::OnPaused.Raise(false);
}

void TakeFinger(const SDL_TouchFingerEvent& event, TouchPhase phase) {
  static std::vector<SDL_FingerID> fingers;  // a finger's number is its place in this list
  auto place = std::ranges::find(fingers, event.fingerId);
  // A new finger takes the first number that was given up, so numbers stay small: if fingers 0 and
  // 1 are down and 0 lifts, the next one is 0 again. The number is looked up before an end frees
  // it, so the end is still fed under it.
  if (place == fingers.end()) place = std::ranges::find(fingers, -1);
  if (place == fingers.end()) place = fingers.insert(place, -1);
  *place = phase == TouchPhase::Ended ? -1 : event.fingerId;
  Input::Feed({static_cast<int>(place - fingers.begin()), phase, Screen::FromWindow({event.x, event.y})});
}

void TakeMouse(const SDL_MouseButtonEvent& event, TouchPhase phase) {
  // SDL also reports touches as mouse events. Those are skipped here and in the motion case, or a
  // finger would be fed twice.
  if (event.button == SDL_BUTTON_LEFT && event.which != SDL_TOUCH_MOUSEID)
    Input::Feed({0, phase, MouseAt(event.windowID, event.x, event.y)});
}

void TakeEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    switch (event.type) {
      case SDL_QUIT:
        Program::OnPaused.Raise(true);
        Program::Quit();
        break;
      case SDL_WINDOWEVENT:
        TakeWindowEvent(event.window);
        break;
      case SDL_FINGERDOWN:
        TakeFinger(event.tfinger, TouchPhase::Began);
        break;
      case SDL_FINGERMOTION:
        TakeFinger(event.tfinger, TouchPhase::Moved);
        break;
      case SDL_FINGERUP:
        TakeFinger(event.tfinger, TouchPhase::Ended);
        break;
      case SDL_MOUSEBUTTONDOWN:
        TakeMouse(event.button, TouchPhase::Began);
        break;
      case SDL_MOUSEBUTTONUP:
        TakeMouse(event.button, TouchPhase::Ended);
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) break;
        // The pointer has to be set first, because the drag below reads its position back from it.
        Input::FeedPointer(MouseAt(event.motion.windowID, event.motion.x, event.motion.y));
        if (event.motion.state & SDL_BUTTON_LMASK) Input::Feed({0, TouchPhase::Moved, Input::Pointer()});
        break;
      case SDL_MOUSEWHEEL:
        Input::FeedWheel(event.wheel.preciseY);
        break;
      case SDL_KEYDOWN:
        TakeKey(event.key);
        break;
      case SDL_TEXTINPUT:
        Input::FeedText(event.text.text);
        break;
    }
  }
}

}  // namespace

std::vector<Touch> Input::Touches() { return s_input->Now.Touches; }
vec2 Input::Pointer() { return s_input->Pointer; }
float Input::Wheel() { return s_input->Now.Wheel; }
// The reference shows the strokes of the current frame; the next BeginFrame replaces them.
const std::vector<Stroke>& Input::Strokes() { return s_input->Now.Strokes; }
bool Input::WentDown(const std::string& key) { return std::ranges::count(Strokes(), key, &Stroke::Key); }
void Input::ShowKeyboard(bool isShown) {
  if (Screen::HasWindow()) {
    if (isShown)
      SDL_StartTextInput();
    else
      SDL_StopTextInput();
  }
}

void Input::Feed(const Touch& touch) { s_input->Next.Touches.push_back(touch); }
void Input::Feed(const Stroke& stroke) { s_input->Next.Strokes.push_back(stroke); }
void Input::FeedKey(const std::string& key) { Feed(Stroke{.Key = key}); }
void Input::FeedText(const std::string& text) { Feed(Stroke{.Text = text}); }
void Input::FeedWheel(float steps) { s_input->Next.Wheel += steps; }
void Input::FeedPointer(vec2 position) { s_input->Pointer = position; }

// Without a window there are no events to poll, but fed input is still played.
void FrameSteps::TakeInput() {
  if (Screen::HasWindow()) TakeEvents();
  BeginFrame();
  Fingers::Step();
}

}  // namespace engine
