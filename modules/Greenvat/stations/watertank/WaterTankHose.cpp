/*
 * Moves a hose that hangs on a rope or follows a finger, and feeds the streams of water that come
 * out of it. Each tick settles the intro and the release first, then either holds or hangs the
 * hose, then sets the strength of the current stream and ticks those in use. Streams come from a
 * fixed pool: one is current, others may still be falling after a release or a cut. Water reaches
 * the tank while the held hose's stream lands on the surface and not on the plant.
 */
#include "modules/Greenvat/stations/watertank/WaterTankHose.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"
#include "toolkit/motion/SoftClamp.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 2.2f, kHop = 5, kHeadWidth = 1, kGap = 0.7f;

void WaterTankHose::Fields(FieldVisitor& f) {
  f("waterPeriod", waterPeriod), f("gravity", gravity), f("maxStreamStrength", maxStreamStrength),
      f("waterStreamStartEndWidth", waterStreamStartEndWidth);
  f("waterStreamWidthBasedOnStrength", waterStreamWidthBasedOnStrength),
      f("waterStreamEndWidthAnimation", waterStreamEndWidthAnimation),
      f("hoseVelocityInheritanceFactor", hoseVelocityInheritanceFactor);
  f("waterStream", waterStream), f("rope", rope), f("length", length), f("followSpeed", followSpeed);
  f("hosePullDampStart", hosePullDampStart), f("hosePullDampLength", hosePullDampLength),
      f("hosePullDampCurve", hosePullDampCurve), f("waterTankFillFactor", waterTankFillFactor);
  f("hoseOffsetDueToStreamStrength", hoseOffsetDueToStreamStrength),
      f("waterStreamStrengthBasedOnTime", waterStreamStrengthBasedOnTime), f("introX", introX),
      f("introY", introY);
}

WaterTank& WaterTankHose::Tank() const { return WaterTankController::Station().Tank(); }
// This needs a plant in the station. Tick returns early without one, so what it calls can rely on
// it.
CharacterPlant& WaterTankHose::Plant() const { return *WaterTankController::Station().currentPlant; }

void WaterTankHose::Setup() {
  rope.Setup();
  hoseAnimator_ = Owner().Get<Animation>();
  hoseAnimator_->State("activate")->speed = 2;
  hoseAnimator_->State("deactivate")->speed = 1.5f;
  // The first stream uses the object from the scene and the others get copies of it, placed under
  // the scene's root instead of under the hose.
  for (WaterTankHoseWaterStream& stream : streams_)
    stream.Setup(*this, &stream == &streams_.front()
                            ? waterStream
                            : Instantiate(waterStream, &SceneController::Instance()->Root()));
  currentWaterStream_ = GetAvailableStream();
  hoseOriginalPosition_ = prevPos_ = rope.End();
}

// Switches on the first unused stream and returns it, or null when all are busy. Callers have to
// cope with null.
WaterTankHoseWaterStream* WaterTankHose::GetAvailableStream() {
  const auto free = std::ranges::find_if(streams_, [](const auto& stream) { return !stream.used; });
  if (free == streams_.end()) return nullptr;
  free->Enable(true);
  return &*free;
}

// The part of the stream beyond the plant goes on in a stream of its own, copied from the point of
// impact. If none is free, that part is dropped.
void WaterTankHose::OnStreamCutDueToImpactOnPlant(const WaterTankHoseWaterStream& stream,
                                                  size_t waterPointImpactStart) {
  WaterTankHoseWaterStream* rest = GetAvailableStream();
  if (rest)
    rest->CopyStreamFromPoint(stream, std::min(waterPointImpactStart, stream.GetStreamPointCount() - 1));
}

// --- The finger

bool WaterTankHose::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  // The finger is measured against a point 60 percent down the length of the hose, and a hose that
  // is already held takes no second touch.
  return !panState_ &&
         Toolkit::DistanceToRay(Owner().TransformPoint({0, -0.6f * length, 0}), touch.ToRay()) < kReach;
}

void WaterTankHose::ReceiveTouch(Toolkit::STTouch& touch) {
  // Storing the distance between hose and finger keeps the hose from jumping to the finger when it
  // is grabbed.
  panState_.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); },
      [this](const Vector3& at) { return Owner().Position() - at; });
  Sounds().PlayEffect("waterHoseOnClick", Owner().Position());
  hoseAnimator_->Rewind("activate");
  hoseAnimator_->CrossFade("activate", 0.2f);
  hoseAnimator_->CrossFadeQueued("activeLoop");
}

void WaterTankHose::AnimateInteractionClue() {
  // The hop is just a starting speed for the rope's end, which Hang uses up. While held or
  // swinging in, the hose leaves it out.
  if (!panState_ && !doingIntro_) ropeEndVelocity_ = {0, kHop, 0};
}

