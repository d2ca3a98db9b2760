#pragma once
// Shows the time of day, ticks, and strikes the hours with its works out.
#include "modules/Creakhall/props/Interactible.h"
#include "modules/Creakhall/sounds/AudioController.h"

namespace Creakhall {

class LobbyClock : public engine::Component {
 public:
  struct ClockWorkCog {
    engine::Ref<engine::SceneObject> transform;
    float velocity = 0;  // degrees a second
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("velocity", velocity); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void SetTickTockVolume(float volume) { tickTockVolume_ = volume; }

 private:
  void TickTock();
  void TurnHands(int minutesOfDay);
  void BeginToStrike(int hour);
  void Strike();
  void CloseWorks();
  void SetInteractableEnabled(bool enabled);
  float BellVolume() const { return engine::Clamp01(tickTockVolume_ + 0.2f); }

  engine::Ref<engine::SceneObject> pendant;
  float pendantSwingAmount = 10, pendantSpeed = 4;
  engine::Curve swingCurve = engine::Curve::Linear(-1, 1);
  engine::Ref<SimplePlayInteractible> interactible;  // what can be tapped while it strikes; may be none
  std::vector<engine::Ref<engine::SceneObject>> hoursPointers, minutesPointers;
  std::vector<ClockWorkCog> cogs;
  engine::Ref<engine::Animation> openAnimation, bellAnimation;

  bool isTick_ = true, isOpen_ = false;
  float tickTockVolume_ = 0, pendingBellsTimer_ = 0;
  int previousFrameHour_ = 0, pendingBells_ = -1, totalBells_ = 0;
};

// The clock is louder for who is near it.
class LobbyAudioController : public CorridorAudioController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  ValueCurve clockVolumeCurve;
  engine::Ref<LobbyClock> lobbyClock;
  float clockVolumeSmooth_ = 0;
};

}  // namespace Creakhall
