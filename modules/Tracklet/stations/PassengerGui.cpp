/*
 * Runs a stop from arrival to departure: the buttons pop up, taps board who waits or queue who
 * leaves, and departure settles whatever is still under way. A seat's state lives in its button,
 * and the model at its window follows from that. Boarding and leaving are chains of callbacks: the
 * passenger's clip or tween reports back here, which moves the seat on and starts the next step. A
 * platform must have been prepared by placePassengerAtNextStation before the train arrives, since
 * arrival uses the spawner chosen there.
 */
#include "modules/Tracklet/stations/PassengerGui.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/cab/HornHandleController.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/sounds/MusicController.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static Ref<PassengerGui> Gui() { return World::FindFirst<PassengerGui>(Inactive::kInclude); }

// --- A seat

void SeatButton::buttonReleased() { Gui()->SeatButtonPressed(*this); }

void SeatButton::bounce(bool bounces) {
  Tweens& tweens = Tweens::Of(*Face());
  tweens.Stop("bounce");
  // Stopping may leave the face anywhere along its bounce, so it is put back before a new one
  // starts.
  Face()->SetLocalPosition({});
  if (!bounces) return;
  Tween bounce{"bounce", 1.2f};
  bounce.loop = true;
  tweens.Punch(std::move(bounce), {0, 0.5f, 0});
}

// The free side is in front at 0 degrees, who sits there at 180.
void SeatButton::setState(State next, bool silent) {
  state_ = next;
  // In the two states between, the seat bounces and takes no touch, so a passenger on the move
  // can't be sent off a second time.
  bool answers = next == State::vacant || next == State::occupied;
  if (answers)
    Activate();
  else
    Deactivate();
  bounce(!answers);
  // The face stays turned to the passenger until they are out; only vacant turns it back.
  if (next == State::willBeVacant) return;
  float angle = next == State::vacant ? 0 : 180;
  Tweens& tweens = Tweens::Of(*Face());
  tweens.Stop("turn");
  if (silent) return Face()->SetLocalEulerAngles({0, angle, 0});
  tweens.Turn({"turn", 0.8f, 0, Easing::kBounce}, {0, angle, 0});
  // No flip sound for occupied: the button has already turned at willBeOccupied.
  if (next != State::occupied) Utils::Play("Sounds/btn_flip", 0.4f);
}

// --- The car

void PassengerCar::OnCreate() {
  Messenger<>::addListener(MessageType::CloseDoor, {this, &PassengerCar::closeEnterDoorOnly});
}

void PassengerCar::Slide(SceneObject& door, bool& isOpen, bool open, float side) {
  // Nothing moves or sounds if the door is already bound for that side. Boarding asks for the
  // enter door again after the arrival has opened it, and its closing is asked for both by the
  // CloseDoor message and by passengerDidEnterTheCar.
  if (std::exchange(isOpen, open) == open) return;
  Tweens& tweens = Tweens::Of(door);
  tweens.Stop("door");
  tweens.Move({"door", 1.2f, 0, Easing::kSine, EaseSide::kInOut}, {0, 0, open ? side * 1.25f : 0});
  Utils::Play(open ? "Sounds/passengerCar_door_opening" : "Sounds/passengerCar_door_closing", 0.5f);
}

void PassengerCar::instantCloseDoors() {
  for (const Ref<SceneObject>& door : {m_EnterDoor, m_ExitDoor}) {
    // A tween still running would pull the door away from its closed place again.
    Tweens::Of(*door).Stop("door");
    door->SetLocalPosition({});
  }
  enterDoorIsOpen_ = exitDoorIsOpen_ = false;
}

bool PassengerCar::OnFingerDown(int, Vector2 position) { return Utils::PickObject(position) == &Owner(); }
bool PassengerCar::OnFingerUp(int, Vector2 position, float) {
  if (!OnFingerDown(0, position)) return false;
  Gui()->carWasTouched();
  return true;
}

// --- Platforms

static Ref<SceneObject> PlatformOf(int station) {
  return Utils::Find("PassengerStation" + std::to_string(station) + "/PassengerObject/PassengerSpawner");
}

