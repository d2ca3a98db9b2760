#pragma once
// Fits a flat scene to screens of any shape: it is drawn against a fixed rectangle, the artboard. The
// artboard is always seen in its full height; how much of its width is seen depends on the screen.
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

namespace MirelLayout {

class LayoutComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override {
    if (Enabled() && ApplyOnAwake) Apply();
  }
  void OnStart() override {
    if (ApplyOnStart) Apply();
  }
  void OnFrame() override {
    if (ApplyOnUpdate) Apply();
  }
  virtual void Apply() = 0;
  bool ApplyOnAwake = true, ApplyOnStart = false, ApplyOnUpdate = false;
};

// Stands at the upper left corner of its rectangle.
class Artboard : public LayoutComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply() override;

  engine::Color32 BackgroundColor{255, 255, 255};
  bool BackgroundOpaque = true;  // else what was drawn before stays
  int CameraDepth = -1, Layer = 0;
  bool LockToLayer = true;  // everything below it moves to the layer, and the camera sees nothing else
  engine::Vector2 Size{1136, 640};

  float Aspect() const { return Size.y > 0 ? Size.x / Size.y : 1; }
  engine::Camera& Camera();                                  // the one below it; made when there is none
  engine::Bounds Bounds() { return CalculateBounds(true); }  // what the screen shows
  engine::Bounds CalculateBounds(bool useCameraAspect);      // or else the whole rectangle

 private:
  float VisibleAspect();
  engine::Ref<engine::Camera> m_Camera;
};

class ArtboardElement : public LayoutComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool UseRendererBounds = true;    // its box is what is drawn below it
  engine::Vector2 Center, Extents;  // else this one, in its own space

  // The nearest one above it. Throws std::logic_error when there is none.
  Artboard& GetArtboard();
  float ArtboardHeight() { return GetArtboard().Bounds().extents.y * 2; }
  virtual engine::Bounds Bounds();  // in the world, flat
  engine::Bounds LocalBounds();

 protected:
  // Moves the element so that a side of its box lies on that side of what the screen shows, or `inset` from
  // there. Sides: -1 left or bottom, 0 the middle, 1 right or top.
  void Dock(engine::Vector2 side, engine::Vector2 inset);

 private:
  engine::Ref<Artboard> m_Artboard;
};

}  // namespace MirelLayout
