/*
 * Keeps what the device reports about its screen and chooses from it the direction in which the
 * app's picture stands. A change of the wanted, allowed or held direction goes through Turn, which
 * picks one and tells Display whether it is upright. Listeners hear nothing at that moment: Check,
 * a step of the frame's input phase, compares area, size and direction with what it saw last and
 * raises one event for everything that changed in between.
 */
#include "engine/device/Screen.h"

#include <SDL.h>

#include <algorithm>

#include "engine/render/Display.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

using Orientation = ScreenOrientation;

// The place in this list is the index into State::allowed, and the order in which Turned tries the
// last resort.
constexpr Orientation kDirections[] = {Orientation::kLandscapeLeft, Orientation::kLandscapeRight,
                                       Orientation::kPortrait, Orientation::kPortraitUpsideDown};

struct State {
  Orientation wanted = Orientation::kAutoRotation;
  Orientation now = Orientation::kLandscapeLeft;
  Orientation held = Orientation::kAutoRotation;
  bool allowed[4] = {true, true, false, false};  // as kDirections: the app is made for wide screens
  float dpi = 160;
  float left = 0, bottom = 0, right = 0, top = 0;
  // What Check saw last. A size of zero means that it has not looked yet.
  Rect seenArea;
  Vector2 seenSize;
  Orientation seen = Orientation::kLandscapeLeft;
  Event<> onChanged;
};
State state;

bool IsUpright(Orientation orientation) {
  return orientation == Orientation::kPortrait || orientation == Orientation::kPortraitUpsideDown;
}

// The direction in which the device is held wins, then the present one, then any that is allowed.
Orientation Turned() {
  if (state.wanted != Orientation::kAutoRotation) return state.wanted;
  // Either may be refused; kAutoRotation as the held direction is refused too, since it is not in
  // kDirections.
  for (Orientation choice : {state.held, state.now})
    if (Screen::AllowsRotationTo(choice)) return choice;
  for (Orientation choice : kDirections)
    if (Screen::AllowsRotationTo(choice)) return choice;
  // Reached when all four are forbidden: the picture stays as it is.
  return state.now;
}

void Turn() {
  state.now = Turned();
  Display::SetPortrait(IsUpright(state.now));
}

void Check() {
  Rect area = Screen::SafeArea();
  Vector2 size = Display::Size();
  if (area == state.seenArea && size == state.seenSize && state.now == state.seen) return;
  // The first look only takes note, so the start of the app raises no event.
  bool first = state.seenSize == Vector2();
  state.seenArea = area;
  state.seenSize = size;
  state.seen = state.now;
  if (!first) state.onChanged();
}

// Whoever asks for the screen links this file, and with it the step of the frame that looks for changes.
[[maybe_unused]] const bool registered = (Frame::Add(Phase::kInput, &Check), true);

}  // namespace

int Screen::Width() { return static_cast<int>(Display::Size().x); }
int Screen::Height() { return static_cast<int>(Display::Size().y); }
float Screen::Dpi() { return state.dpi; }
Rect Screen::SafeArea() {
  // Insets wider than the picture give an empty area, not a negative one: 800 - 500 - 400 becomes
  // 0.
  return {state.left, state.bottom, std::max(0.0f, Width() - state.left - state.right),
          std::max(0.0f, Height() - state.bottom - state.top)};
}
Event<>& Screen::OnChanged() { return state.onChanged; }
void Screen::SetResolution(int height) {
  // Works from the present factor: at 540 lines and a factor of 0.5, asking for 270 gives 270 *
  // 0.5 / 540 = 0.25.
  Display::SetResolution(static_cast<float>(height) * Display::Resolution() / Display::Size().y);
}

ScreenOrientation Screen::Orientation() { return state.now; }
void Screen::SetOrientation(ScreenOrientation orientation) {
  state.wanted = orientation;
  Turn();
}
bool Screen::AllowsRotationTo(ScreenOrientation orientation) {
  auto found = std::find(std::begin(kDirections), std::end(kDirections), orientation);
  return found != std::end(kDirections) && state.allowed[found - std::begin(kDirections)];
}
void Screen::AllowRotationTo(ScreenOrientation orientation, bool allowed) {
  auto found = std::find(std::begin(kDirections), std::end(kDirections), orientation);
  if (found == std::end(kDirections)) return;
  state.allowed[found - std::begin(kDirections)] = allowed;
  Turn();
}

void Screen::SetStaysAwake(bool awake) {
  // Without SDL's video the wish is dropped, not kept for later.
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  if (awake)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

void Screen::SetDpi(float dpi) { state.dpi = dpi; }
void Screen::SetInsets(float left, float bottom, float right, float top) {
  state.left = left;
  state.bottom = bottom;
  state.right = right;
  state.top = top;
}
void Screen::SetHeld(ScreenOrientation direction) {
  state.held = direction;
  Turn();
}
void Screen::Reset() {
  // Listeners go too, since the event is part of the state.
  state = {};
  Display::SetResolution(1);
  Turn();
}

}  // namespace engine