void WaterTankHose::LetGo() {
  Sounds().PlayEffect("waterHoseOffClick", Owner().Position());
  Sounds().PlayEffect("waterHoseOff", Owner().Position());
  hoseAnimator_->Rewind("deactivate");
  hoseAnimator_->Play("deactivate", PlayMode::kStopAll);
  panState_.Release();
  if (currentWaterStream_) currentWaterStream_->Stream(true);
  // The old stream is ticked on for as long as it is in use, so the next press needs another one.
  // This can be null; FollowFinger then tries again.
  currentWaterStream_ = GetAvailableStream();
}

// Its head gives way to the plant's.
float WaterTankHose::Lowest(float x) const {
  const Bounds plant = Plant().GetBounds();
  // For a plant at x 1 with a half width of 1.5, the limit holds within 2.5 to either side. There
  // the hose must stay its own length above the plant's top; elsewhere the limit is 0.
  return std::abs(x - plant.center.x) < plant.extents.x + kHeadWidth ? plant.Max().y + length : 0;
}

Vector3 WaterTankHose::FollowFinger(float seconds) {
  Vector3 target = panState_->CurrentTransformedPosition + panState_->StartOffset;
  // Below the start height the pull is passed through a curve to make it harder. With start 10,
  // length 4 and a finger at 8 the curve is asked for 0.5; if it answers 0.4, the hose goes to
  // 8.4.
  if (target.y < hosePullDampStart)
    target.y = hosePullDampStart -
               hosePullDampLength * hosePullDampCurve((hosePullDampStart - target.y) / hosePullDampLength);
  // The plant's limit comes after the damping so that it has the last word.
  target.y = std::max(target.y, Lowest(target.x));
  if (!currentWaterStream_) currentWaterStream_ = GetAvailableStream();
  Sounds().PlayLoop("waterHoseOnLoop", waterOnLoopSource_, Owner().Position());
  // Without a free stream the hose still follows the finger, only dry.
  if (!currentWaterStream_) return target;
  WaterTankHoseWaterStream& stream = *currentWaterStream_;
  stream.Stream(false);
  const float strength = stream.streamStrength / maxStreamStrength;
  if (stream.hasImpactedOnWater && !stream.isImpactingOnPlant) {
    Tank().Simulator().MoveWaveRotationPivotTo(Owner().Position());
    // The amount is scaled by the frame time, so filling takes equally long at any frame rate.
    Tank().AddWater(strength * waterTankFillFactor * seconds, target);
  }
  WaterTankController::Particles().hoseDropletsParticles.Emit(Nozzle(), {}, strength);
  return target;
}

// --- Each frame

void WaterTankHose::Tick() {
  const float seconds = Time::DeltaTime();
  // Later steps divide by the frame time, so a paused frame must stop here.
  if (!WaterTankController::Station().currentPlant || seconds <= 0) return;
  time_ += seconds;
  if (doingIntro_) PlayIntro(seconds);
  // Letting go comes before isHeld is read, so the hose hangs in the same frame in which the
  // finger leaves.
  if (panState_ && panState_->IsEnded()) LetGo();
  const bool isHeld = static_cast<bool>(panState_);
  if (isHeld)
    Hold(FollowFinger(seconds), seconds);
  else
    Hang(seconds);
  // Strength follows the time pressed, which runs back five times as fast as it builds up. A quick
  // second press therefore resumes with part of the strength.
  pressedTime_ = MoveTowards(pressedTime_, isHeld ? waterStreamStrengthBasedOnTime.Duration() : 0,
                             (isHeld ? 1 : 5) * seconds);
  if (currentWaterStream_)
    currentWaterStream_->streamStrength = maxStreamStrength * waterStreamStrengthBasedOnTime(pressedTime_);
  for (WaterTankHoseWaterStream& stream : streams_)
    if (stream.used) stream.Tick(seconds);
  // A stream can finish during its own tick, so the current one is checked again afterwards.
  if (currentWaterStream_ && !currentWaterStream_->used) currentWaterStream_ = GetAvailableStream();
  // The old position must be used before the next line replaces it; Hold also starts from it in
  // the next frame.
  velocity_ = (Owner().Position() - prevPos_) / seconds;
  prevPos_ = Owner().Position();
}

// It swings in.
void WaterTankHose::PlayIntro(float seconds) {
  const float duration = std::max(introX.Duration(), introY.Duration()), sounds = 0.2f * duration;
  // The test is true in the one frame that passes a fifth of the intro: at 0.4 seconds if it lasts
  // 2.
  if (introTime_ < sounds && introTime_ + seconds >= sounds) {
    Sounds().PlayEffect("waterHoseOff", 0.75f);
    Sounds().PlayEffect("waterHoseOffClick", 0.75f);
  }
  introTime_ += seconds;
  // A touch ends the intro early. The pin is then released, and Hold pins the rope to the finger
  // later in the same tick.
  doingIntro_ = introTime_ < duration && !panState_;
  rope.PinEndTo(hoseOriginalPosition_ + Vector3(introX(introTime_), introY(introTime_), 0));
  if (!doingIntro_) rope.StopPinning();
}

