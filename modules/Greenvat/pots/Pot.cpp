#include "modules/Greenvat/pots/Pot.h"

#include <limits>

#include "engine/core/Time.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kHalfWidth = 2.1f, kHeight = 2.6f;

void Pot::Fields(FieldVisitor& f) {
  f("pottedPlant", pottedPlant), f("scalingPivot", scalingPivot), f("onPressScaleCurve", onPressScaleCurve);
  halo.Fields(f);
  f("idlePulsationScaleCurve", idlePulsationScaleCurve);
}

void Pot::Setup() { _originalGrowthPivotPosition = pottedPlant->Owner().LocalPosition(); }

// Only while there is somebody to plant.
bool Pot::IsWantedBy(const Toolkit::STTouch& touch) const {
  const Vector3 place = Owner().Position(),
                away = touch.ScreenPositionAtDepthOnPlane(place.z - kHalfWidth) - place;
  return LabController::Instance()->Seedlings().IsActive() && std::abs(away.x) < kHalfWidth &&
         away.y > -0.3f && away.y < kHeight;
}

void Pot::ReceiveTouch(Toolkit::STTouch& touch) {
  _panState.Take(touch);
  _isWaitingToDecideTouchOwnership = true;
  _shouldBounce = true;
  Sounds().PlayEffect("plantFootstepLight", Owner().Position());
}

void Pot::TakeSeedlings() {
  halo.Hide();
  LabController& lab = *LabController::Instance();
  const int32_t count = static_cast<int32_t>(lab.Seedlings().GetSeedlings().size()),
                plant = lab.currentPlant->Data().id;
  // Kept at once: who leaves while they fly finds them planted.
  PotSaveData& save = Game().Data().Pots().at(pottedPlant->Id());
  const float seconds = lab.Seedlings().MoveSeedlingsToPot(
      Owner(), [this, plant, count] { pottedPlant->PotPlantID(plant, count); });
  save.PlantNew(plant, count, Timestamp::Now());
  lab.Eye().QueueTemporaryCameraFollow(
      {.transform = &Owner(), .duration = seconds, .offset = {0, 3}, .zOffset = 10});
  lab.Eye().ForceFollow();
}

// A quick slide moves the view. True while the finger is on it.
bool Pot::Hold() {
  const bool over = IsWantedBy(*_panState->Touch);
  if (_panState->IsEnded()) {
    const bool isTaken = over && _panState->Touch->State == Toolkit::STTouchState::Release;
    _panState.Release();
    if (isTaken) TakeSeedlings();
    return false;
  }
  if (!_isWaitingToDecideTouchOwnership) {
    LabController::Instance()->Eye().StallCamera(0);
  } else if (_panState->Touch->Slided()) {
    LabController::Instance()->HandToCamera(*_panState->Touch);
    _panState.Release();
  } else if (!_panState->Touch->IsInTapTime()) {
    _isWaitingToDecideTouchOwnership = false;
  }
  return over;
}

void Pot::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  const bool over = _panState && Hold(), waits = LabController::Instance()->Seedlings().IsActive();
  waits ? halo.Show() : halo.Fade();
  halo.Tick(seconds);
  const float wanted = over || _shouldBounce ? 1.0f : 0.0f;
  _pressScaleLerp = MoveTowards(_pressScaleLerp, wanted, (wanted > 0 ? 5.0f : 7.5f) * seconds);
  if (_pressScaleLerp >= 1) _shouldBounce = false;
  const bool pulses = waits && !over;
  const float rate = (pulses ? 1.0f : 2.0f) * (_panState ? 0.5f : 1.0f);
  _haloAnimationWeight = Lerp(_haloAnimationWeight, pulses ? 1 : 0, Clamp01(seconds * rate));
  const Vector3 scale = onPressScaleCurve.EvaluateXYX(_pressScaleLerp) +
                        idlePulsationScaleCurve.EvaluateXYX(Repeat(time_, 1)) * _haloAnimationWeight;
  scalingPivot->SetLocalScale(scale);
  const Vector3 rest = _originalGrowthPivotPosition;
  pottedPlant->Owner().SetLocalPosition({rest.x, rest.y * scale.y * (1 - 0.05f * _pressScaleLerp), rest.z});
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
    if (waits.y - waits.x >= least || waits.y <= 0) continue;
    least = waits.y - waits.x;
    share = Clamp01(waits.x / waits.y);
  }
  Owner().SetLocalEulerAngles({0, 0, -360 * share});
}

}  // namespace Greenvat
