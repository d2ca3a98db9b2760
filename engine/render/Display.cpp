/*
 * Holds the window, its graphics context and the texture that cameras draw into, all in one shared
 * state. Open makes them, and FitScreen remakes the texture whenever the window, shape, share or
 * samples ask for another one. Present then brings the picture to the window: the changed tiles
 * alone where the processor draws and the sizes match, or else all of it with a swap. Area decides
 * where the picture lies, for showing it as well as for placing mouse and touch events.
 */
#include "engine/render/Display.h"

#include <SDL.h>

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/core/Log.h"
#include "engine/render/Gpu.h"
#include "engine/render/ScreenPicture.h"
#include "engine/render/Surround.h"
#include "engine/render/Texture.h"
#include "engine/render/WindowParts.h"

namespace engine {

namespace {

struct State {
  Display::Options options;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool hidden = false;             // the picture stays in memory
  std::optional<bool> portrait;    // none: as the window is
  bool started = false;            // SDL's video part
  int width = 1280, height = 720;  // pixels of the window
  float resolution = 1;            // pixels of the picture for one of the window
  Ref<RenderTexture> screen;
  Surround surround;
  bool showsParts = false;  // those that change
  bool bufferFits = false;  // known since the last swap
  bool mustSwap = false;    // only then the window's buffer gets a new size
};
// Never destroyed, so it can still be used while other static objects go away at exit.
State& Now() {
  static State& state = *new State;
  return state;
}
// `contexts` only counts up, so each context gets a number that no earlier one had; `current` is 0
// while none is open.
int contexts = 0, current = 0;
bool software = false;

// The part of the window that shows the picture, from its bottom left. It has the window's shape, turned where the
// picture is, but is never longer than this: scenes end there, and a very long window would leave nothing of a
// turned one.
constexpr float kLongest = 2.4f;
// An upright picture in a window of 1280 x 720 is 720 * 720 / 1280 = 405 wide and starts at 437.
// At 2400 x 600 that would be only 150, so the limit makes it 600 / 2.4 = 250.
Rect Area() {
  State& s = Now();
  float width = static_cast<float>(s.width), height = static_cast<float>(s.height);
  if (!s.portrait) return {0, 0, width, height};
  if (*s.portrait == (width <= height)) {
    const float across = std::min(width, std::round(height * kLongest));
    const float up = std::min(height, std::round(width * kLongest));
    return {std::floor((width - across) / 2), std::floor((height - up) / 2), across, up};
  }
  if (*s.portrait) {
    const float upright = std::round(std::max(height * height / width, height / kLongest));
    return {std::floor((width - upright) / 2), 0, upright, height};
  }
  const float wide = std::round(std::max(width * width / height, width / kLongest));
  return {0, std::floor((height - wide) / 2), width, wide};
}

bool IsFilled() {
  const Vector2 size = Area().Size();
  return size.x >= static_cast<float>(Now().width) && size.y >= static_cast<float>(Now().height);
}

Vector2 PictureSize() {
  Vector2 size = Area().Size() * Now().resolution;
  // The small addition keeps a product just below a whole number from losing a pixel. No side gets
  // below 1.
  return {std::max(1.0f, std::floor(size.x + 0.01f)), std::max(1.0f, std::floor(size.y + 0.01f))};
}

// Has to follow every change to what PictureSize or the samples depend on. Without a window only
// the numbers are kept, so Size() has an answer even then.
void FitScreen() {
  State& s = Now();
  const int widthBefore = s.width, heightBefore = s.height;
  if (s.window) SDL_GL_GetDrawableSize(s.window, &s.width, &s.height);
  if (s.width != widthBefore || s.height != heightBefore) s.mustSwap = true;
  int width = static_cast<int>(PictureSize().x), height = static_cast<int>(PictureSize().y);
  if (!s.window || (s.screen && s.screen->Width() == width && s.screen->Height() == height)) return;
  s.screen = MakeAsset<RenderTexture>(width, height, true, s.options.samples);
  s.screen->SetName("Screen");
}

// OpenGL asks how large the window is at the first draw after a swap, and keeps to it until the next one. Parts
// beyond that would end the app.
bool BufferFits() {
  State& s = Now();
  if (!WindowParts::HasWindowSize(s.width, s.height)) return false;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  // This clear is the first draw, which settles the buffer's size. The window is asked again
  // afterwards, as it may have been resized in between. The buffer is blank from here on.
  glClear(GL_COLOR_BUFFER_BIT);
  return WindowParts::HasWindowSize(s.width, s.height);
}

// What the window shows beside these parts stays.
void ShowParts(const std::vector<TileArea>& parts) {
  constexpr int kTile = TileTurn::kTile;
  const State& s = Now();
  ScreenPicture::CopyToWindow(parts);
  TileArea all = parts.front();
  for (const TileArea& part : parts)
    all = {std::min(all.left, part.left), std::min(all.bottom, part.bottom), std::max(all.right, part.right),
           std::max(all.top, part.top)};
  // One rectangle around all parts, so there must be at least one. It is cut at the window's edge:
  // 23 rows of tiles reach to 736, but a window of 720 ends before.
  const int left = all.left * kTile, right = std::min(all.right * kTile, s.width);
  const int bottom = all.bottom * kTile, top = std::min(all.top * kTile, s.height);
  WindowParts::Show(left, bottom, right - left, top - bottom);
}

void ShowWhole() {
  State& s = Now();
  const Rect area = Area();
  const int left = static_cast<int>(area.x), bottom = static_cast<int>(area.y);
  const int right = static_cast<int>(area.XMax()), top = static_cast<int>(area.YMax());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  if (!IsFilled())
    s.surround.Draw(*s.screen, area, {static_cast<float>(s.width), static_cast<float>(s.height)});
  s.screen->BindForReading();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, s.screen->Width(), s.screen->Height(), left, bottom, right, top,
                    GL_COLOR_BUFFER_BIT, s.resolution < 1 ? GL_LINEAR : GL_NEAREST);
  SDL_GL_SwapWindow(s.window);
  // The next buffer may get another size, so what BufferFits found no longer counts.
  s.bufferFits = false;
}

// Without a size of its own, the window leaves room for its frame and the desktop's bars.
void FitDesktop(State& s) {
  constexpr float kShare = 0.92f;
  SDL_Rect desk;
  if (s.options.fitsDesktop && !s.hidden && SDL_GetDisplayUsableBounds(0, &desk) == 0 && desk.w > 0) {
    // The tighter side decides, and 1 keeps the window from growing. With 1366 x 728 usable, 1280
    // x 720 gets the share 0.93 from its height and becomes 1190 x 669.
    float share = std::min({1.0f, kShare * static_cast<float>(desk.w) / static_cast<float>(s.width),
                            kShare * static_cast<float>(desk.h) / static_cast<float>(s.height)});
    s.width = static_cast<int>(static_cast<float>(s.width) * share);
    s.height = static_cast<int>(static_cast<float>(s.height) * share);
  }
}

bool Fail(const std::string& what) {
  // The message is put together before Close, whose SDL calls could replace the error.
  Log::Error("There is no picture: " + what + " (" + SDL_GetError() + "). Everything else goes on.");
  Display::Close();
  return false;
}

}  // namespace

