#pragma once
// How the selector comes in when the attic opens, and how a puzzle that is over leaves.
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

class TopFloorEnterRoomRitual : public Toolkit::MasterBehaviour {
 public:
  enum class State { None, Opening, Ending };
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  void StartIntroRitual();
  void SkipIntroRitual();  // all is where it belongs
  void StartEndRitual();   // the puzzle leaves, and then the selector comes in
  bool IsAnimating() const { return state_ != State::None; }

 private:
  void LiftRings();
  void Arrive(float t);
  void CarryAway(float t);
  engine::Color startingColor{0.06f, 0.03f, 0.14f, 1};  // of the dark at first
  float introDuration = 3;
  engine::Curve arriveCurve{"0:8 1.1:0.3 1.5:0.55 2:0 2.6:0"};  // height above its place
  engine::Curve leaveScaleCurve{"0:1 0.25:1.15 1.3:0"}, leaveHeightCurve{"0:0 0.25:-0.15 1.3:5"};
  std::vector<float> ringsLandAt{1.3f, 1.7f, 2.1f};  // seconds

  State state_ = State::None;
  float time_ = 0;
  bool arrives_ = false;
  engine::Vector3 selectorPlace_;
};

}  // namespace Creakhall
