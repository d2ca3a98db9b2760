#pragma once
// What else there is to touch on the locomotive: the speedometer and the tea in the cab, a switch on the
// roof.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class TrainController;

class SpeedometerController final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Hand", hand); }
  void OnCreate() override;
  void OnFrame() override;

 private:
  void SetHand(float speed);
  void OnStopAtTime(float) { SetHand(0); }
  bool OnTap(Vector2 position) override;
  engine::Ref<engine::SceneObject> hand;
  engine::Ref<TrainController> trainCtrl_;
  float minHandRot_ = -20, maxHandRot_ = 203, lastSpeed_ = 0;
};

// Something that answers a finger with a sound, one at a time, while its view is shown.
class SoundingThing : public engine::Component, public TouchHandler {
 public:
  void OnCreate() override;

 protected:
  explicit SoundingThing(const char* view) : view_(view) {}
  virtual std::string Touched() = 0;  // gives the sound

 private:
  void OnActiveCameraChanged(std::string type);
  bool IsUnder(Vector2 position) const;
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnTap(Vector2 position) override { return IsUnder(position); }  // not one on the locomotive behind it
  const char* view_;
};

class TeaCupController final : public SoundingThing {
 public:
  TeaCupController();

 private:
  std::string Touched() override;
};

// Does something to the next load of the cranes.
class TriggerController final : public SoundingThing {
 public:
  TriggerController();

 private:
  std::string Touched() override;
};

}  // namespace Tracklet
