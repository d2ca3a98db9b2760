#pragma once
// The camera that draws the controls, over the world.
#include "modules/Jiggum/gui/base/ScreenAlign.h"

namespace Jiggum {

// On every screen it sees the same width; the height follows.
class WidthProjectionCamera : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_HalfWidth", m_HalfWidth); }
  void OnCreate() override;
  void SetZoom(float zoom);
  engine::Rect GetFrustum() const { return ScreenAlign::Frustum(*Get<engine::Camera>()); }

 private:
  void Fit();
  float m_HalfWidth = 8.9f, zoom_ = 1;
};

class GUICamera : public SingleMasterBehaviour<GUICamera> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Controls", m_Controls); }
  void Init() override { m_Controls->SetLayerBelow(kLayer); }
  engine::Camera& ItsCamera() const { return *Get<engine::Camera>(); }
  engine::Rect GetFrustum() const { return ScreenAlign::Frustum(ItsCamera()); }
  // The point below a finger, or below a point of the screen.
  static engine::Vector2 PointOf(const TiTouch& touch) { return touch.In(Instance()->ItsCamera()); }
  static engine::Vector2 PointAt(engine::Vector2 screen) {
    return Instance()->ItsCamera().ScreenToWorld({screen.x, screen.y, 0}).XY();
  }
  static constexpr int kLayer = 5;  // "UI"

 private:
  engine::Ref<engine::SceneObject> m_Controls;  // all that it draws
};

}  // namespace Jiggum
