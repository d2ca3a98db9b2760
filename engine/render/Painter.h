#pragma once
// Puts draw lists on the GPU. Inside this folder only; everybody else uses cameras, renderers and Graphics.
#include "engine/render/ChangedTiles.h"
#include "engine/render/DrawList.h"

namespace engine {

class RenderTexture;

// Where a list is drawn, and how it is seen.
struct Viewpoint {
  Matrix4 view, projection;
  const RenderTexture* target = nullptr;
  Rect viewport;            // pixels of the target
  Ref<Shader> replacement;  // in place of every material's own
  bool inWindow = false;    // in place of the target, which has its size

  // Pixels from the bottom left, smaller z nearer.
  static Viewpoint Pixels(const RenderTexture& target);
};

class Painter {
 public:
  static void Clear(const Viewpoint& at, const Color* color);  // without a colour only depth and stencil
  static void Draw(const Viewpoint& at, const DrawList& list);
  // Leaves out what can't be seen; the picture stays the same. It pays where the processor does the drawing.
  enum class SkipHidden : uint8_t { kWhereItPays, kNever };
  static inline SkipHidden skipHidden = SkipHidden::kWhereItPays;
  // The same without asking whether the screen's picture is kept (ScreenPicture.h), and only in some tiles. With
  // a turn, the list's first draw is that one of the whole picture.
  static void ClearNow(const Viewpoint& at, const Color* color, const TileArea* part = nullptr);
  static void DrawNow(const Viewpoint& at, const std::vector<DrawItem>& items, const TileTurn* turn = nullptr,
                      uint32_t firstDraw = 0);
  static int CallCount();  // GPU draw calls since start, for measuring
};

// A value for this draw: its own, else the material's, else the one for all; null: the shader's default.
const PropertyValue* FindValue(const DrawItem& item, PropertyId id);
// Whether it writes depth or looks at stencils.
bool NeedsDepth(const DrawItem& item, const Shader& shader);

}  // namespace engine
