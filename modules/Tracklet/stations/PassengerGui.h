/*
 * Declares the seats, the car and the object that ties them together. Touches on a seat, the car
 * or the platform all end in PassengerGui, which changes the seat's state, moves the doors and
 * sends the passenger off; the passenger reports back when done. The station controller frames
 * this: it clears the platform behind on arrival, opens the stop when the train stands, and closes
 * it before preparing the next platform.
 */
#pragma once
// Who sits where. At a station a button a seat pops up over the car: a tap on a free one, on the car or on
// who waits lets the passenger board; a tap on a taken one lets that passenger leave, one after the other.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/gui/NiceButton.h"
#include "modules/Tracklet/stations/Passenger.h"
#include "modules/Tracklet/stations/StationController.h"

namespace Tracklet {

class MusicController;

class SeatButton final : public NiceButton {
 public:
  // Boarding goes from vacant over willBeOccupied to occupied, leaving from there over
  // willBeVacant back to vacant. A departing train cuts either short.
  enum class State { vacant, willBeOccupied, occupied, willBeVacant };
  void buttonReleased() override;
  // Silent sets the face at once, without turn or sound, for new buttons and for a departing
  // train.
  void setState(State next, bool silent = false);
  State getState() const { return state_; }
  bool isVacant() const { return state_ == State::vacant; }
  int seatNumber = 0;
  std::string passengerName;  // whose face it has

 private:
  void bounce(bool bounces);
  State state_ = State::vacant;
};

// Its doors, and touches on it.
class PassengerCar final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_EnterDoor", m_EnterDoor), f("m_ExitDoor", m_ExitDoor);
  }
  void OnCreate() override;
  // The last number is the direction: the enter door opens to +1.25, the exit door to -1.25.
  void openEnterDoor() { Slide(*m_EnterDoor, enterDoorIsOpen_, true, 1); }
  void closeEnterDoorOnly() { Slide(*m_EnterDoor, enterDoorIsOpen_, false, 1); }
  void openExitDoor() { Slide(*m_ExitDoor, exitDoorIsOpen_, true, -1); }
  void closeExitDoor() { Slide(*m_ExitDoor, exitDoorIsOpen_, false, -1); }
  void instantCloseDoors();
  void Activate() { TouchManager::AddListener(TouchPriority::GUIControls, this); }
  void Deactivate() { TouchManager::RemoveListener(this); }

 private:
  void Slide(engine::SceneObject& door, bool& isOpen, bool open, float side);
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  engine::Ref<engine::SceneObject> m_EnterDoor, m_ExitDoor;
  // Where each door is bound for, not where it is: set when the slide begins.
  bool enterDoorIsOpen_ = false, exitDoorIsOpen_ = false;
};

// Has to share its object with a PassengerController, which Characters fetches and uses unchecked.
class PassengerGui final : public engine::Component {
 public:
  static constexpr int numberOfPassengerStations = 3, numberOfSeats = 4;
  void Fields(engine::FieldVisitor& f) override {
    f("m_Gui", gui), f("m_PassengerCar", passengerCar), f("m_Seats", seats);
  }
  void OnStart() override;

  // --- The platforms
  void placePassengerAtNextStation(const engine::SceneObject& station);
  // Takes the station the train arrives at and clears the one before it.
  void removePassengerFromLastStation(const engine::SceneObject& station);

  // --- The car
  void trainArrivedAtStation();
  void trainIsLeavingStation();
  void carWasTouched();  // into any free seat
  void SeatButtonPressed(SeatButton& seat);
  void passengerDidEnterTheCar(Passenger& passenger);
  void passengerGotOutFromCar(Passenger& passenger);
  // Seats count from 0 here, while their objects count from 1: seat 0 is under button1.
  engine::Ref<SeatButton> SeatAt(int seatNumber) const;

 private:
  // Empty if the model can't be made, so callers check before use.
  engine::Ref<Passenger> placePassenger(const std::string& name);
  engine::Ref<SeatButton> setPassengerButton(const std::string& passengerName, int seatNumber);
  void letPassengerEnterCar(int seatNumber);
  void addPassengerToExitQueue(SeatButton& seat);
  void takeNextInExitQueue();
  void showAtWindow(int seatNumber, const std::string& passengerName);
  void clearWindow(int seatNumber);
  void lookOut(bool toPlatform);
  void timeToGo();
  PassengerController& Characters() const { return *Get<PassengerController>(); }

  engine::Ref<engine::SceneObject> gui;
  engine::Ref<PassengerCar> passengerCar;
  engine::Ref<engine::SceneObject> seats;  // behind the windows
  engine::Ref<PassengerSpawner> passengerSpawner_;
  // Still set after boarding; whether somebody waits is told by passengerIsWaitingOnPlatform_.
  engine::Ref<Passenger> currentPassenger_;
  // Only those who haven't set out yet; the one walking out has been taken off already.
  std::vector<engine::Ref<SeatButton>> exitQueue_;
  // isEmptyingQueue_ stays true while the last one walks out, though the queue is empty by then.
  bool passengerIsWaitingOnPlatform_ = false, isEmptyingQueue_ = false, trainEnteredStation_ = false;
};

class PassengerStationController final : public StationController {
 public:
  void OnStart() override;
  void Arriving() override;

 private:
  void TrainStopped() override;
  void TrainLeaves() override;
};

}  // namespace Tracklet