void PassengerGui::placePassengerAtNextStation(const SceneObject& station) {
  passengerSpawner_ =
      PlatformOf(Utils::NumberOf(station) % numberOfPassengerStations + 1)->GetOrAdd<PassengerSpawner>();
  currentPassenger_ = placePassenger(Characters().GetAvailableCharacterName());
  if (currentPassenger_) currentPassenger_->initOnPlatform();
  passengerIsWaitingOnPlatform_ = static_cast<bool>(currentPassenger_);
}

// Who was left waiting goes home.
void PassengerGui::removePassengerFromLastStation(const SceneObject& station) {
  // The station before, counted round: from 1 it is (1 + 3 - 2) % 3 + 1 = 3, from 2 it is 1.
  // Adding the number of stations keeps the remainder from going negative.
  int last = (Utils::NumberOf(station) + numberOfPassengerStations - 2) % numberOfPassengerStations + 1;
  // Walks a copy of the children, so that destroying them can't disturb the loop.
  for (SceneObject* left : std::vector<SceneObject*>(PlatformOf(last)->Children())) {
    Characters().addToAvailableCharacters(left->Name());
    Destroy(left);
  }
}

Ref<Passenger> PassengerGui::placePassenger(const std::string& name) {
  Ref<SceneObject> made = Utils::Make("passengers/" + name, passengerSpawner_->Owner());
  return made ? made->GetOrAdd<Passenger>() : Ref<Passenger>();
}

// --- Seats

void PassengerGui::OnStart() {
  // Each seat needs a button from the start, because SeatAt's result is used unchecked elsewhere.
  // The faces of these first ones are replaced when somebody boards.
  for (int seat = 0; seat < numberOfSeats; ++seat)
    setPassengerButton("Passenger" + std::to_string(seat + 1), seat)->hideQuick();
}

Ref<SeatButton> PassengerGui::SeatAt(int seatNumber) const {
  return gui->FindChild("button" + std::to_string(seatNumber + 1))->GetBelow<SeatButton>(Inactive::kInclude);
}

Ref<SeatButton> PassengerGui::setPassengerButton(const std::string& passengerName, int seatNumber) {
  if (Ref<SeatButton> before = SeatAt(seatNumber)) {
    before->Deactivate();
    // Gone at once, so that SeatAt finds the new button and not the old one when
    // letPassengerEnterCar goes over the seats.
    DestroyNow(&before->Owner());
  }
  Ref<SceneObject> slot = gui->FindChild("button" + std::to_string(seatNumber + 1));
  Ref<SeatButton> seat = Utils::Make("passengers/" + passengerName + "Button", *slot)->GetOrAdd<SeatButton>();
  seat->passengerName = passengerName;
  seat->seatNumber = seatNumber;
  seat->setState(SeatButton::State::vacant, true);
  return seat;
}

void PassengerGui::trainArrivedAtStation() {
  trainEnteredStation_ = true;
  lookOut(true);
  for (int seat = 0; seat < numberOfSeats; ++seat) SeatAt(seat)->show(0.2f * static_cast<float>(seat));
  passengerCar->openEnterDoor();
  passengerSpawner_->Activate();
  passengerCar->Activate();
}

void PassengerGui::carWasTouched() {
  if (!passengerIsWaitingOnPlatform_ || !currentPassenger_) return;
  std::vector<int> free;
  for (int seat = 0; seat < numberOfSeats; ++seat)
    if (SeatAt(seat)->isVacant()) free.push_back(seat);
  if (free.empty())
    currentPassenger_->noSpace();
  else
    letPassengerEnterCar(free[static_cast<size_t>(Random::Range(0, static_cast<int>(free.size())))]);
}

void PassengerGui::SeatButtonPressed(SeatButton& seat) {
  // Only vacant and occupied seats take touches, so one that isn't vacant has somebody to let out.
  if (!seat.isVacant())
    addPassengerToExitQueue(seat);
  else if (passengerIsWaitingOnPlatform_)
    letPassengerEnterCar(seat.seatNumber);
}

// --- Boarding

