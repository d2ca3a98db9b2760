#pragma once
// Collects what controls show, in pixels from the top left of the screen, and puts it on the screen in few
// draws.
#include <vector>

#include "engine/render/DrawList.h"
#include "engine/text/TextLayout.h"

namespace engine {

class GuiPainter {
 public:
  // `border`: what doesn't stretch, in pixels of the picture: left, right, top, bottom.
  void AddPicture(const Rect& place, const Ref<Texture>& picture, const Color& color, const Rect& clip,
                  const Vector4& border = {}, float scale = 1);
  void AddText(Vector2 place, const TextLayout& layout, float scale, const Color& color, const Rect& clip);
  void Draw();

 private:
  void Begin(const Ref<Texture>& texture, const Rect& clip);
  DrawList list_;  // keeps its order
  Ref<Mesh> mesh_;
  Ref<Texture> texture_;
  Rect clip_;
};

}  // namespace engine
