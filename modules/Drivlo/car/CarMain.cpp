/*
 * Lets the keyboard drive one car out of a list, and measures how much a wheel slips. Each frame
 * the selected car gets motor, steering and brake from the held keys, with a gear kept between
 * frames that decides which arrow drives and which brakes. In each physics step a wheel reads
 * those inputs back from its controller and, if it is a motor wheel, sets the grip the controller
 * has left.
 */
#include "modules/Drivlo/car/CarMain.h"

#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "modules/Drivlo/car/CamViews.h"
#include "modules/Drivlo/car/CarController.h"

using namespace engine;

namespace Drivlo {

void CarMain::Fields(FieldVisitor& f) {
  f("m_Cars", Cars), f("m_StartupCar", startupCar), f("m_MainCamera", MainCamera),
      f("m_ReverseRequiresStop", reverseRequiresStop), f("m_ShowHelp", showHelp),
      f("m_GuiEnabled", guiEnabled);
}

void CarMain::OnStart() {
  StartGui();
  // With three cars and a startup index of 5, the last one, index 2, is taken.
  if (!Cars.empty()) SelectCar(std::min(startupCar, static_cast<int>(Cars.size()) - 1));
}

// The others stand with their brakes on.
void CarMain::SelectCar(int car) {
  m_currentCar = car;
  // One call is enough: the controller keeps these values, and with its motor at 0 it rolls to a
  // stop.
  for (size_t i = 0; i < Cars.size(); ++i)
    if (static_cast<int>(i) != car) Cars[i]->SetSteeringAndMotor(0, 0, 1);
  if (MainCamera) MainCamera->Target = &Cars[static_cast<size_t>(car)]->Owner();
}

// If a stop is required, the gear changes only below the speed limit and after both arrows were
// let go, so braking to a halt with the key held doesn't run on into reverse. At speed 10 in
// forward gear, the down arrow gives brake 1; pressed afresh at a standstill, it changes gear, the
// swap makes it the driving key, and the motor gets -1000.
bool CarMain::SendInput(CarController& car, bool requiresStop, bool& brakeRelease) {
  const auto held = [](Key key) { return Input::KeyHeld(key) ? 1.0f : 0.0f; };
  const float steer = held(Key::kRight) - held(Key::kLeft);
  float ahead = held(Key::kUp), back = held(Key::kDown);
  const float speed = car.Speed();
  if (ahead == 0 && back == 0) brakeRelease = true;
  const bool mayChange = !requiresStop || (speed * speed < GEARSPEEDMIN && brakeRelease);
  if (mayChange && (reverses_ ? ahead : back) > 0) reverses_ = !reverses_;
  if (ahead > 0 || back > 0) brakeRelease = false;
  if (reverses_) std::swap(ahead, back);
  const float motor = ahead * CarController::kFullMotor * (reverses_ ? -1.0f : 1.0f);
  car.SetSteeringAndMotor(motor, steer * car.maxSteeringAngle, std::max(back, held(Key::kSpace)));
  return steer != 0 || ahead > 0 || back > 0;
}

void CarMain::OnFrame() {
  if (Cars.empty()) return;
  if (Input::KeyWentDown(Key::kTab)) SelectCar((m_currentCar + 1) % static_cast<int>(Cars.size()));
  if (Input::KeyWentDown(Key::kH)) showHelp = !showHelp;
  if (MainCamera && Input::KeyWentDown(Key::kC)) MainCamera->Next();
  if (MainCamera && Input::KeyWentDown(Key::kM)) MainCamera->ToggleMap();
  SendInput(*Cars[static_cast<size_t>(m_currentCar)], reverseRequiresStop, brakeRelease_);
}

void CarMain::OnGui() {
  if (!guiEnabled || Cars.empty()) return;
  Gui::BeginArea({10, 10, 320, 160}, &Gui::Skin().box);
  Gui::Label("Speed: " + std::to_string(Cars[static_cast<size_t>(m_currentCar)]->Speed()) +
             (reverses_ ? " (reverse)" : ""));
  if (showHelp) Gui::Label("Arrows: drive\nSpace: brake\nTab: next car\nC: next camera\nM: map\nH: help");
  Gui::EndArea();
}

void SimpleCarWheel::Fields(FieldVisitor& f) {
  f("m_IsMotor", isMotor), f("m_MinForwardFriction", minForwardFriction),
      f("m_MaxForwardFriction", maxForwardFriction);
}
void SimpleCarWheel::OnStart() { car_ = GetAbove<CarController>(); }
void SimpleCarWheel::OnStep() {
  if (!car_) return;
  // With the default frictions of 2 and 10, grip falls to 0.2 while braking and returns to 1
  // afterwards.
  if (isMotor)
    car_->gripLeft = (car_->brakeInput > 0 ? minForwardFriction : maxForwardFriction) / maxForwardFriction;
  m_grounded = car_->TouchesGround(Owner().Position());
  const Ref<Rigidbody3D> body = car_->Get<Rigidbody3D>();
  const Vector3 velocity = body->PointVelocity(Owner().Position());
  const float wanted = car_->motorInput / CarController::kFullMotor * car_->TopSpeed();
  // Slips are shares of the top speed, and 0 in the air. At top speed 34 with full motor, driving
  // at 17 gives 0.5; sliding sideways at 3.4 gives 0.1, so the drift factor is 0.3.
  m_forwardSlipRatio = m_grounded ? (wanted - car_->Speed()) / car_->TopSpeed() : 0;
  m_sidewaysSlipRatio = m_grounded ? Dot(velocity, car_->Owner().Right()) / car_->TopSpeed() : 0;
  m_driftFactor = (std::abs(m_forwardSlipRatio) + std::abs(m_sidewaysSlipRatio)) * 0.5f;
}

}  // namespace Drivlo
