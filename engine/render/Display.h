#pragma once
// The window, or a picture in memory that stands for it, and the graphics context. Everything that draws
// draws the same into both.
#include <string>

#include "engine/core/Math.h"

struct SDL_Window;

namespace engine {

class RenderTexture;
class Texture;

class Display {
 public:
  struct Options {
    std::string title = "Vornalet";
    int width = 1280, height = 720;
    bool fitsDesktop = false;  // smaller where the screen is
    bool headless = false;     // no window; also when the environment says SDL_VIDEODRIVER=offscreen
    bool fullScreen = false;
    bool verticalSync = true;
    int samples = 1;  // smoother edges: 2, 4 or 8
  };
  // False when this machine gives neither: the log says why, Size() is as asked, and all drawing is skipped.
  static bool Open(const Options& options);
  static bool Open() { return Open(Options()); }
  static void Close();  // pictures are uploaded again after the next Open
  static bool IsOpen();
  static void SetIcon(const Texture& icon);  // in title bars and lists of windows
  static SDL_Window* Window();               // none when it isn't open
  // A window without a graphics processor behind it: each picture costs play its time.
  static bool IsSlow();
  static bool MovesLittle();  // known of slow windows: most of the last picture was that of the one before

  // Pixels of the picture that play draws: the whole window, or the part of it that has the right shape.
  static Vector2 Size();
  static void SetSize(int width, int height);  // resizes the window, too
  // An upright picture in the middle of a wide window, or a wide one in the middle of an upright window, as
  // large as on a device that is turned. In a very long window the picture isn't as long. Until it is called, every
  // window is used whole.
  static void SetPortrait(bool portrait);
  static void SetSamples(int samples);
  // Draws only this share of the window's pixels along each side, and stretches the picture.
  static void SetResolution(float share);
  static float Resolution();
  // From a place in the window (mouse and touch events: points from the top left) to pixels of the picture,
  // from the bottom left. Places beside the picture lie outside of Size().
  static Vector2 FromWindow(Vector2 place);

  // Shows the picture. Called once a frame, in Phase::kPresent.
  static void Present();
  // The window has lost its picture: the next one is shown even if nothing has changed.
  static void ShowAgain();

  // What cameras without a target draw into; none without a display.
  static RenderTexture* Screen();
};

}  // namespace engine
