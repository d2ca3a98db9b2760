#pragma once
// Looks after the blob, as far as the lab's walls go. A finger on the background leads it elsewhere.
#include "engine/render/Camera.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

using engine::Ref;
using engine::Vector2;
using engine::Vector3;

class LabCamera : public Toolkit::SingleBehaviour<LabCamera> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void SetTarget(engine::SceneObject* target);
  const Ref<engine::SceneObject>& Target() const { return target_; }
  void StartFreeMode();
  void StopFreeMode() { freeMode_ = false; }
  engine::Event<> OnLabCamNewTarget;
  Vector3 freeModePos;

 private:
  void KeepInside(Vector3& place);
  Ref<engine::SceneObject> target_, LeftWall, RightWall, TopWall, BottomWall;
  bool freeMode_ = false;
};

class LabDrag : public Toolkit::SingleBehaviour<LabDrag> {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Stop();
  Ref<Toolkit::STTouch> touch_;
  Vector2 lastPos_;
  float dragDist_ = 0, timeOut_ = 0;
  bool draging_ = false;
};

}  // namespace Periodo
