#pragma once
// The view comes into a station from farther away, and goes back when the station is left.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "modules/Greenvat/game/UpdateManager.h"

namespace Greenvat {

class WorkStationCameraController : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void ZoomIn();
  void ZoomOut();
  const engine::Vector3& RestPosition() const { return rest_; }
  float zoomDuration = 2;

 private:
  void Zoom(float from, float to);
  engine::Ref<engine::Camera> camera;
  float zoomInOffset = 10, zoomOutOffset = 8;
  engine::Curve CameraZoomCurve = engine::Curve::Ease(0, 1);
  engine::Vector3 rest_;
  float startZ_ = 0, targetZ_ = 0, zoomTime_ = 0;
  bool isZooming_ = false;
};

}  // namespace Greenvat
