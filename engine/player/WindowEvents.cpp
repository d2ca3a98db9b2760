/*
 * Takes events from SDL's queue and passes them on to InputEvents, Application, Display and the
 * audio output. Touches and the left mouse button share one path: Finger turns the window place
 * into a place in the picture, gives the contact a small number when it begins and looks that
 * number up until it ends. Start has to run before Take, since it sets up the event system and
 * keeps SDL from reporting one contact twice.
 */
#include "engine/player/WindowEvents.h"

#include <SDL.h>

#include <algorithm>
#include <csignal>
#include <vector>

#include "engine/audio/AudioOutput.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/render/Display.h"

namespace engine {

namespace {

// Stands for the left mouse button among the finger ids, so that it is numbered like a touch.
constexpr SDL_FingerID kMouseFinger = -1;

// The fingers that are down. Each has the lowest number that was free when it came.
std::vector<SDL_FingerID> fingers;
// Runs parallel to fingers: an id counts only while its entry here is true. Slots are reused and
// not removed, so the numbers of the other fingers stay as they are.
std::vector<bool> used;

int NumberOf(SDL_FingerID id) {
  for (size_t i = 0; i < fingers.size(); ++i)
    if (used[i] && fingers[i] == id) return static_cast<int>(i);
  return -1;
}

int Take(SDL_FingerID id) {
  // With fingers 0, 1 and 2 down and 1 lifted, the next one becomes 1. Only when no slot is free
  // do both lists grow by one.
  size_t free = std::find(used.begin(), used.end(), false) - used.begin();
  if (free == used.size()) {
    fingers.push_back(0);
    used.push_back(false);
  }
  fingers[free] = id;
  used[free] = true;
  return static_cast<int>(free);
}

bool IsInPicture(Vector2 position) {
  Vector2 size = Display::Size();
  return position.x >= 0 && position.y >= 0 && position.x < size.x && position.y < size.y;
}

// The black beside the picture does nothing; a finger that came down in the picture may go on there.
void Finger(SDL_FingerID id, TouchPhase phase, Vector2 windowPlace) {
  Vector2 position = Display::FromWindow(windowPlace);
  if (phase == TouchPhase::kBegan && !IsInPicture(position)) return;
  // Moves and ends of a finger that came down in the black find no number and are dropped.
  int number = phase == TouchPhase::kBegan ? Take(id) : NumberOf(id);
  if (number < 0) return;
  InputEvents::Touch(number, phase, position);
  // Freed only after the end has been passed on under this number.
  if (phase == TouchPhase::kEnded) used[number] = false;
}

Vector2 PlaceOf(const SDL_TouchFingerEvent& touch) {
  int width = 0, height = 0;
  SDL_GetWindowSize(Display::Window(), &width, &height);
  // SDL gives touches as shares of the window from 0 to 1, but the mouse in window units; this
  // brings both to the same measure for Display::FromWindow.
  return {touch.x * width, touch.y * height};
}

void Mouse(const SDL_Event& event) {
  if (event.type == SDL_MOUSEMOTION) {
    Vector2 place(event.motion.x, event.motion.y);
    // While the left button is held, movement belongs to its finger. After a press in the black
    // there is no such finger, so the pointer just moves.
    if (NumberOf(kMouseFinger) >= 0)
      Finger(kMouseFinger, TouchPhase::kMoved, place);
    else
      InputEvents::MouseMoved(Display::FromWindow(place));
    return;
  }
  bool down = event.type == SDL_MOUSEBUTTONDOWN;
  Vector2 place(event.button.x, event.button.y);
  if (event.button.button == SDL_BUTTON_LEFT)
    Finger(kMouseFinger, down ? TouchPhase::kBegan : TouchPhase::kEnded, place);
  // These go out wherever the pointer is, beside the picture too; 0 is left out because the left
  // button travels as a finger.
  if (event.button.button == SDL_BUTTON_RIGHT) InputEvents::MouseButton(1, down);
  if (event.button.button == SDL_BUTTON_MIDDLE) InputEvents::MouseButton(2, down);
}

Key KeyOf(SDL_Keycode code) {
  struct Pair {
    SDL_Keycode code;
    Key key;
  };
  // Left and right modifiers fall together into one key, and the back button of a phone acts as
  // Escape.
  static constexpr Pair pairs[] = {{SDLK_AC_BACK, Key::kEscape},    {SDLK_UP, Key::kUp},
                                   {SDLK_DOWN, Key::kDown},         {SDLK_LEFT, Key::kLeft},
                                   {SDLK_RIGHT, Key::kRight},       {SDLK_HOME, Key::kHome},
                                   {SDLK_END, Key::kEnd},           {SDLK_PAGEUP, Key::kPageUp},
                                   {SDLK_PAGEDOWN, Key::kPageDown}, {SDLK_KP_ENTER, Key::kKeypadEnter},
                                   {SDLK_LSHIFT, Key::kShift},      {SDLK_RSHIFT, Key::kShift},
                                   {SDLK_LCTRL, Key::kControl},     {SDLK_RCTRL, Key::kControl},
                                   {SDLK_LALT, Key::kAlt},          {SDLK_RALT, Key::kAlt},
                                   {SDLK_MENU, Key::kMenu},         {SDLK_APPLICATION, Key::kMenu}};
  // SDL's codes below 128 are ASCII, and Key is taken to use the same numbers: SDLK_a is 97 and
  // becomes Key 97. Changing those values in Key would break this cast.
  if (code > 0 && code < 128) return static_cast<Key>(code);
  // The codes of F1 to F12 follow one another, so F3 becomes kF1 + 2; Key needs the same unbroken
  // run.
  if (code >= SDLK_F1 && code <= SDLK_F12)
    return static_cast<Key>(static_cast<int>(Key::kF1) + (code - SDLK_F1));
  for (const Pair& pair : pairs)
    if (pair.code == code) return pair.key;
  return Key::kNone;
}

void Window(Uint8 event) {
  switch (event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      // A late move or end of one of these fingers then finds no number and is ignored.
      used.assign(used.size(), false);  // where fingers lift now isn't told
      Application::SetPaused(true);
      break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_SHOWN:
      Application::SetPaused(false);
      break;
    case SDL_WINDOWEVENT_EXPOSED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      Display::ShowAgain();
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      Application::SetFocused(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      Application::SetFocused(false);
      break;
    default:
      break;
  }
}

void Handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      Application::Quit();
      break;
    case SDL_WINDOWEVENT:
      Window(event.window.event);
      break;
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      Mouse(event);
      break;
    case SDL_MOUSEWHEEL:
      InputEvents::Scroll({event.wheel.preciseX, event.wheel.preciseY});
      break;
    case SDL_FINGERDOWN:
      Finger(event.tfinger.fingerId, TouchPhase::kBegan, PlaceOf(event.tfinger));
      break;
    case SDL_FINGERMOTION:
      Finger(event.tfinger.fingerId, TouchPhase::kMoved, PlaceOf(event.tfinger));
      break;
    case SDL_FINGERUP:
      Finger(event.tfinger.fingerId, TouchPhase::kEnded, PlaceOf(event.tfinger));
      break;
    case SDL_KEYDOWN:
      InputEvents::KeyDown(KeyOf(event.key.keysym.sym), event.key.repeat != 0);
      break;
    case SDL_KEYUP:
      InputEvents::KeyUp(KeyOf(event.key.keysym.sym));
      break;
    case SDL_AUDIODEVICEADDED:
    case SDL_AUDIODEVICEREMOVED:
      // Microphones are left out. For an added device `which` is its index in the device list, for
      // a removed one the id of an opened device, so the flag has to go along with it.
      if (!event.adevice.iscapture)
        FollowAudioDevices(event.type == SDL_AUDIODEVICEREMOVED, event.adevice.which);
      break;
    case SDL_TEXTINPUT:
      InputEvents::Text(event.text.text);
      break;
    default:
      break;
  }
}

}  // namespace

void WindowEvents::Start() {
  SDL_InitSubSystem(SDL_INIT_EVENTS);  // also turns the signals that end a program into an orderly end
  // SDL handles SIGINT and SIGTERM but not this one; raised again as SIGTERM it arrives as
  // SDL_QUIT and reaches Application::Quit.
  std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });  // the terminal was closed
  // Each finger is to arrive once, as a finger.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  // With either conversion on, one press could come both as a finger and as the left button, and
  // would take two numbers.
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
}

void WindowEvents::Take(bool wait) {
  SDL_Event event;
  // The wait takes one event off the queue, so it must be handled here; the loop below then
  // empties the rest without sleeping.
  if (wait && SDL_WaitEvent(&event)) Handle(event);
  while (SDL_PollEvent(&event)) Handle(event);
}

}  // namespace engine
