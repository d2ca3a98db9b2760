#pragma once
// The window beside a picture that doesn't fill it. The colours at the picture's edge go on there, softly.
#include <array>

#include "engine/render/Texture.h"

namespace engine {

class Surround {
 public:
  // Where the picture is in the window of that size, whose framebuffer is bound.
  void Draw(const RenderTexture& picture, const Rect& area, Vector2 window);
  void Forget() { steps_ = {}; }

 private:
  void Fill(const RenderTexture& picture, const Rect& edge, const Rect& beside);
  void Make(bool isUpright);
  std::array<Ref<RenderTexture>, 4>
      steps_;  // each much smaller than the one before; the last has three colours
};

}  // namespace engine
