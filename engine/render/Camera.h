#pragma once
// Looks along its +z. Cameras draw in order of their depth.
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

enum class ClearMode : uint8_t { kColor, kDepth, kNothing };

class Camera : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  static Ref<Camera> Main();                 // the first enabled one tagged "MainCamera"
  static const std::vector<Camera*>& All();  // enabled ones, by depth

  bool orthographic = true;
  float orthographicSize = 5;  // half the height, in world units
  float fieldOfView = 60;      // vertical, degrees
  float nearPlane = 0.3f, farPlane = 1000;
  float depth = 0;
  uint32_t cullingMask = ~0u;
  ClearMode clearMode = ClearMode::kColor;
  bool overCanvases = false;  // drawn after the canvases over the screen, but for the topmost ones
  Color backgroundColor{0.17f, 0.14f, 0.25f, 1};
  Rect viewport{0, 0, 1, 1};  // shares of the target

  Ref<RenderTexture> Target() const { return target_; }  // none: the screen
  void SetTarget(Ref<RenderTexture> target) { target_ = std::move(target); }
  float Aspect() const;  // of the target unless it was set
  void SetAspect(float aspect) { aspect_ = aspect; }
  int PixelWidth() const;
  int PixelHeight() const;

  Matrix4 ViewMatrix() const;  // looks down -z
  Matrix4 ProjectionMatrix() const;
  void SetProjectionMatrix(const Matrix4& projection);

  // Pixels and viewport shares start at the bottom left; z is the distance along the camera's axis.
  Vector3 WorldToScreen(const Vector3& world) const;
  Vector3 ScreenToWorld(const Vector3& screen) const;
  Vector3 WorldToViewport(const Vector3& world) const;
  Vector3 ViewportToWorld(const Vector3& viewport) const;
  Ray ScreenRay(Vector2 screen) const;
  Ray ViewportRay(Vector2 viewport) const;
  bool Sees(const Bounds& bounds) const;

  // Draws now, also while it is disabled, into its target or the screen.
  void Render();
  void CopyFrom(const Camera& other);

  Event<Camera*> beforeCull;             // may still move things and add draws
  Event<Camera*> beforeDraw, afterDraw;  // may draw at once with Graphics
  static Event<Camera*>& BeforeAnyCull();
  // For what is drawn without being a renderer: may add to the draws of the camera.
  static Event<DrawList&, const Camera&>& Collecting();

  // Drawn with this shader in place of each material's own, which gives the values.
  Ref<Shader> replacement;
  uint32_t replacedLayers = ~0u;  // only things in these

 private:
  void Collect();
  Rect PixelArea() const;  // of the target
  Ref<RenderTexture> target_;
  float aspect_ = 0;
  bool ownProjection_ = false;
  Matrix4 projection_;
  DrawList draws_;  // empty but while it draws
};

}  // namespace engine
