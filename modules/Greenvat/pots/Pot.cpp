/*
 * Runs a pot on the bench and the meter that shows how far the next growth has come. A touch on
 * the pot is held in panState_, and each Tick lets Hold decide whether it stays with the pot, goes
 * to the camera or ends in planting. Tick then turns that result into the halo and the squash of
 * the pot. The meter works apart from this and only reads the growth times of its plants.
 */
#include "modules/Greenvat/pots/Pot.h"

#include <limits>

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHalfWidth = 2.1f, kHeight = 2.6f;

void Pot::Fields(FieldVisitor& f) {
  f("pottedPlant", pottedPlant), f("scalingPivot", scalingPivot), f("onPressScaleCurve", onPressScaleCurve);
  halo_.Fields(f);
  f("idlePulsationScaleCurve", idlePulsationScaleCurve);
}

void Pot::Setup() { originalGrowthPivotPosition_ = pottedPlant->Owner().LocalPosition(); }

// Only while there is somebody to plant.
bool Pot::IsWantedBy(const Toolkit::STTouch& touch) const {
  // The touch is projected onto a plane 2.1 in front of the pot's centre, and the offsets are
  // measured there.
  const Vector3 place = Owner().Position(),
                away = touch.ScreenPositionAtDepthOnPlane(place.z - kHalfWidth) - place;
  return LabController::Instance()->Seedlings().IsActive() && std::abs(away.x) < kHalfWidth &&
         away.y > -0.3f && away.y < kHeight;
}

void Pot::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch);
  isWaitingToDecideTouchOwnership_ = true;
  shouldBounce_ = true;
  Sounds().PlayEffect("plantFootstepLight", Owner().Position());
}

void Pot::TakeSeedlings() {
  halo_.Hide();
  LabController& lab = *LabController::Instance();
  const int32_t count = static_cast<int32_t>(lab.Seedlings().GetSeedlings().size()),
                plant = lab.currentPlant->Data().id;
  // Kept at once: who leaves while they fly finds them planted.
  PotSaveData& save = Game().Data().Pots().at(pottedPlant->Id());
  // The plant and count are captured by value, because the callback needs them as they were when
  // the pot was chosen.
  const float seconds = lab.Seedlings().MoveSeedlingsToPot(
      Owner(), [this, plant, count] { pottedPlant->PotPlantID(plant, count); });
  save.PlantNew(plant, count, Timestamp::Now());
  pottedPlant->AwaitNewPlant();
  Game().SaveData();
  lab.Eye().QueueTemporaryCameraFollow(
      {.transform = &Owner(), .duration = seconds, .offset = {0, 3}, .zOffset = 10});
  lab.Eye().ForceFollow();
}

// A quick slide moves the view. True while the finger is on it.
bool Pot::Hold() {
  // Worked out first, since the touch may be released further down.
  const bool over = IsWantedBy(*panState_->Touch);
  if (panState_->IsEnded()) {
    const bool isTaken = over && panState_->Touch->State == Toolkit::STTouchState::Release;
    panState_.Release();
    if (isTaken) TakeSeedlings();
    return false;
  }
  // Once the tap time has passed without a slide, the touch belongs to the pot, and the camera is
  // stalled on each frame until it ends.
  if (!isWaitingToDecideTouchOwnership_) {
    LabController::Instance()->Eye().StallCamera(0);
  } else if (panState_->Touch->Slided()) {
    LabController::Instance()->HandToCamera(*panState_->Touch);
    panState_.Release();
  } else if (!panState_->Touch->IsInTapTime()) {
    isWaitingToDecideTouchOwnership_ = false;
  }
  return over;
}

void Pot::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  const bool over = panState_ && Hold(), waits = LabController::Instance()->Seedlings().IsActive();
  waits ? halo_.Show() : halo_.Fade();
  halo_.Tick(seconds);
  // shouldBounce_ keeps the target at 1 until the press is complete, so even a short tap shows the
  // whole squash. At 5 per second that takes 0.2 seconds.
  const float wanted = over || shouldBounce_ ? 1.0f : 0.0f;
  pressScaleLerp_ = MoveTowards(pressScaleLerp_, wanted, (wanted > 0 ? 5.0f : 7.5f) * seconds);
  if (pressScaleLerp_ >= 1) shouldBounce_ = false;
  const bool pulses = waits && !over;
  const float rate = (pulses ? 1.0f : 2.0f) * (panState_ ? 0.5f : 1.0f);
  haloAnimationWeight_ = Lerp(haloAnimationWeight_, pulses ? 1 : 0, Clamp01(seconds * rate));
  const Vector3 scale = onPressScaleCurve.EvaluateXYX(pressScaleLerp_) +
                        idlePulsationScaleCurve.EvaluateXYX(Repeat(time_, 1)) * haloAnimationWeight_;
  scalingPivot->SetLocalScale(scale);
  // Worked out from the rest position kept in Setup, so the offsets don't add up over the frames.
  // With scale.y at 0.9 and a full press, the height is 0.9 * 0.95 = 0.855 of rest.
  const Vector3 rest = originalGrowthPivotPosition_;
  pottedPlant->Owner().SetLocalPosition({rest.x, rest.y * scale.y * (1 - 0.05f * pressScaleLerp_), rest.z});
}

// --- The meter

void PottedPlantMeter::OnFrame() {
  if ((left_ -= Time::DeltaTime()) > 0 || !SceneController::Instance()) return;
  left_ = frequency;
  const float seen = SceneController::Instance()->GetCamera().WorldToViewport(Owner().Position()).x;
  if (seen < -0.1f || seen > 1.1f) UpdateInfo();
}

void PottedPlantMeter::UpdateInfo() {
  float least = std::numeric_limits<float>::max(), share = 0;
  for (const Ref<PottedPlant>& pot : pots) {
    if (!GameManager::Instance() || !pot->HasPlant()) continue;
    const Vector2 waits = pot->SecondsLeftToGrowNextSegment();
    // Skips plants that have longer to wait than the best so far, and those without a wait, which
    // would divide by zero below.
    if (waits.y - waits.x >= least || waits.y <= 0) continue;
    least = waits.y - waits.x;
    share = Clamp01(waits.x / waits.y);
  }
  // A plant 30 seconds into a wait of 120 gives a share of 0.25, so -90 degrees. Without any plant
  // the angle is 0.
  Owner().SetLocalEulerAngles({0, 0, -360 * share});
}

}  // namespace Greenvat
