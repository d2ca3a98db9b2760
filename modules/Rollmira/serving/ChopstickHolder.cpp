/*
 * Makes the holder swing and stretch through two springs. Rattle, called for a tap at the serving
 * station or from outside, only gives them speed and plays the sound; Tick lets both return to 0
 * and writes the pose.
 */
#include "modules/Rollmira/serving/ChopstickHolder.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/touch/TouchPriority.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

void ChopstickHolder::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &ChopstickHolder::OnTouch},
                                                     STTouchPriority::SUPER_STATION);
}

void ChopstickHolder::OnTouch(const Toolkit::TouchList& touches) {
  if (!TheGame().stationManager->IsAt(StationType::Serving)) return;
  RaycastHit3D hit;
  // The touch isn't marked as used, so a tap here doesn't claim it.
  for (Toolkit::STTouch* touch : touches)
    if (!touch->Used && touch->State == Toolkit::STTouchState::Release && touch->Tapped() &&
        touchCollider->Raycast(touch->ToRay(), 12, hit))
      Rattle();
}

void ChopstickHolder::Rattle() {
  // Speed is added, not set, so quick rattles build up.
  swing_.speed += 400;
  hop_.speed += 3;
  Toolkit::AudioManager::PlayEffect(TheGame().restaurantAudioHub->serving.chopsticksGrab, Owner().Position(),
                                    0.8f);
}

void ChopstickHolder::Tick() {
  float seconds = Time::DeltaTime();
  Owner().SetLocalEulerAngles({0, 0, swing_.Tick(0, seconds, {.stiffness = 500, .damping = 7})});
  float stretch = hop_.Tick(0, seconds, {.stiffness = 300, .damping = 9});
  // A stretch of 0.1 gives height 1.1 and width 0.95, which nearly keeps the volume.
  Owner().SetLocalScale({1 - 0.5f * stretch, 1 + stretch, 1 - 0.5f * stretch});
}

}  // namespace Rollmira
