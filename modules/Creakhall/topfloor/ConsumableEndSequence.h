#pragma once
// How one thing is eaten: it rises from its plate to somebody's mouth, gets smaller bite by bite, and is
// gone. What travellers eat is eaten by itself; the child taps for a bite, or
// holds it for one after the other.
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

class TopFloorConsumableEndSequence : public Toolkit::SubComponent {
 public:
  enum class State { None, Eating, Disappearing };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void StartConsumptionRitual(engine::SceneObject& eatingPivot, bool autoConsume);
  void StopConsumptionRitual();
  void Reset();
  bool IsEating() {
    return std::exchange(_hasEaten, false);
  }  // whether there was a bite since it was last asked

  engine::Ref<engine::SceneObject> graphicsPivot, eyesPivot;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Bite();
  void ShowBites();
  bool IsGone() const { return !biteMeshes.empty() && bites_ > static_cast<int>(biteMeshes.size()); }
  engine::Ref<engine::MeshRenderer> eatingMeshFilter;
  std::vector<engine::Ref<engine::Mesh>>
      biteMeshes;  // what is left after each bite; none: it keeps its shape
  engine::Curve raiseCurve{"0:0 0.2:-0.04 1.1:1.04 1.4:1"},
      biteScaleCurve{"0:0 0.07:-0.2 0.2:0.14 0.35:-0.05 0.5:0"}, disappearScaleCurve{"0:1 0.12:1.2 0.4:0"};
  float biteInterval = 1.3f, travellersStartGoingUpDelay = 0.3f;  // seconds, of travellers
  float eyesSink = 0.15f;                                         // until the last bite

  engine::Ref<engine::SceneObject> pivot_;
  engine::Ref<engine::Collider3D> collider_;
  engine::Ref<STTouch> touch_;  // that bites
  engine::Ref<engine::Mesh> wholeMesh_;
  State _state = State::None;
  bool auto_ = true, _hasEaten = false;
  int bites_ = 0;
  float raiseTime_ = 0, nextBite_ = 0, biteTime_ = 1, disappearTime_ = -1, speed_ = 1;
  Vector3 from_, restPosition_, restScale_, eyesRest_;
  engine::Quaternion fromRotation_;
};

}  // namespace Creakhall
