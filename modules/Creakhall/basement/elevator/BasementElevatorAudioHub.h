/*
 * Holds the sounds of the elevator ride, lasting loops and single effects, next to those that
 * every scene's hub has.
 */
#pragma once
// The sounds of the ride.
#include "modules/Creakhall/sounds/AudioHub.h"

namespace Creakhall {

class BasementElevatorAudioHub : public SceneAudioHub {
 public:
  // The base visits its own fields first. The keys repeat the member names letter by letter, so a
  // renamed member needs its key looked at too.
  void Fields(engine::FieldVisitor& f) override {
    SceneAudioHub::Fields(f);
    f("elevatorMoving", elevatorMoving), f("elevatorBoosting", elevatorBoosting);
    f("elevatorPushingLimits", elevatorPushingLimits), f("elevatorShaking", elevatorShaking);
    f("elevatorAmbienceLoop", elevatorAmbienceLoop), f("elevatorEngineStarting", elevatorEngineStarting);
    f("elevatorEngineStoping", elevatorEngineStoping);
    f("elevatorEngineStopingFromBoost", elevatorEngineStopingFromBoost);
    f("elevatorCrashOnFloor", elevatorCrashOnFloor);
    f("elevatorHitObjectMidMovement", elevatorHitObjectMidMovement);
  }
  // Loops are for PlayLoop, as the room's audio controller does with elevatorAmbienceLoop.
  Loop elevatorMoving, elevatorBoosting, elevatorPushingLimits, elevatorShaking, elevatorAmbienceLoop;
  Effect elevatorEngineStarting, elevatorEngineStoping, elevatorEngineStopingFromBoost, elevatorCrashOnFloor,
      elevatorHitObjectMidMovement;
};

}  // namespace Creakhall
