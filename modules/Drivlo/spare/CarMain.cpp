/*
 * Drives one of several cars from the keyboard. OnStart picks the first car, OnFrame handles the
 * keys for switching and then lets SendInput turn the held keys into steering, motor and brake for
 * the current one. currentCar_ is an index into Cars, so Current may be called only while that
 * list isn't empty. The driving direction and the released-key flag last from frame to frame.
 */
#include "modules/Drivlo/spare/CarMain.h"

#include <algorithm>
#include <utility>

#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarSound.h"
#include "modules/Drivlo/spare/CarViews.h"

using namespace engine;

namespace Drivlo {

void CarMain::Fields(FieldVisitor& f) {
  f("m_Cars", Cars), f("m_StartupCar", startupCar), f("m_MainCamera", MainCamera),
      f("m_ReverseRequiresStop", reverseRequiresStop), f("m_ShowHelp", showHelp),
      f("m_GuiEnabled", guiEnabled);
}

// Keys alone drive them.
void CarMain::OnStart() {
  StartGui();
  for (const Ref<CarController>& car : Cars)
    if (Ref<CarExternalInput> other = car->Get<CarExternalInput>()) other->SetEnabled(false);
  // A start index beyond the list picks the last car: 7 of 3 cars becomes 2.
  if (!Cars.empty()) SelectCar(std::clamp(startupCar, 0, static_cast<int>(Cars.size()) - 1));
}

CarController& CarMain::Current() const { return *Cars[static_cast<size_t>(currentCar_)]; }

// The others stand with their brakes on.
void CarMain::SelectCar(int car) {
  currentCar_ = car;
  // The newly chosen car starts out driving forward.
  reverses_ = false;
  // Sent once. Later input goes to the current car only.
  for (const Ref<CarController>& other : Cars)
    if (other.Get() != &Current()) other->SetSteeringAndMotor(0, 0, 1);
  if (MainCamera) MainCamera->Target = &Current().Owner();
}

// Down brakes and then drives back; up does the same for a car that drives back.
bool CarMain::SendInput(CarController& car, bool requiresStop, bool& brakeRelease) {
  const auto held = [](Key key) { return Input::KeyHeld(key) ? 1.0f : 0.0f; };
  const float steer = held(Key::kRight) - held(Key::kLeft), handbrake = held(Key::kSpace);
  float ahead = held(Key::kUp), back = held(Key::kDown);
  if (ahead == 0 && back == 0) brakeRelease = true;
  const float speed = car.Speed();
  // Squared, so that the sign of the speed doesn't matter.
  const bool mayChange = !requiresStop || (speed * speed < GEARSPEEDMIN && brakeRelease);
  if (mayChange && (reverses_ ? ahead : back) > 0) reverses_ = !reverses_;
  if (ahead > 0 || back > 0) brakeRelease = false;
  // From here on ahead means the way the car is driving and back means its brake.
  if (reverses_) std::swap(ahead, back);
  const float motor = ahead * CarController::kFullMotor * (reverses_ ? -1.0f : 1.0f);
  car.SetSteeringAndMotor(motor, steer * car.maxSteeringAngle, std::max(back, handbrake));
  return steer != 0 || ahead > 0 || back > 0 || handbrake > 0;
}

void CarMain::OnFrame() {
  if (Cars.empty()) return;
  // Comes before SendInput, so this frame's keys already go to the new car.
  if (Input::KeyWentDown(Key::kTab)) SelectCar((currentCar_ + 1) % static_cast<int>(Cars.size()));
  if (Input::KeyWentDown(Key::kH)) showHelp = !showHelp;
  if (MainCamera && Input::KeyWentDown(Key::kC)) MainCamera->Next();
  if (MainCamera && Input::KeyWentDown(Key::kM)) MainCamera->ToggleMap();
  SendInput(Current(), reverseRequiresStop, brakeRelease_);
}

void CarMain::OnGui() {
  if (!guiEnabled || Cars.empty()) return;
  Gui::BeginArea({10, 10, 320, 220}, &Gui::Skin().box);
  Gui::Label("Speed: " + std::to_string(static_cast<int>(Current().Speed())));
  // Sound and anti-roll aid are optional; a car without them just lacks the line.
  if (Ref<CarSound> sound = Current().Get<CarSound>())
    Gui::Label("Gear: " + (sound->currentGear < 0 ? "R" : std::to_string(sound->currentGear)));
  if (Ref<CarAntiRollForward> aid = Current().Get<CarAntiRollForward>())
    aid->SetEnabled(Gui::Toggle(aid->Enabled(), "Keeps from rolling over"));
  reverseRequiresStop = Gui::Toggle(reverseRequiresStop, "Stops before it drives back");
  if (showHelp) Gui::Label("Arrows: drive\nSpace: brake\nTab: next car\nC: next camera\nM: map\nH: help");
  Gui::EndArea();
}

}  // namespace Drivlo
