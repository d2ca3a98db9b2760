#pragma once
// Pins an object to a place of the screen when it starts, in the depth of its layer.
#include "engine/render/Camera.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Wildmere {

// Of the screen, or of an object.
enum class AlignmentPoint {
  Center,
  TopLeft,
  TopCenter,
  TopRight,
  LeftCenter,
  RightCenter,
  BottomLeft,
  BottomCenter,
  BottomRight,
  Custom
};
engine::Vector2 FractionOf(AlignmentPoint point);

enum class CheckBoundPriority { COLLIDER, RENDERER };

class GuiAlignment : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void ApplyAlignment();
  Vector3 LocalToGlobalPosition(const Vector3& v) const;  // in units of its size, from where it is pinned

 protected:
  static constexpr int NUM_GUI_LAYERS = 10;
  virtual void LateStart() {}
  virtual void OnInsetChange(const Vector3& worldInsetOffset) { Owner().Translate(worldInsetOffset); }
  void ComputeBounds();
  Vector3 originalPosition, appliedInsetOffset;
  engine::Bounds bounds;

 private:
  void Align(const engine::Camera& cam);
  void MoveAnchor();
  float LayerDepth(const engine::Camera& cam, float layer) const;
  engine::Routine CheckOrientation();
  AlignmentPoint Alignment = AlignmentPoint::Custom, Anchor = AlignmentPoint::Custom;
  Vector2 AlignmentOffset, AnchorOffset;  // in units of its size
  float VirtualScreenWidth = 1;
  CheckBoundPriority BoundComputationPriority = CheckBoundPriority::COLLIDER;
  engine::Ref<engine::Camera> BackupCamera;  // where there is no GUI
  bool SkipZ = false, skipAlignment = false;
  // Away from a notch.
  bool InsetOnIphoneX = false;
  Vector2 Inset;  // pixels of a screen that is 2436 wide
  engine::Ref<Toolkit::DeviceLockFilter> ApplyInsetDeviceFilter;
  int ApplyInsetOrientationFilter = -1;  // a bit for each direction in which the device is held; -1: any
  bool applyInset_ = false, appliedInset_ = false;
};

}  // namespace Wildmere