int GpuContext() { return current; }
bool GpuIsSoftware() { return software; }

bool Display::Open(const Options& options) {
  Close();
  State& s = Now();
  s.options = options;
  s.width = options.width;
  s.height = options.height;
  // Hints and the choice of driver only count when they are set before the video part starts.
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // the desktop stays as it is
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");             // until somebody wants it to stay awake
  if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail("no display was found");
  s.started = true;
  const char* driver = SDL_GetCurrentVideoDriver();
  s.hidden = driver && std::string(driver) == "offscreen";
  FitDesktop(s);
  // SDL reads these attributes when it makes the window and the context, so they come before both.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (options.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  s.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, s.width,
                              s.height, flags);
  if (!s.window) return Fail("the window could not be made");
  s.context = SDL_GL_CreateContext(s.window);
  if (!s.context) return Fail("OpenGL ES 3 is missing");
  SDL_GL_SetSwapInterval(options.verticalSync && !s.hidden ? 1 : 0);
  current = ++contexts;
  std::string renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  // Both are Mesa's renderers that run on the processor.
  software = renderer.find("llvmpipe") != std::string::npos || renderer.find("softpipe") != std::string::npos;
  s.showsParts = software && WindowParts::CanShow();
  FitScreen();
  return true;
}

void Display::Close() {
  State& s = Now();
  // What belongs to the context is let go while it still exists; then the context goes, the
  // window, and SDL's video part last. Each is checked and reset, so Close may be called twice, or
  // after an Open that stopped halfway.
  s.screen = nullptr;
  s.surround.Forget();
  current = 0;
  if (s.context) SDL_GL_DeleteContext(s.context);
  if (s.window) SDL_DestroyWindow(s.window);
  if (s.started) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  s.context = nullptr;
  s.window = nullptr;
  s.started = false;
}

