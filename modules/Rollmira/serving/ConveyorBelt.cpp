/*
 * Moves the turntable between plating and serving, throws the plate off to the customer and sends
 * the turntable back. OnStationSelect starts a run, arrival at the serving end sets `mayDeliver_`,
 * and TryToDeliver then checks in each LateTick until the meal takes the plate or the station
 * changes. From there TickPlate carries the plate while the turntable returns. Turntable, plate
 * and tilt have a clock each, where a negative value means at rest.
 */
#include "modules/Rollmira/serving/ConveyorBelt.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& BeltCurve(const char* name) {
  return (*Curves().conveyorBelt)[name];
}
static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }

void ConveyorBelt::Fields(FieldVisitor& f) {
  f("turntableTransform", turntableTransform), f("tiltPivot", tiltPivot), f("platingEnd", platingEnd);
  f("servingEnd", servingEnd), f("plateEnd", plateEnd), f("meal", meal), f("slats", slats);
}

void ConveyorBelt::Setup() {
  TheGame().stationManager->onStationSelect.Add([this] { OnStationSelect(); });
}

void ConveyorBelt::StartTurntable(const char* curve, const char* rotationCurve, float end) {
  curve_ = curve;
  rotationCurve_ = rotationCurve;
  // Starts from wherever the turntable is, so a run can be turned round midway.
  start_ = place_;
  end_ = end;
  turntableTime_ = 0;
  isMovingBack_ = false;
}

void ConveyorBelt::OnStationSelect() {
  if (TheGame().stationManager->IsAt(StationType::Serving)) {
    Ref<PlatingStation> station =
        TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
    // Without a plate there is nothing to bring, so no run starts.
    if (!station->plateSwitching->HasCurrentPlate()) return;
    bool isEmpty = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->platingFoodsOnPlate.empty();
    TheGame().characterManager->GetActiveCharacter()->characterBehavior.PlateEnterOnConveyorBelt(isEmpty);
    StartTurntable("toServingStationCurve", "toServingStationRotationCurve", 0);
    return;
  }
  // Once the plate has been thrown and is on its way, the customer's reaction isn't cancelled.
  if (plateTime_ < 0)
    TheGame().characterManager->GetActiveCharacter()->characterBehavior.CancelReactToPlateEneter();
  // `end_` catches a run towards the customer that has just begun, while `place_` still is nearly
  // 1. A turntable that rests at the plating station is left alone.
  if (place_ < 0.99f || end_ < 1) {
    mayDeliver_ = false;
    StartTurntable("toPlatingStationCurve", "toPlatingStationRotationCurve", 1);
  }
}

// They look alike: it's enough to move them by one.
void ConveyorBelt::ScrollSlats(float way) {
  constexpr float kSlat = 0.2f;
  // fmod keeps the shift under one slat in either direction: 0.15 + 0.1 gives 0.05, and -0.15 -
  // 0.1 gives -0.05.
  scrolled_ = std::fmod(scrolled_ + way, kSlat);
  Vector3 place = slats->LocalPosition();
  slats->SetLocalPosition({scrolled_, place.y, place.z});
}

void ConveyorBelt::TickTurntable() {
  if (turntableTime_ < 0) return;
  turntableTime_ += Time::DeltaTime();
  const Toolkit::Vector3AnimationCurve& curve = BeltCurve(curve_);
  float before = turntableTransform->Position().x;
  float way = curve.x(turntableTime_);
  place_ = start_ + (end_ - start_) * way;
  turntableTransform->SetPosition(servingEnd + (platingEnd - servingEnd) * place_);
  // While the plate travels, TickPlate moves the slats; doing it here too would scroll them for
  // both movements.
  if (plateTime_ < 0) ScrollSlats(turntableTransform->Position().x - before);
  turntableTransform->Get<SpinningPlate>()->Turn(BeltCurve(rotationCurve_).x(turntableTime_) *
                                                 Time::DeltaTime());
  StationType station = TheGame().stationManager->station->type;
  if (station == StationType::Serving || station == StationType::PlatePresentation)
    humming_ = AudioManager::PlayLoop(Sounds().conveyorBeltLoop, humming_, turntableTransform->Position(),
                                      BeltCurve("conveyorSoundVolumeCurve").x(way),
                                      BeltCurve("conveyorSoundPitchCurve").x(way));
  if (turntableTime_ < curve.Duration()) return;
  turntableTime_ = -1;
  isMovingBack_ = false;
  // An exact comparison is enough, as `end_` is only ever set to 0 or 1.
  if (end_ == 0) mayDeliver_ = true;
}