// Near the walls it leans to the middle.
float WaterTankHose::Lean(float x) const {
  const Bounds& tank = Tank().TankBounds();
  const float half = tank.extents.x, aside = tank.center.x - x, over = std::abs(aside) - 0.8f * half;
  // The speed divided by followSpeed is roughly how far the hose lags behind the finger. A lag of
  // 1 gives 0.3, about 17 degrees once Hold has taken the arctangent.
  float lean = 0.3f * velocity.x / followSpeed;
  if (over <= 0) return lean;
  const float high = Clamp01(std::abs(tank.Max().y - Owner().Position().y) / (4 * tank.extents.y));
  // The lean starts at 80 percent of the way to a wall and is full at the wall. With a half width
  // of 5 and the hose level with the rim, 4.5 to the right gives -0.2. Far from the rim's height
  // the most is 0.15 instead of 0.4.
  return lean + Clamp01(over / (0.2f * half)) * Sign(aside) * (0.4f - 0.25f * high);
}

Vector3 WaterTankHose::Recoil() const {
  if (!currentWaterStream_) return {};
  const float strength = currentWaterStream_->streamStrength / maxStreamStrength,
              most = hoseOffsetDueToStreamStrength(strength);
  // A swing of 0 must stop here, as it would give Repeat a length of 0.
  if (most <= 0) return {};
  const float swings = Repeat(2 * Clamp01(strength) * time_, 2 * most);
  // The last factor climbs from 0 to most and back, and a random number scales it. With most at
  // 0.1 the shake stays within 0.01 along the hose's direction.
  return Ahead() * (Random::Range(-most, most) * (most - std::abs(swings - most)));
}

void WaterTankHose::Hold(const Vector3& target, float seconds) {
  // The cap at 1 keeps a long frame from carrying the hose past its target.
  const float follows = Clamp01(followSpeed * seconds);
  const Bounds& tank = Tank().TankBounds();
  const Vector3 from = prevPos_;
  float x = from.x + (target.x - from.x) * follows;
  // The hose comes forward in the middle: depth is -2 at x 0, -1 at x 1 or -1, and 0 from 2
  // outwards.
  const float depth = -2 * (1 - std::abs(1 - 2 * Clamp01((x + 2) / 4)));
  const float wide = 1.1f * tank.extents.x;
  x = Toolkit::SoftClamp(from.x, x, {tank.center.x - wide, tank.center.x + wide}, 0.2f * tank.extents.x);
  const Vector3 next(x, from.y + (target.y - from.y) * follows, from.z + (depth - from.z) * follows);
  velocity = (next - from) / seconds;
  // Lean reads velocity, so that must already be this frame's.
  lean_ += (std::atan(Lean(x)) * kRadToDeg - lean_) * follows;
  Owner().SetRotation(Quaternion::Euler(0, 0, lean_));
  // The recoil moves the hose but not the rope's pin, which stays on the smooth path.
  Owner().SetPosition(next + Recoil());
  rope.PinEndTo(next);
  rope.Tick(seconds);
}

// The plant can bump into what hangs there, but whom the water lifts up to it, it doesn't cover.
void WaterTankHose::Hang(float seconds) {
  velocity = {};
  const CharacterPlant& plant = Plant();
  // The rope is drawn up by what is missing and never let down below its usual length: with the
  // rest height 12 and a limit of 11.8, the gap of 0.7 asks for 0.5. While the plant is touched
  // this isn't updated, so a plant pushed by a finger can reach the hose.
  if (!plant.HasTouch())
    rope.DrawUp(std::max(0.0f, Lowest(hoseOriginalPosition_.x) + kGap - hoseOriginalPosition_.y));
  // The push goes the way the plant moves, at half its speed and at most 5.
  if (plant.GetBounds().Contains(Nozzle()))
    ropeEndVelocity_ = plant.Movement().velocity.Normalized() * std::min(kHop, 0.5f * plant.Movement().speed);
  if (ropeEndVelocity_.SqrLength() > 0) {
    rope.PushEnd(ropeEndVelocity_ * seconds);
    // The push fades by 10 per second, so a hop at full speed is over in half a second.
    ropeEndVelocity_ = MoveTowards(ropeEndVelocity_, {}, 10 * seconds);
  }
  // During the intro the pin has to stay, or the rope would drop out of the swing.
  if (!doingIntro_) rope.StopPinning();
  rope.Tick(seconds);
  lean_ += (rope.EndLean() - lean_) * Clamp01(10 * seconds);
  // The hose takes its place after the rope's tick, so it sits on the end where that is now.
  Owner().SetPosition(rope.End());
  Owner().SetRotation(Quaternion::Euler(0, 0, lean_));
}

}  // namespace Greenvat
