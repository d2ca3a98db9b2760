#pragma once
// Where graphics are drawn. The topmost canvas decides how: over the whole screen, before a camera, or in the
// world. Canvases below it may come and go at run time; what changes inside of one leaves the others' meshes
// alone.
#include <memory>
#include <vector>

#include "engine/render/Camera.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class CanvasTree;

enum class CanvasMode : uint8_t { kOverlay, kCamera, kWorld };

class Canvas final : public UiComponent {
 public:
  Canvas();
  ~Canvas() override;
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;

  // --- Of the topmost canvas; the ones below answer with its values.
  CanvasMode RenderMode() const { return Root().m_RenderMode; }
  void SetRenderMode(CanvasMode mode);
  // Camera canvases stand so far before it; without a camera they are drawn over the screen. World canvases
  // are touched through it.
  Ref<Camera> GetCamera() const { return Root().m_Camera; }
  void SetCamera(Ref<Camera> camera);
  void SetPlaneDistance(float distance);
  // Pixels a canvas unit. A CanvasScaler sets it.
  float ScaleFactor() const { return Root().m_ScaleFactor; }
  void SetScaleFactor(float factor);
  // How many sprite pixels make one canvas unit, for sprites of as many pixels per unit.
  float ReferencePixelsPerUnit() const { return Root().m_ReferencePixelsPerUnit; }
  // Over everything else on the screen, also over cameras that draw over canvases.
  bool Topmost() const { return Root().m_Topmost; }
  // Where other things of its camera marked the picture: it is drawn only where the stencil buffer has this
  // value. 0: everywhere.
  int Stencil() const { return Root().m_Stencil; }
  void SetStencil(int value) { Root().m_Stencil = value; }
  Rect PixelRect() const;  // of the screen or the camera's picture
  // The camera that screen points are seen through; null when the canvas's units are pixels.
  Camera* EventCamera() const;

  // --- Of each canvas
  // Higher ones are drawn later. Canvases below another one follow its order unless they override it.
  int SortingOrder() const;
  void SetSortingOrder(int order);
  void SetOverrideSorting(bool override);
  // Moves graphics to whole pixels. Canvases below another one do as it does unless they override it.
  bool PixelPerfect() const;
  void SetPixelPerfect(bool perfect);
  void SetOverridePixelPerfect(bool override);

  bool IsRoot() const { return !Above(); }
  const Canvas& Root() const;
  Canvas& Root() { return const_cast<Canvas&>(std::as_const(*this).Root()); }

  // The nearest enabled canvas on the object or above it; null without one.
  static Canvas* Of(const SceneObject& object);
  static const std::vector<Canvas*>& All();  // the enabled ones
  // Something below was added, removed, enabled or moved among its siblings.
  static void MarkTreeChanged(const SceneObject& object);
  // Layout and meshes of all canvases now, instead of before the next picture.
  static void UpdateAll();

  // What the canvas draws, for raycasters.
  CanvasTree& Tree() { return *Root().tree_; }
  // Fits the rectangle of a topmost canvas to the screen or its camera.
  void FitToScreen();
  static void FitAll();
  bool IsOverScreen() const;
  void AddDraws(std::vector<DrawItem>& items) const;

 private:
  Canvas* Above() const;  // the next canvas above it
  void RedrawAll();
  void ApplyScale(float factor);
  void Stand(const Vector3& middle, const Quaternion& rotation, float unit, Vector2 pixels);

  CanvasMode m_RenderMode = CanvasMode::kOverlay;
  Ref<Camera> m_Camera;
  float m_PlaneDistance = 100, m_ScaleFactor = 1, m_ReferencePixelsPerUnit = 100;
  int m_SortingOrder = 0, m_Stencil = 0;
  bool m_OverrideSorting = false, m_PixelPerfect = false, m_OverridePixelPerfect = false;
  bool m_Topmost = false;
  std::unique_ptr<CanvasTree> tree_;
};

}  // namespace engine