// Only to somebody who sits there and has nothing yet.
void ConveyorBelt::TryToDeliver() {
  if (!mayDeliver_ || meal->ServingHasPresentationPlate() || meal->GetFoodCount() > 0 || plateTime_ >= 0)
    return;
  if (TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->platingFoodsOnPlate.empty()) return;
  plate_ = meal->DoPointOfNoReturnPlateTransfer();
  // A transfer that gives no plate leaves `mayDeliver_` set, so the next frame tries again.
  if (!plate_) return;
  plateTime_ = tiltTime_ = 0;
  plateStart_ = plate_->Owner().Position();
  rotationOnTurntable_ = plate_->Owner().Rotation();
  AudioManager::PlayEffect(Sounds().turntableThrowingOffPlate, plateStart_);
  bool isWooden = plate_->plateType == PlateType::Wood;
  AudioManager::PlayEffect(
      isWooden ? Sounds().plateWoodOnConveyorBeltImpact : Sounds().platePorcelainOnConveyorBeltImpact,
      plateStart_);
  meal->FoodJump();
  mayDeliver_ = false;
  StartTurntable("turntableDeliveredCurve", "turntableDeliveredRotationCurve", 1);
  // Has to follow StartTurntable, which clears it. With it set, IsMoving counts only the plate and
  // not the empty way back.
  isMovingBack_ = true;
}

void ConveyorBelt::TickPlate() {
  if (plateTime_ < 0) return;
  constexpr float kJumps = 0.4f;
  constexpr float kBeforeItRests = 1;  // somebody looks forward to it
  const Toolkit::Vector3AnimationCurve& curve = BeltCurve("plateConveyorCurve");
  float before = plateTime_, arrives = curve.Duration() - kBeforeItRests;
  plateTime_ += Time::DeltaTime();
  Vector3 place = plateStart_ + (plateEnd - plateStart_) * curve.x(plateTime_);
  ScrollSlats(place.x - plate_->Owner().Position().x);
  // The offset grows over the first 0.4 seconds: half of it is there at 0.2.
  place += plate_->foodGrid->conveyorBeltOffset * Clamp01(plateTime_ / kJumps);
  plate_->Owner().SetPosition(place + Vector3(0, BeltCurve("plateJumpCurve").x(plateTime_), 0));
  plate_->Owner().SetRotation(
      Quaternion::AngleAxis(BeltCurve("plateRotationCurve").x(plateTime_), {0, 0, 1}) * rotationOnTurntable_);
  // Comparing the times before and after the step makes this happen once per plate, however long
  // the frames are. With a curve of 3 seconds it comes at 2, a second before the final call below.
  if (before < arrives && plateTime_ >= arrives) meal->SetFullyDeliveredPresentationPlate();
  if (plateTime_ < curve.Duration()) return;
  plateTime_ = -1;
  meal->SetFinalDeliveredPresentationPlate();
  meal->FoodBounce();
}

void ConveyorBelt::LateTick() {
  // This order lets an arrival throw the plate, and the plate begin to move, within the same
  // frame.
  TickTurntable();
  TryToDeliver();
  TickPlate();
  if (tiltTime_ < 0) return;
  tiltTime_ += Time::DeltaTime();
  const Toolkit::Vector3AnimationCurve& tilt = BeltCurve("turntableTiltPlateCurve");
  tiltPivot->SetLocalEulerAngles({0, 0, tilt.x(tiltTime_)});
  if (tiltTime_ >= tilt.Duration()) tiltTime_ = -1;
}

}  // namespace Rollmira
