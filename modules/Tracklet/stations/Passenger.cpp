/*
 * Drives a passenger from clip to clip: playStateAnimation notes the clip's name in state_,
 * OnFrame notices when it has ended, and checkNextState picks the next by that name. Waiting goes
 * round by chance; boarding ends in a report to the PassengerGui, leaving in the model's
 * destruction. Touches on the platform go to the same PassengerGui, and a list of names deals out
 * the characters.
 */
#include "modules/Tracklet/stations/Passenger.h"

#include "engine/animation/Animation.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/stations/PassengerGui.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static Ref<PassengerGui> Gui() { return World::FindFirst<PassengerGui>(Inactive::kInclude); }

void Passenger::Fields(FieldVisitor& f) {
  f("m_Shadow", m_Shadow);
  f.Operation("playStepSoundGroundLeft", this, &Passenger::playStepSoundGroundLeft);
  f.Operation("playStepSoundGroundRight", this, &Passenger::playStepSoundGroundRight);
  f.Operation("playStepSoundFloorLeft", this, &Passenger::playStepSoundFloorLeft);
  f.Operation("playStepSoundFloorRight", this, &Passenger::playStepSoundFloorRight);
  f.Operation("castDoorCloseEvent", this, &Passenger::castDoorCloseEvent);
}

void Passenger::OnCreate() { figure_ = Owner().GetBelow<LivingBody>(Inactive::kInclude); }

void Passenger::playStepSoundGroundLeft() { Utils::Play("Sounds/passenger_step_ground_left", 0.5f); }
void Passenger::playStepSoundGroundRight() { Utils::Play("Sounds/passenger_step_ground_right", 0.5f); }
void Passenger::playStepSoundFloorLeft() { Utils::Play("Sounds/passenger_step_floor_left", 0.5f); }
void Passenger::playStepSoundFloorRight() { Utils::Play("Sounds/passenger_step_floor_right", 0.5f); }
void Passenger::castDoorCloseEvent() { Messenger<>::postMessage(MessageType::CloseDoor); }

void Passenger::enterCar(int inSeatNumber) {
  seatNumber = inSeatNumber;
  playStateAnimation("passenger_enter", true);
}

void Passenger::exitCar(int inSeatNumber) {
  seatNumber = inSeatNumber;
  playStateAnimation("passenger_exit", false);
  // The report runs on its own clock, 1.6 seconds from the start; the model itself stays until the
  // clip has ended and checkNextState destroys it.
  Tweens::Of(Owner()).Run(
      {"delayedCall", 1, 1.6f, Easing::kLinear, EaseSide::kIn, {this, [this] {
                                                                  Gui()->passengerGotOutFromCar(*this);
                                                                }}});
}

void Passenger::initInCar(int inSeatNumber) {
  seatNumber = inSeatNumber;
  m_Shadow->SetActive(false);
  initOnPlatform();
}

void Passenger::playStateAnimation(const std::string& anim, bool fades) {
  state_ = anim;
  isAnimating_ = true;
  Ref<Animation> animation = Get<Animation>();
  // A fading start rewinds first, because passenger_idle can follow itself and has to begin anew.
  if (fades) {
    animation->Rewind(anim);
    animation->CrossFade(anim, 0.7f);
  } else {
    animation->Stop();
    animation->Play(anim);
  }
  figure_->Play(anim, fades ? 0.25f : 0);
}

void Passenger::OnFrame() {
  if (isAnimating_ && !Get<Animation>()->IsPlaying(state_)) checkNextState();
}

void Passenger::checkNextState() {
  // Cleared first, because playStateAnimation sets it again. The last two branches start no clip,
  // so it stays false and OnFrame doesn't come back here.
  isAnimating_ = false;
  // Runs from 0 to 99, so idle turns to the clock in 14 of 100 cases. A 70 leads from clock_start
  // to passenger_idle_clock, but from there to clock_end.
  int chance = Random::Range(0, 100);
  if (state_ == "passenger_idle")
    playStateAnimation(chance >= 86 ? "passenger_idle_clock_start" : "passenger_idle", true);
  else if (state_ == "passenger_idle_clock_start")
    playStateAnimation(chance < 66 ? "passenger_idle_clock_end" : "passenger_idle_clock", true);
  else if (state_ == "passenger_idle_clock")
    playStateAnimation(chance >= 71 ? "passenger_idle_clock" : "passenger_idle_clock_end", true);
  else if (state_ == "passenger_idle_clock_end" || state_ == "passenger_enter_blocked")
    playStateAnimation("passenger_idle", true);
  else if (state_ == "passenger_enter") {
    state_ = "inCar";
    Gui()->passengerDidEnterTheCar(*this);
  } else {
    state_ = "away";
    Destroy(&Owner());
  }
}

bool PassengerSpawner::OnFingerDown(int, Vector2 position) { return Utils::PickObject(position) == &Owner(); }
bool PassengerSpawner::OnFingerUp(int, Vector2 position, float) {
  // The finger must also lift over this object; a touch that slid off it isn't taken.
  if (!OnFingerDown(0, position)) return false;
  Gui()->carWasTouched();
  return true;
}

// Draws among the first four and takes the name out until addToAvailableCharacters puts it back at
// the end. With Passenger1 to Passenger8 in order, index 2 gives Passenger3; put back, it stands
// eighth, behind the four that can be drawn.
std::string PassengerController::GetAvailableCharacterName() {
  if (availableCharacters_.empty())
    for (int i = 1; i <= 8; ++i) availableCharacters_.push_back("Passenger" + std::to_string(i));
  auto drawn = availableCharacters_.begin() +
               Random::Range(0, std::min(static_cast<int>(availableCharacters_.size()), 4));
  std::string name = *drawn;
  availableCharacters_.erase(drawn);
  return name;
}

}  // namespace Tracklet
