#pragma once
// Somebody who waits, boards or leaves. Walks from clip to clip like the crane.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Toolkit {
class LivingBody;
}

namespace Tracklet {

class PassengerGui;

class Passenger final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  void initOnPlatform() { playStateAnimation("passenger_idle", false); }
  void initInCar(int inSeatNumber);  // sits there, without a shadow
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
  engine::Ref<engine::SceneObject> m_Shadow;
  engine::Ref<Toolkit::LivingBody> figure_;
  std::string state_;
  bool isAnimating_ = false;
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
