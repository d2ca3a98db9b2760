#include "modules/Rollmira/shaping/Extruder.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/stations/CameraManager.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;
using State = Rollmira::ShapeMachineState;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& MachineCurve(const char* name) {
  return (*Curves().shapeMachine)[name];
}

void ShapeMachineExtruder::Fields(FieldVisitor& f) {
  f("shapeMachine", shapeMachine), f("body", body), f("nozzleTransform", nozzleTransform);
  f("noFoodIndication", noFoodIndication);
}

void ShapeMachineExtruder::Setup() {
  skin_ = body->Get<SkinnedMeshRenderer>();
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
  nozzleScale_ = nozzleTransform->LocalScale();
  nozzleHome_ = nozzleTransform->LocalRotation();
  bodyHome_ = body->Owner().LocalPosition();
  bodyTurn_ = body->Owner().LocalRotation();
  girth_.RestAt(1);
}

// --- Its mood

void ShapeMachineExtruder::SetState(State state) {
  if (state == state_) return;
  if (state_ == State::Sleeping) openEyesTime_ = 0;
  if (state == State::Happy || state == State::Wink) body->Jiggle(1);
  state_ = state;
  stateTime_ = 0;
}

// Glad for a moment about everything that it gets; six pieces at once are worth a wink.
void ShapeMachineExtruder::TickState() {
  constexpr float kGlad = 0.9f;
  constexpr int kMany = 6;
  int count = shapeMachine->GetFoodCount();
  if (count != foodPieces_) {
    if (count > foodPieces_ && state_ == State::Idle) SetState(count >= kMany ? State::Wink : State::Happy);
    foodPieces_ = count;
  }
  stateTime_ += Game::deltaTime;
  if (shapeMachine->IsShaping())
    return SetState(shapeMachine->HasFullyExtruded() ? State::Extruded : State::Extruding);
  if (state_ == State::Extruding || state_ == State::Extruded) SetState(State::Happy);
  if ((state_ == State::Wink || state_ == State::Happy) && stateTime_ < kGlad) return;
  SetState(shapeMachine->HasFood()              ? State::Idle
           : shapeMachine->IsAskedWithoutFood() ? State::NoFood
                                                : State::Sleeping);
}

// It is there as long as there is something to cut.
void ShapeMachineExtruder::TickFlag() {
  constexpr float kAwake = 0.1f;
  if (noFoodIndication->IsShowing() && !shapeMachine->HasFood()) noFoodIndication->Hide();
  if (!noFoodIndication->IsShowing() && shapeMachine->HasExtruded()) noFoodIndication->Show();
  if (openEyesTime_ < 0) return;
  openEyesTime_ += Time::DeltaTime();
  if (openEyesTime_ <= kAwake) return;
  openEyesTime_ = -1;
  if (shapeMachine->HasFood()) noFoodIndication->Show();
}

void ShapeMachineExtruder::TickEyes() {
  static constexpr std::string_view kShapes[] = {"",      "",       "Sleeping", "Happy", "Happy",
                                                 "Happy", "NoFood", "Blink",    "Wink"};
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    if (shapes[i].name == "Blink") continue;
    bool isWanted = shapes[i].name == kShapes[static_cast<size_t>(state_)];
    weights_[i] = Lerp(weights_[i], isWanted ? 100 : 0, 14 * Time::DeltaTime());
    skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
  }
  Ref<Food> food = TheGame().foodManager->GetLastInteractedFood();
  body->LookAt(food ? food->Owner().Position() : TheGame().cameraManager->mainCamera->Owner().Position());
}

// --- Mouth and body

float ShapeMachineExtruder::Reaction(const char* curve, float& time) const {
  if (time < 0) return 0;
  const Toolkit::Vector3AnimationCurve& reaction = MachineCurve(curve);
  time += Game::deltaTime;
  float value = reaction.x(time);
  if (time > reaction.Duration()) time = -1;
  return value;
}

void ShapeMachineExtruder::OnShapeChanged() {
  if (shapeTime_ < 0) shapeTime_ = 0;
}

// The nose is as wide as what will come out, turns with its twist, and gathers breath for a whole piece.
void ShapeMachineExtruder::TickMouth() {
  constexpr float kMin = 0.75f, kMax = 1.3f;
  float seconds = Game::clampedSmoothDeltaTime, before = girth_.value, turned = twist_.value;
  girth_.Tick(Lerp(kMin, kMax, shapeMachine->Girth()), seconds,
              {.stiffness = 400, .damping = 14, .maxSpeed = 20});
  girth_.KeepWithin(kMin, kMax, 0.5f);
  twist_.Tick(shapeMachine->Twist(), seconds, {.stiffness = 500, .damping = 16, .maxSpeed = 12});
  sway_.Push(((girth_.value - before) * 60 + (twist_.value - turned) * 90));
  if (shapeMachine->IsLoading() && loadTime_ < 0) {
    loadTime_ = 0;
  } else if (!shapeMachine->IsLoading() && loadTime_ >= 0) {
    loadTime_ = -1;
    releaseTime_ = 0;
  }
  if (loadTime_ >= 0) loadTime_ += Game::deltaTime;
  float more = Reaction("nozzleReactToShapeChangeRetractScaleCurve", shapeTime_) +
               Reaction("nozzleReactToFullShapeReleaseScaleCurve", releaseTime_) +
               (loadTime_ >= 0 ? MachineCurve("nozzleReactToFullShapeLoadScaleCurve").x(loadTime_) : 0);
  float wide = std::max(girth_.value + more, kMin);
  nozzleTransform->SetLocalScale(Scale(nozzleScale_, {1 + more, wide, wide}));
  nozzleTransform->SetLocalRotation(nozzleHome_ * Quaternion::AngleAxis(twist_.value * 180, {1, 0, 0}));
}

void ShapeMachineExtruder::OnCollision(float fromSide, float strength) {
  if (impactTime_ >= 0) return;
  impactTime_ = 0;
  impactSide_ = fromSide * strength;
}

void ShapeMachineCollisionDetector::OnContactBegin(const Contact2D& contact) {
  if (contact.count == 0) return;
  float aside = contact.points[0].point.x - shapeMachine->Owner().Position().x;
  shapeMachine->OnCollision(aside < 0 ? 1.f : -1.f, std::min(contact.relativeVelocity.Length() / 3, 1.f));
}

void ShapeMachineExtruder::TickBody() {
  float lean = sway_.Tick(0, Time::DeltaTime(), {.stiffness = 260, .damping = 9});
  const Toolkit::Vector3AnimationCurve& impact = MachineCurve("bodyOffsetDueToFoodImpactCurve");
  Vector3 offset;
  if (impactTime_ >= 0) {
    impactTime_ += Game::deltaTime;
    offset = impact.Evaluate(impactTime_);
    lean += MachineCurve("bodyRotationDueToFoodImpactCurve").z(impactTime_) * impactSide_;
    if (impactTime_ > impact.Duration()) impactTime_ = -1;
  }
  body->Owner().SetLocalPosition(bodyHome_ + offset);
  body->Owner().SetLocalRotation(Quaternion::AngleAxis(lean, {0, 0, 1}) * bodyTurn_);
}

void ShapeMachineExtruder::Tick() {
  if (!TheGame().stationManager->IsAt(StationType::FoodShaping)) return;
  TickState();
  TickFlag();
  TickEyes();
  TickMouth();
  TickBody();
}

}  // namespace Rollmira
