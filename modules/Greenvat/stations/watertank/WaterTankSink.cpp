/*
 * Runs the tank's drain plug: a finger opens or closes it, and animation, sounds, particles and a
 * whirl follow. ToggleSink is where opened_ changes, and Tick eases openWeight_ after it and
 * drives the rest. The water level is read from the tank but not changed here, so Setup must
 * provide the tank first.
 */
#include "modules/Greenvat/stations/watertank/WaterTankSink.h"

#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/SceneController.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 1.5f, kMiddle = 0.7f;
static constexpr const char *kOpenSink = "evacOpens", *kCloseSink = "evacCloses";

void WaterTankSink::Fields(FieldVisitor& f) { f("sinkAnimator", sinkAnimator), f("whirl", whirl); }

void WaterTankSink::Setup(WaterTank& tank) {
  waterTank_ = &tank;
  home_ = sinkAnimator->Owner().Position();
  PlayAnimation();
  // Starts the clip near its end, so the scene doesn't open with a whole closing movement.
  sinkAnimator->State(kCloseSink)->SetNormalizedTime(0.8f);
  ShowFlow(0);
}

void WaterTankSink::PlayAnimation() {
  const char* clip = opened_ ? kOpenSink : kCloseSink;
  sinkAnimator->Rewind(clip);
  sinkAnimator->CrossFade(clip, 0.1f);
}

bool WaterTankSink::IsAnimating() const {
  const char* clip = opened_ ? kOpenSink : kCloseSink;
  return sinkAnimator->IsPlaying(clip) && sinkAnimator->State(clip)->NormalizedTime() < 0.99f;
}

// --- The finger

bool WaterTankSink::InterestedInTouch(const Toolkit::STTouch& touch) const {
  return !touch_ && Toolkit::DistanceToRay(home_ + Vector3(0, 0.5f, 0), touch.ToRay()) < kReach;
}

void WaterTankSink::ReceiveTouch(Toolkit::STTouch& touch) {
  // The finger is projected at the sink's depth, so that its height can be compared with home_.
  touch_.Take(touch, [this](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(home_.z); });
  // Touching the sink of an empty tank makes the hose hop a second later.
  if (waterTank_->waterLevel <= 0) interactionReminderTime_ = 1;
}

// Drawn down to the viewer it opens, pushed up it closes.
void WaterTankSink::FollowFinger() {
  const bool isTap = touch_->Touch->Tapped();
  // A drag toggles just when its side differs from opened_. With home_.y at 1 the border is 1.7: a
  // finger at 1.5 opens, one at 1.8 closes. A tap is left out, or its position could toggle as
  // well as its end.
  if (!isTap && (touch_->CurrentTransformedPosition.y < home_.y + kMiddle) != opened_) ToggleSink();
  if (!touch_->IsEnded()) return;
  if (isTap) ToggleSink();
  touch_.Release();
}

void WaterTankSink::ToggleSink() {
  opened_ = !opened_;
  PlayAnimation();
  const bool hasWater = waterTank_->waterLevel > 0.2f;
  // The end sound needs water to have been there at opening; the exchange also clears that memory.
  if (!opened_ && std::exchange(didDrainWater_, false)) Sounds().PlayEffect("waterDrainEnd", home_);
  if (opened_ && hasWater) {
    Sounds().PlayEffect("waterDrainStart", home_);
    didDrainWater_ = true;
  }
  if (!opened_ || sinceTapSound_ <= 0.2f) return;
  Sounds().PlayEffect("waterDrainOn", home_);
  sinceTapSound_ = 0;
}

// --- Each frame

void WaterTankSink::Tick(float seconds) {
  sinceTapSound_ += seconds;
  openWeight_ = MoveTowards(openWeight_, opened_ ? 1 : 0, seconds);
  auto& station = *dynamic_cast<WaterTankController*>(SceneController::Instance());
  // openWeight_ takes up to a second to fall, so the particles fade out after closing.
  if (waterTank_->waterLevel > 0 && openWeight_ > 0)
    station.Particles().sinkEvacuateWaterParticles.Emit(home_ + Vector3(0, 0.4f, 0), {}, openWeight_);
  // The timer is counted down inside the condition, so the clue plays once, in the frame that
  // reaches zero.
  if (interactionReminderTime_ > 0 && (interactionReminderTime_ -= seconds) <= 0)
    station.Hose().AnimateInteractionClue();
  if (touch_)
    FollowFinger();
  else if (waterTank_->waterLevel <= 0 && opened_ && !IsAnimating())
    ToggleSink();
  ShowFlow(seconds);
  const bool isEvolving = EvolutionManager::Instance() && EvolutionManager::Instance()->IsEvolving();
  if (!isEvolving && opened_ && waterTank_->waterLevel > 0.2f)
    Sounds().PlayLoop("waterDrainLoop", drainingLoop_, home_, openWeight_,
                      1 + 0.5f * std::min(waterTank_->waterLevel, 1.0f));
}

void WaterTankSink::ShowFlow(float seconds) {
  turn_ += seconds * 500;
  // A level of 0.5 with the sink fully open gives 0.5, and thus a whirl scaled to 1 on each axis.
  const float flows = opened_ ? Clamp01(waterTank_->waterLevel) * openWeight_ : 0;
  whirl->SetActive(flows > 0.01f);
  whirl->SetLocalRotation(Quaternion::Euler(0, turn_, 0));
  whirl->SetLocalScale({0.5f + flows, std::max(0.01f, flows * 2), 0.5f + flows});
}

}  // namespace Greenvat
