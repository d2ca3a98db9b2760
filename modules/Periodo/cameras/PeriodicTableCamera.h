#pragma once
// The table's scene: one camera looks at the table, another one at the blob in front of it.
#include "engine/render/Camera.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

class PeriodicTableCamera : public Toolkit::SingleBehaviour<PeriodicTableCamera> {
 public:
  void OnStart() override;
  void OnFrame() override;
  void LeaveScene();                    // glides below the table
  engine::Event<bool> OnReachedTarget;  // whether it leaves

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Drag();
  void Pinch();
  void KeepNearTable();
  Vector3 PointOf(Vector2 screen) const;
  static constexpr float minZoom = 10, maxZoom = 40, lerpSpeed = 10;
  Ref<Toolkit::STTouch> touch0_, touch1_;
  Vector2 prevTouchPosition0_, prevTouchPosition1_;
  Vector3 targetPosition_;
  bool firstTime_ = true, leaveScene_ = false, reachedTarget_ = false;
};

// Shows the blob when it comes down.
class BlobCamera : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("canSeeBlobYPos", canSeeBlobYPos); }
  void OnCreate() override;
  void OnFrame() override;
  void EnterScene() { targetPosition_.y = canSeeBlobYPos; }
  void LeaveScene() { targetPosition_.y = startPosition_.y + 5; }

 private:
  float canSeeBlobYPos = 0;
  Vector3 place_, startPosition_, targetPosition_;
  float height_ = 0;  // half of what it sees, unless the screen is narrow
};

// Keeps the blob in its place.
class PTBlobMagnet : public engine::Component {
 public:
  void OnFrame() override;
};

class PeriodicTableController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("BlobCamera", ItsBlobCamera); }
  void OnStart() override;

 private:
  void OnReachedTarget(bool isLeaving);
  void OnBackButton();
  Ref<BlobCamera> ItsBlobCamera;
};

}  // namespace Periodo
