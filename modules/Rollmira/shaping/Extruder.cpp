/*
 * Keeps the machine's mood and passes events on to its six parts. While the player is at the
 * shaping station, each frame checks the nozzle shape, the food count and the mood, in this order,
 * and then lets the parts update, so they see the state of the same frame. Arrival and departure
 * are found by comparing with atStation_. The parts reach the machine through Extruder() and share
 * its curves and the shaper's settings.
 */
#include "modules/Rollmira/shaping/Extruder.h"

#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

ShapeMachineExtruder& ShapeMachineSubComponent::Extruder() const {
  // The cast isn't checked, so these parts can only belong to a ShapeMachineExtruder.
  return *static_cast<ShapeMachineExtruder*>(master);
}
ShaperTool& ShapeMachineSubComponent::Shaper() {
  return *TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool);
}
float ShapeMachineSubComponent::Setting(bool girth) {
  // True asks for the girth, false for the twist.
  return Shaper().GetShapePropertyInfo(girth ? ShapeProperty::Girth : ShapeProperty::Twist)->value;
}
const Toolkit::Vector3AnimationCurve& ShapeMachineSubComponent::Curve(const char* name) {
  return (*Curves().shapeMachine)[name];
}

void ShapeMachineExtruder::Fields(FieldVisitor& f) {
  f("mouth", mouth), f("body", body), f("eyes", eyes), f("lights", lights), f("buttons", buttons);
  f("sounds", sounds), f("noFoodIndication", noFoodIndication);
}

// EachPart() in the header has its own list of the same parts, so a new one must be added in both
// places, and in Fields() too.
void ShapeMachineExtruder::Init() {
  InitSubComponent(mouth);
  InitSubComponent(body);
  InitSubComponent(eyes);
  InitSubComponent(lights);
  InitSubComponent(buttons);
  InitSubComponent(sounds);
}

// --- The station

void ShapeMachineExtruder::_Tick() {
  MasterBehaviour::_Tick();
  bool isThere = TheGame().stationManager->IsAt(StationType::FoodShaping);
  // On arrival the parts get the start and the first update in the same frame. On leaving they get
  // the end and no further update.
  if (isThere != atStation_) isThere ? OnStationStart() : OnStationEnd();
  if (atStation_) OnStationUpdate();
}

void ShapeMachineExtruder::OnStationStart() {
  EachPart([](ShapeMachineSubComponent& part) { part.OnStationStart(); });
  atStation_ = true;
}

void ShapeMachineExtruder::OnStationEnd() {
  EachPart([](ShapeMachineSubComponent& part) { part.OnStationEnd(); });
  atStation_ = false;
}

void ShapeMachineExtruder::OnCollision(const Contact2D& contact) {
  // Contacts away from the station are dropped, so the parts don't react to them.
  if (atStation_) EachPart([&](ShapeMachineSubComponent& part) { part.OnCollision(contact); });
}

// Food grows where the mouth is.
void ShapeMachineExtruder::LateTick() {
  // Position and direction are copied afresh on each call, without asking whether the station is
  // active.
  SceneObject& piece = TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool)->shapeMesh->Owner();
  piece.SetPosition(mouth.extrusionPivot->Position());
  piece.SetRotation(Quaternion::LookRotation(mouth.extrusionPivot->Forward()));
  piece.Get<ShapeMesh>()->SetBaseRotation(mouth.HoleRotation());
}

// --- The mood

void ShapeMachineExtruder::SetState(State state) {
  if (state == state_) return;
  // The parts are told while state_ still holds the old mood, so GetState() gives the old one
  // during the call. Setting the same mood again returns above and doesn't restart its time.
  EachPart([&](ShapeMachineSubComponent& part) { part.SetState(state_, state); });
  state_ = state;
  stateTime_ = 0;
  startStateTime_ = Game::time;
}

void ShapeMachineExtruder::CheckShape() {
  int shape = TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool)->ShapeVersion();
  // Only a differing version counts, so several changes between two checks are told as one.
  if (shape == nozzleShape_) return;
  nozzleShape_ = shape;
  EachPart([](ShapeMachineSubComponent& part) { part.OnShapeChanged(); });
}

// Six pieces at once are worth a wink.
void ShapeMachineExtruder::CountFood() {
  constexpr int kMany = 6;
  int count = TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool)->shapeMachine->GetFoodCount();
  if (count == foodPieces_) return;
  EachPart([&](ShapeMachineSubComponent& part) { part.OnFoodCountChanged(foodPieces_, count); });
  // Only an idle machine reacts with its mood: a count of 3 makes it happy, 6 makes it wink. In
  // other moods just the parts hear of the change.
  if (count > 0 && state_ == State::Idle) SetState(count >= kMany ? State::Wink : State::Happy);
  foodPieces_ = count;
}

void ShapeMachineExtruder::UpdateState() {
  constexpr float kGlad = 0.9f;
  const ShaperTool& shaper = *TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool);
  if (state_ != State::None) stateTime_ += Game::deltaTime;
  // Shaping goes before all else and also cuts a wink or a happy moment short.
  if (shaper.IsShaping()) return SetState(shaper.HasFullyExtruded() ? State::Extruded : State::Extruding);
  // This sets the start time anew, so the next line returns and the machine stays happy for 0.9 s
  // before it settles.
  if (state_ == State::Extruding || state_ == State::Extruded) SetState(State::Happy);
  if ((state_ == State::Wink || state_ == State::Happy) && Game::time - startStateTime_ < kGlad) return;
  // Food makes it idle. Without food it depends on whether the machine is running: NoFood if so,
  // otherwise Sleeping.
  SetState(shaper.shapeMachine->HasFood()     ? State::Idle
           : shaper.shapeMachine->IsShaping() ? State::NoFood
                                              : State::Sleeping);
}

void ShapeMachineExtruder::OnStationUpdate() {
  const ShaperTool& shaper = *TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool);
  if (noFoodIndication->IsShowing() && !shaper.shapeMachine->HasFood()) noFoodIndication->Hide();
  CheckShape();
  // Must come before UpdateState(), which then keeps a fresh wink or happy mood instead of setting
  // Idle.
  CountFood();
  UpdateState();
  EachPart([](ShapeMachineSubComponent& part) { part.OnStationUpdate(); });
}

}  // namespace Rollmira
