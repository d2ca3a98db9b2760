#include "modules/Greenvat/stations/watertank/WaterTankSink.h"

#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/shell/SceneController.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 1.5f, kMiddle = 0.7f;
static constexpr const char *kOpenSink = "evacOpens", *kCloseSink = "evacCloses";

void WaterTankSink::Fields(FieldVisitor& f) { f("sinkAnimator", sinkAnimator), f("whirl", whirl); }

void WaterTankSink::Setup(WaterTank& tank) {
  _waterTank = &tank;
  home_ = sinkAnimator->Owner().Position();
  PlayAnimation();
  sinkAnimator->State(kCloseSink)->SetNormalizedTime(0.8f);
  ShowFlow(0);
}

void WaterTankSink::PlayAnimation() {
  const char* clip = _opened ? kOpenSink : kCloseSink;
  sinkAnimator->Rewind(clip);
  sinkAnimator->CrossFade(clip, 0.1f);
}

bool WaterTankSink::IsAnimating() const {
  const char* clip = _opened ? kOpenSink : kCloseSink;
  return sinkAnimator->IsPlaying(clip) && sinkAnimator->State(clip)->NormalizedTime() < 0.99f;
}

// --- The finger

bool WaterTankSink::InterestedInTouch(const Toolkit::STTouch& touch) const {
  return !_touch && Toolkit::DistanceToRay(home_ + Vector3(0, 0.5f, 0), touch.ToRay()) < kReach;
}

void WaterTankSink::ReceiveTouch(Toolkit::STTouch& touch) {
  _touch.Take(touch, [this](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(home_.z); });
  if (_waterTank->waterLevel <= 0) _interactionReminderTime = 1;
}

// Drawn down to the viewer it opens, pushed up it closes.
void WaterTankSink::FollowFinger() {
  const bool isTap = _touch->Touch->Tapped();
  if (!isTap && (_touch->CurrentTransformedPosition.y < home_.y + kMiddle) != _opened) ToggleSink();
  if (!_touch->IsEnded()) return;
  if (isTap) ToggleSink();
  _touch.Release();
}

void WaterTankSink::ToggleSink() {
  _opened = !_opened;
  PlayAnimation();
  const bool hasWater = _waterTank->waterLevel > 0.2f;
  if (!_opened && std::exchange(_didDrainWater, false)) Sounds().PlayEffect("waterDrainEnd", home_);
  if (_opened && hasWater) {
    Sounds().PlayEffect("waterDrainStart", home_);
    _didDrainWater = true;
  }
  if (!_opened || sinceTapSound_ <= 0.2f) return;
  Sounds().PlayEffect("waterDrainOn", home_);
  sinceTapSound_ = 0;
}

// --- Each frame

void WaterTankSink::Tick(float seconds) {
  sinceTapSound_ += seconds;
  _openWeight = MoveTowards(_openWeight, _opened ? 1 : 0, seconds);
  auto& station = *dynamic_cast<WaterTankController*>(SceneController::Instance());
  if (_waterTank->waterLevel > 0 && _openWeight > 0)
    station.Particles().sinkEvacuateWaterParticles.Emit(home_ + Vector3(0, 0.4f, 0), {}, _openWeight);
  if (_interactionReminderTime > 0 && (_interactionReminderTime -= seconds) <= 0)
    station.Hose().AnimateInteractionClue();
  if (_touch)
    FollowFinger();
  else if (_waterTank->waterLevel <= 0 && _opened && !IsAnimating())
    ToggleSink();
  ShowFlow(seconds);
  const bool isEvolving = EvolutionManager::Instance() && EvolutionManager::Instance()->IsEvolving();
  if (!isEvolving && _opened && _waterTank->waterLevel > 0.2f)
    Sounds().PlayLoop("waterDrainLoop", _drainingLoop, home_, _openWeight,
                      1 + 0.5f * std::min(_waterTank->waterLevel, 1.0f));
}

void WaterTankSink::ShowFlow(float seconds) {
  turn_ += seconds * 500;
  const float flows = _opened ? Clamp01(_waterTank->waterLevel) * _openWeight : 0;
  whirl->SetActive(flows > 0.01f);
  whirl->SetLocalRotation(Quaternion::Euler(0, turn_, 0));
  whirl->SetLocalScale({0.5f + flows, std::max(0.01f, flows * 2), 0.5f + flows});
}

}  // namespace Greenvat
