#pragma once
// The chart of all elements hangs from the ceiling like a blind. A tap or a pull rolls it down, and the table
// opens behind it.
#include "engine/audio/AudioSource.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Camera.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

using engine::Ref;
using engine::Vector2;
using engine::Vector3;

// The ring on a rope that it is pulled by.
class ScreenHandle : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void Drag(const Vector3& to);            // for this frame
  bool Holds(const Vector3& point) const;  // the ring is there
  void GiveBumb() { Push({2000, 2000}); }
  static inline Toolkit::PerVisit<double> LeftPeriodicTableTime{0};

 private:
  void Push(Vector2 force);
  Ref<engine::SceneObject> HandleStartTransform, HandleEnd;
  float waitForBumpAfterPeriodicTableSceneDuration = 120, waitForRecurringBumpDuration = 10,
        waitInSceneBeforeRecurringBumpStarts = 20;
  float handleLength_ = 1;
  Vector2 place_, speed_;  // of its end, from the rope's top
  double nextBumpTime_ = -1;
  bool isHeld_ = false;
};

class PulldownChart : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void DragDown();
  static inline Toolkit::PerVisit<bool> StartPulledDown{false};  // the next one begins below and rolls up

 private:
  void DragUp();
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow();
  void FillScreen() const;
  void Release();
  void Sound(bool isHeld);
  Vector3 PointOf(const Toolkit::STTouch& touch) const;
  float Height() const { return Owner().LocalPosition().y; }
  bool InteractionEnabled = true;
  Ref<ScreenHandle> Handle;
  Ref<engine::Camera> OrthographicCamera;
  Ref<engine::Collider3D> Collider;
  Ref<engine::SceneObject> StageBottom;
  float dragSpeed = 4;

  Ref<Toolkit::STTouch> touch_;
  Vector3 prevTouchPosition_;
  float yStart_ = 0, yTarget_ = 0, yPosStartAutoDragDown_ = 0, yPosForceAutoDragDown_ = 0, yPosBottom_ = 0,
        ropeLength_ = 0;
  bool isAutoDragging_ = false, lastDragWasDown_ = false, hasDraggedFromStartPosition_ = false;
};

}  // namespace Periodo
