#pragma once
// Somebody who waits, boards or leaves. Walks from clip to clip like the crane.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/system/TouchManager.h"

namespace Tracklet {

class PassengerGui;

class Passenger final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  void initOnPlatform() { playStateAnimation("passenger_idle", false); }
  void enterCar(int inSeatNumber);
  void noSpace() { playStateAnimation("passenger_enter_blocked", true); }
  void exitCar(int inSeatNumber);
  int seatNumber = -1;  // of one that boards or leaves; -1 while it waits

 private:
  void playStateAnimation(const std::string& anim, bool fades);
  void checkNextState();
  // Called by the clips.
  void playStepSoundGroundLeft();
  void playStepSoundGroundRight();
  void playStepSoundFloorLeft();
  void playStepSoundFloorRight();
  void castDoorCloseEvent();
  std::string state_;
  bool isAnimating_ = false;
};

// What a character wears; its head is a model of its own.
class PassengerColors final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Coat", m_Coat), f("m_Fur", m_Fur); }
  void OnCreate() override;

 private:
  engine::Color m_Coat{1, 1, 1}, m_Fur{1, 1, 1};
};

// Where they wait on the platform; a touch there is a touch on who waits.
class PassengerSpawner final : public engine::Component, public TouchHandler {
 public:
  void Activate() { TouchManager::AddListener(TouchPriority::GUIControls, this); }
  void Deactivate() { TouchManager::RemoveListener(this); }

 private:
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
};

// Eight characters take turns, so that the same face doesn't come back at once.
class PassengerController final : public engine::Component {
 public:
  std::string GetAvailableCharacterName();
  void addToAvailableCharacters(const std::string& name) { availableCharacters_.push_back(name); }

 private:
  std::vector<std::string> availableCharacters_;
};

}  // namespace Tracklet