void PassengerGui::letPassengerEnterCar(int seatNumber) {
  // Cleared before anything else, so that further taps on seats, car or platform can't board the
  // same passenger twice.
  passengerIsWaitingOnPlatform_ = false;
  passengerSpawner_->Deactivate();
  passengerCar->Deactivate();
  passengerCar->openEnterDoor();
  // Marked before the loop below, which hides the vacant buttons: this one stays up and bounces
  // until the passenger is in. With seats 0, 2 and 3 still vacant, they go after 0, 0.15 and 0.3
  // seconds. Taken seats stay up, so their passengers can still leave.
  setPassengerButton(currentPassenger_->OwnerName(), seatNumber)->setState(SeatButton::State::willBeOccupied);
  currentPassenger_->enterCar(seatNumber);
  float delay = 0;
  for (int seat = 0; seat < numberOfSeats; ++seat)
    if (SeatAt(seat)->isVacant()) {
      SeatAt(seat)->hide(delay);
      delay += 0.15f;
    }
}

// Whoever has sat down looks out of the window until it is their stop.
void PassengerGui::showAtWindow(int seatNumber, const std::string& passengerName) {
  clearWindow(seatNumber);
  SceneObject& seat = *seats->FindChild("Seat" + std::to_string(seatNumber + 1));
  Ref<SceneObject> sitting = Utils::Make("passengers/" + passengerName, seat);
  if (!sitting) return;
  sitting->GetOrAdd<Passenger>()->initInCar(seatNumber);
  sitting->SetLocalPosition({0, -1.2f, 0});
  Tweens::Of(*sitting).Move({"sitUp", 0.5f, 0, Easing::kSine, EaseSide::kOut}, {});
}

// At a station out to the platform, on the way to where one watches the ride from.
void PassengerGui::lookOut(bool toPlatform) {
  constexpr float kSideways = 66;
  for (SceneObject* seat : seats->Children())
    Tweens::Of(*seat).Turn({"lookOut", 0.8f, 0, Easing::kSine, EaseSide::kInOut},
                           {0, toPlatform ? kSideways : -kSideways, 0});
}

void PassengerGui::clearWindow(int seatNumber) {
  SceneObject& seat = *seats->FindChild("Seat" + std::to_string(seatNumber + 1));
  for (SceneObject* sitting : std::vector<SceneObject*>(seat.Children())) Destroy(sitting);
}

// The model goes when the door has closed behind it, and sits at its window then. The tween is the model's own:
// a train that leaves before takes both.
void PassengerGui::passengerDidEnterTheCar(Passenger& passenger) {
  Ref<SeatButton> seat = SeatAt(passenger.seatNumber);
  seat->setState(SeatButton::State::occupied);
  seat->hide(0);
  passengerCar->closeEnterDoorOnly();
  // As long as Slide takes to close a door.
  Tween closed{"enterDoorClosed", 1.2f};
  closed.completed = {&passenger, [this, who = &passenger.Owner(), seatNumber = passenger.seatNumber] {
                        showAtWindow(seatNumber, who->Name());
                        Destroy(who);
                        timeToGo();
                      }};
  Tweens::Of(passenger.Owner()).Run(std::move(closed));
}

// --- Leaving

void PassengerGui::addPassengerToExitQueue(SeatButton& seat) {
  seat.setState(SeatButton::State::willBeVacant);
  exitQueue_.push_back(&seat);
  // Only the first tap starts the queue; later ones just line up, and passengerGotOutFromCar takes
  // them one by one. Tapping seats 0 and 2 lets out 0 at once and 2 when 0 has reported.
  if (!std::exchange(isEmptyingQueue_, true)) takeNextInExitQueue();
}

void PassengerGui::takeNextInExitQueue() {
  Tweens& tweens = Tweens::Of(Owner());
  if (exitQueue_.empty()) {
    isEmptyingQueue_ = false;
    tweens.Run({"delayedCloseDoor", 1, 0.5f, Easing::kLinear, EaseSide::kIn,
                Action(passengerCar.Get(), &PassengerCar::closeExitDoor)});
    return;
  }
  // Somebody tapped within the half second before closing finds the door still open.
  tweens.Stop("delayedCloseDoor");
  Ref<SeatButton> seat = exitQueue_.front();
  exitQueue_.erase(exitQueue_.begin());
  passengerCar->openExitDoor();
  clearWindow(seat->seatNumber);
  if (Ref<Passenger> leaver = placePassenger(seat->passengerName)) leaver->exitCar(seat->seatNumber);
  // The name goes back as soon as the passenger sets out. Those still in the queue have theirs
  // returned by trainIsLeavingStation if the train goes first.
  Characters().addToAvailableCharacters(seat->passengerName);
}

