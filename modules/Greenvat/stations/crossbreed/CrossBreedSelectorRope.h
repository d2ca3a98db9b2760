#pragma once
// The rope that the bags hang on, and the row that a finger draws along.
#include <vector>

#include "engine/animation/Curve.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelectorBox.h"
#include "modules/Greenvat/stations/crossbreed/SeedVerlet.h"
#include "modules/Greenvat/touch/PanState.h"
#include "toolkit/ropes/TubeRenderer.h"

namespace Greenvat {

class CrossBreedSelectorRope : public UpdateManagedBehaviour, public ILateSetuppable, public ILateTickable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  // `bags` from the left; the rope goes on to the ends.
  void Init(const std::vector<engine::Ref<CrossBreedSelectorBox>>& bags, const Vector3& leftEnd,
            const Vector3& rightEnd);
  void LateSetup() override;
  void LateTick() override;

  void OnTouchStart(const PanState& panState);
  void OnTouchUpdate(const PanState& panState);
  void OnTouchEnd(const PanState* panState, bool pulledBag);
  // The bag at one end goes to the other; gives the place that it has left.
  Vector3 LoopLeft(const Vector3& localPos);
  Vector3 LoopRight(const Vector3& localPos);
  bool IsStationary() const;
  bool DoingIntro() const { return doingIntro_; }
  bool HoldsBag() const { return pressedIndex_ >= 0; }

 private:
  void HoldBag(const PanState& panState);
  void DragRow(const Vector3& finger);
  void Step();
  void MoveRow(float seconds);
  void TurnBags(float seconds);
  Vector3 Bend(size_t point) const;
  void UpdateEdgeDistance();
  void Sound(float speed, float seconds);
  bool CanBeDragged() const { return points_.size() > 5; }

  engine::Curve onTouchCurve{"0:0 0.1:0.2 0.25:0.08"},
      horizontalDragMoveDampenCurve{"linear 0:0 1:0.62 2:0.95 6:1.5"},
      verticalDragMoveDampenCurve{"linear -6:-1.5 -2.2:-1 -1:-0.6 0:0 1:0.3 4:0.6"},
      introductionCurve{"0:0 0.7:1.05 0.9:0.98 1.1:1"};
  float introDelay = 1, releaseToTarget = 170, releaseDamp = 0.9f, dragRopeSpeed = 20,
        releaseRopDeceleration = 0.5f;
  SeedVerletEdge edge;  // what they all are like

  std::vector<SeedVerletPoint> points_;
  std::vector<engine::Ref<CrossBreedSelectorBox>> boxes_;  // of the points between the two ends
  std::vector<float> distances_;                           // between neighbours
  int pressedIndex_ = -1, goingToIdlePoint_ = -1;
  Vector3 touchOffset_, initialTouchPos_, dragRopeTarget_, dragRopeSpeed_, dragRopeReleaseSpeed_,
      dragRopeIntroPos_, dragRopeStartPos_, dragRopeTouchStartPos_;
  float now_ = 0, left_ = 0, touchStartTime_ = 0, dragRopeStartTime_ = 0, introX_ = 0, audioSpeedRef_ = 0;
  bool draggingRope_ = false, doingIntro_ = true, doingIntroDelay_ = true;
  SceneAudioHub::Source loopSource_;
};

// What is seen of it.
class CrossBreedSelectorRopeMesh : public UpdateManagedBehaviour, public ILateTickable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rootTrans", rootTrans), f("tube", tube); }
  void LateTick() override;

 private:
  engine::Ref<engine::SceneObject> rootTrans;  // its children are the rope's places, from the left
  engine::Ref<Toolkit::TubeRenderer> tube;
};

}  // namespace Greenvat
