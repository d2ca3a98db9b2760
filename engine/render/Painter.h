#pragma once
// Puts draw lists on the GPU. Inside this folder only; everybody else uses cameras, renderers and Graphics.
#include "engine/render/DrawList.h"

namespace engine {

class RenderTexture;

// Where a list is drawn, and how it is seen.
struct Viewpoint {
  Matrix4 view, projection;
  const RenderTexture* target = nullptr;
  Rect viewport;            // pixels of the target
  Ref<Shader> replacement;  // in place of every material's own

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
  // For frames that nobody looks at: what goes to the screen is only kept, and drawn when somebody asks for
  // the picture. The next frame begins anew.
  static void DrawScreenOnDemand(bool onDemand);
  static bool DrawsScreenOnDemand();
  // Without a graphics processor, what goes to the screen is kept until the picture is shown; then only those
  // parts are drawn that differ from what the screen shows.
  enum class OnlyChanges : uint8_t { kWhereItPays, kAlways };
  static inline OnlyChanges onlyChanges = OnlyChanges::kWhereItPays;
  static void BeginPicture();
  static void ShowPicture();
  // Whether the screen has changed since the last call, or the window has lost what it showed.
  static void NoteChange();
  static bool TakeChange();
  // The last picture that was shown, all of it drawn anew into a picture of its own: what the screen should
  // look like. For tests; it must have been kept.
  static inline bool keepsShown = false;
  static Ref<Texture> DrawShownWhole();
  static int CallCount();  // GPU draw calls since start, for measuring
};

// A value for this draw: its own, else the material's, else the one for all; null: the shader's default.
const PropertyValue* FindValue(const DrawItem& item, PropertyId id);
// Whether it writes depth or looks at stencils.
bool NeedsDepth(const DrawItem& item, const Shader& shader);

}  // namespace engine