void PassengerGui::passengerGotOutFromCar(Passenger& passenger) {
  Ref<SeatButton> seat = SeatAt(passenger.seatNumber);
  seat->setState(SeatButton::State::vacant);
  // With nobody waiting, a free seat has no one to offer itself to.
  if (!passengerIsWaitingOnPlatform_) seat->hide(0);
  takeNextInExitQueue();
  // Queued seats are willBeVacant and count as not empty, so the call to go waits for the last one
  // out.
  bool empty = true;
  for (int i = 0; i < numberOfSeats; ++i) empty = empty && SeatAt(i)->isVacant();
  if (empty && !passengerIsWaitingOnPlatform_) timeToGo();
}

// --- And on

void PassengerGui::timeToGo() {
  if (!trainEnteredStation_ || *CameraController::currentCameraType != CameraType::Fixed) return;
  static constexpr const char* calls[] = {"Sounds/whistle", "Sounds/whistle_plus_driver",
                                          "Sounds/driver_time_to_go"};
  // Draws 0 to 4: three in five play one of the sounds, 3 and 4 sound the horn. The button pulses
  // in either case.
  int outcome = Random::Range(0, 5);
  if (outcome < 3)
    Utils::Play(calls[outcome], 0.7f);
  else if (Ref<HornHandleController> horn = World::FindFirst<HornHandleController>())
    horn->honkHornForTime(1.6f);
  Messenger<>::postMessage(MessageType::PulseButton);
}

void PassengerGui::trainIsLeavingStation() {
  // Does nothing unless an arrival came before, so a second call is harmless to seats and names.
  if (!std::exchange(trainEnteredStation_, false)) return;
  lookOut(false);
  for (const Ref<SeatButton>& queued : exitQueue_)
    Characters().addToAvailableCharacters(queued->passengerName);
  exitQueue_.clear();
  for (int i = 0; i < numberOfSeats; ++i) {
    Ref<SeatButton> seat = SeatAt(i);
    bool taken = seat->getState() == SeatButton::State::willBeOccupied ||
                 seat->getState() == SeatButton::State::occupied;
    // Settles what was under way: who was boarding counts as seated, who was tapped to leave as
    // gone.
    seat->setState(taken ? SeatButton::State::occupied : SeatButton::State::vacant, true);
    seat->hideQuick();
    if (!taken)
      clearWindow(i);
    else if (seats->FindChild("Seat" + std::to_string(i + 1))->Children().empty())
      showAtWindow(i, seat->passengerName);
  }
  for (const Ref<Passenger>& passenger : passengerSpawner_->Owner().GetAllBelow<Passenger>())
    if (passenger->seatNumber >= 0) Destroy(&passenger->Owner());
  passengerSpawner_->Deactivate();
  passengerCar->Deactivate();
  passengerCar->instantCloseDoors();
  isEmptyingQueue_ = false;
  Tweens::Of(Owner()).StopAll();
  if (Ref<MusicController> music = World::FindFirst<MusicController>()) music->trainLeaves();
}

// --- The station

void PassengerStationController::OnStart() {
  // The last station prepares station 1, so somebody waits there before the train has left any
  // stop.
  if (Utils::NumberOf(Owner()) == PassengerGui::numberOfPassengerStations)
    Gui()->placePassengerAtNextStation(Owner());
}
void PassengerStationController::Arriving() {
  Gui()->removePassengerFromLastStation(Owner());
  StationController::Arriving();
}
void PassengerStationController::TrainStopped() { Gui()->trainArrivedAtStation(); }
void PassengerStationController::TrainLeaves() {
  // This order matters: leaving clears up through passengerSpawner_, which the next call points at
  // the following platform.
  Gui()->trainIsLeavingStation();
  Gui()->placePassengerAtNextStation(Owner());
}

}  // namespace Tracklet