bool Display::IsOpen() { return current != 0; }
SDL_Window* Display::Window() { return Now().window; }
bool Display::IsSlow() { return IsOpen() && software && !Now().hidden; }
bool Display::MovesLittle() { return ScreenPicture::MovesLittle(); }
Vector2 Display::Size() { return PictureSize(); }
float Display::Resolution() { return Now().resolution; }
RenderTexture* Display::Screen() { return IsOpen() ? Now().screen.Get() : nullptr; }

void Display::SetSize(int width, int height) {
  State& s = Now();
  // SDL takes the size in its own units, which on dense screens aren't pixels. FitScreen reads
  // back the pixels that came of it.
  if (s.window)
    SDL_SetWindowSize(s.window, width, height);
  else {
    s.width = width;
    s.height = height;
  }
  FitScreen();
}

void Display::SetIcon(const Texture& icon) {
  if (!Now().window || Now().hidden) return;
  int width = icon.Width(), height = icon.Height();
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  if (!surface) return;
  for (int y = 0; y < height; ++y) {
    auto* row = static_cast<Uint8*>(surface->pixels) + y * surface->pitch;
    for (int x = 0; x < width; ++x) {
      // The surface starts with its top row, the texture with its bottom one: of 32 rows, the
      // first comes from row 31.
      const Color pixel = icon.Pixel(x, height - 1 - y);
      for (float part : {pixel.r, pixel.g, pixel.b, pixel.a}) *row++ = static_cast<Uint8>(part * 255 + 0.5f);
    }
  }
  SDL_SetWindowIcon(Now().window, surface);
  SDL_FreeSurface(surface);
}

void Display::SetPortrait(bool portrait) {
  Now().portrait = portrait;
  FitScreen();
}

void Display::SetSamples(int samples) {
  State& s = Now();
  if (s.options.samples == samples) return;
  s.options.samples = samples;
  // FitScreen compares only the size, so without this it would keep the texture with the old
  // samples.
  s.screen = nullptr;
  FitScreen();
}

void Display::SetResolution(float share) {
  // Anything not between 0 and 1, NaN included, means full resolution.
  Now().resolution = share > 0 && share < 1 ? share : 1;
  FitScreen();
}

Vector2 Display::FromWindow(Vector2 place) {
  State& s = Now();
  float scale = 1;
  if (s.window) {
    int width = 0, height = 0;
    SDL_GetWindowSize(s.window, &width, &height);
    if (width > 0) scale = static_cast<float>(s.width) / static_cast<float>(width);
  }
  Rect area = Area();
  // In a window of 640 x 360 points with 1280 x 720 pixels, the place (320, 90) becomes (640,
  // 180), then (640, 540) from the bottom. At half the resolution that is (320, 270).
  Vector2 inArea{place.x * scale - area.x, static_cast<float>(s.height) - place.y * scale - area.y};
  return inArea * s.resolution;
}

void Display::ShowAgain() {
  Now().mustSwap = true;
  ScreenPicture::NoteChange();
}

void Display::Present() {
  State& s = Now();
  if (!IsOpen()) return;
  if (s.hidden) {
    glFlush();
  } else if (s.screen && !ScreenPicture::DrawsOnDemand()) {
    ScreenPicture::Show();
    std::vector<TileArea> changes = ScreenPicture::TakeChanges();
    // Tiles are counted in pixels of the picture, so they fit the window's only where it is filled
    // and nothing is stretched.
    const bool mayShowParts = s.showsParts && IsFilled() && s.resolution == 1 && !s.mustSwap;
    // BufferFits comes last because it clears the window's buffer: it may run only when parts
    // could be shown and the buffer isn't known to fit. If it says no, ShowWhole draws over the
    // blank buffer.
    if (!changes.empty() && mayShowParts && !s.bufferFits && (s.bufferFits = BufferFits())) {
      ScreenPicture::NoteChange();  // nothing is in it yet
      changes = ScreenPicture::TakeChanges();
    }
    if (changes.empty()) {
    } else if (mayShowParts && s.bufferFits) {
      ShowParts(changes);
    } else {
      ShowWhole();
      // This swap is what lets the buffer take its new size, so the picture is shown once more in
      // the next frame.
      if (std::exchange(s.mustSwap, false)) ScreenPicture::NoteChange();
    }
  }
  FitScreen();  // the window may have been resized: the next frame has the new size from its start
}

}  // namespace engine
