#pragma once
// Draws that belong to no renderer, and pictures of what was drawn.
#include <string>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

namespace engine {

class Camera;
class DrawList;
struct DrawItem;

// Adds everything of the renderer to the frame. Call it once at start; harmless again.
void StartRendering();

class Graphics {
 public:
  // Drawn after all cameras, over the whole screen, lower orders first. The function is called once a frame
  // and adds its items in pixels from the bottom left (x right, y up, smaller z nearer); DrawItem::clip cuts
  // them. Cameras that draw over canvases come before the orders from kTopmost on.
  using Overlay = void (*)(DrawList& list);
  static constexpr int kTopmost = 100;
  static void AddOverlay(int order, Overlay draw);
  static void RemoveOverlay(Overlay draw);

  // Any item, drawn in this frame only, by one camera or by all that see the layer.
  static void Draw(DrawItem item, int layer, Camera* camera = nullptr);
  // Drawn in this frame only, by one camera or by all that see the layer. The block is copied.
  static void DrawMesh(const Ref<Mesh>& mesh, const Matrix4& place, const Ref<Material>& material, int layer,
                       Camera* camera = nullptr, int submesh = 0, const PropertyBlock* block = nullptr);
  // At once, with the matrices of the camera that is drawing, or in pixels (from the bottom left) of what is
  // being drawn into: a camera's target, the one of BeginTarget, else the screen.
  static void DrawNow(const Ref<Mesh>& mesh, const Matrix4& place, const Ref<Material>& material,
                      int pass = -1);
  static void DrawNowInPixels(const Ref<Mesh>& mesh, const Ref<Material>& material, int pass = -1);
  static void DrawNowInPixels(const DrawList& list);  // over the whole screen
  static void BeginTarget(const Ref<RenderTexture>& target);
  static void EndTarget();
  // Draws the source over the whole target (none: the screen) with a material (none: as it is).
  static void Blit(const Ref<Texture>& source, const Ref<RenderTexture>& target,
                   const Ref<Material>& material = nullptr);
  // What the screen shows at this moment: ask after drawing (Phase::kEndOfFrame). None without a display.
  static Ref<Texture> CaptureScreen();
  // Frames are drawn on the screen only when CaptureScreen asks for one. Where a processor does the drawing,
  // most of the time goes there.
  static void DrawOnlyForCaptures(bool only);
  // The draw lists of all cameras and overlays of the last frame, as text, a line a draw. They are written
  // down only while that is switched on, with or without a display.
  static void KeepDrawsAsText(bool keep);
  static const std::string& DrawsToText();
  static int DrawCalls();  // GPU calls since start, for measuring
};

}  // namespace engine
