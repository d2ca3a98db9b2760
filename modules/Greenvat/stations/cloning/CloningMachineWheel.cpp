/*
 * Runs the wheel from a finger's drag to the pump, sound, blur and band, and then the meter that
 * shows its speed. Each frame Turn first lets a held finger drive or brake, then updates the
 * looks, and while the wheel moves it adds to wheelSpins and, with no finger on it, coasts. Each
 * push also stores speed and turns as a pair, and DrainSpins later scales the turns down from that
 * pair. The meter only reads the wheel and never changes it.
 */
#include "modules/Greenvat/stations/cloning/CloningMachineWheel.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

// kFlick is added to the speed in degrees a second; kStill is how many seconds a finger must rest
// before it brakes.
static constexpr float kFlick = 100, kStill = 0.2f;

void CloningMachineWheel::Fields(FieldVisitor& f) {
  f("rotationPivot", rotationPivot), f("cogRotationPivot", cogRotationPivot),
      f("pumpTransform", pumpTransform), f("waterInPumpTransform", waterInPumpTransform),
      f("waterbubblesPivot", waterbubblesPivot), f("pumpVibratorPivot", pumpVibratorPivot),
      f("rubberBandPivot", rubberBandPivot), f("rubberGlow", rubberGlow),
      f("blurredRenderers", blurredRenderers), f("blurStart", blurStart);
  f("introAngularSpeed", introAngularSpeed), f("breakForce", breakForce), f("deceleration", deceleration),
      f("maxSpeed", maxSpeed), f("speed", speed), f("cogRotationFactor", cogRotationFactor),
      f("pumpFactor", pumpFactor);
  f("timeToSpeedMultiplierCurve", timeToSpeedMultiplierCurve),
      f("timeToBreakForceMultiplierCurve", timeToBreakForceMultiplierCurve),
      f("pumpUpAndDownCurve", pumpUpAndDownCurve), f("pumpWaterUpAndDownCurve", pumpWaterUpAndDownCurve),
      f("waterBubblesParticles", waterBubblesParticles);
}

void CloningMachineWheel::Setup() {
  // The wheel starts out turning by itself. The stored speed has to match, or Coast would measure
  // its slowing against 0.
  angularSpeed_ = maxAngularSpeedAchieved_ = introAngularSpeed;
  if (pumpVibratorPivot) pumpVibratorOriginalPos_ = pumpVibratorPivot->LocalPosition();
  if (waterbubblesPivot) waterBubblesParticles.transform().SetParent(&*waterbubblesPivot);
}

void CloningMachineWheel::IncreaseAngularSpeed(float deltaAngularSpeed) {
  angularSpeed_ = Clamp(angularSpeed_ + deltaAngularSpeed, -maxSpeed, maxSpeed);
  // Must follow the new speed, since each push becomes the new base for draining.
  Remember();
}

void CloningMachineWheel::Remember() {
  // Not a record high in spite of the name: a push that slows the wheel lowers it too.
  maxAngularSpeedAchieved_ = std::abs(angularSpeed_);
  maxWheelSpinsAchieved_ = wheelSpins;
}

// --- The finger

bool CloningMachineWheel::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 wheel = Owner().Position();
  // One finger at a time; a second is refused while the first is held.
  return !panState_ && Distance(touch.ScreenPositionAtDepthOnPlane(wheel.z), wheel) < wheel_radius;
}

void CloningMachineWheel::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch, [this](const Toolkit::STTouch& t) {
    return t.ScreenPositionAtDepthOnPlane(Owner().Position().z);
  });
  // Called only to store the finger's angle. Without it the first delta would be measured from
  // where the last touch left off.
  PanStateToDeltaAngle();
}

float CloningMachineWheel::PanStateToDeltaAngle() {
  const Vector3 way = panState_->CurrentTransformedPosition - Owner().Position();
  const float angle = std::atan2(way.y, way.x) * kRadToDeg;
  // Stores the new angle as it reads the old, so call it once a frame. DeltaAngle takes the short
  // way round: from 170 to -170 is 20, not -340, where atan2 jumps.
  return DeltaAngle(std::exchange(prevAngle_, angle), angle);
}

void CloningMachineWheel::FollowFinger(float seconds) {
  if (panState_->IsEnded()) return LetGo();
  // Taken even when the finger rests, so that the stored angle stays current.
  const float delta = PanStateToDeltaAngle();
  // Any movement counts as driving, even straight towards the hub, where the angle hardly changes.
  if (panState_->GetTranslation().SqrLength() > 0)
    Drive(delta, seconds);
  else
    Brake(seconds);
}

// Against its way it is pushed harder.
void CloningMachineWheel::Drive(float delta, float seconds) {
  movedTouchTime_ += seconds;
  // Fades instead of dropping to 0: a frame of 0.02 seconds or more clears it, one of a sixtieth
  // leaves a sixth. So a tiny twitch needn't end a brake.
  notMovedTouchTime_ *= 1 - Clamp01(50 * seconds);
  if (notMovedTouchTime_ < 0.01f) hasPlayedBreakSound_ = false;
  const float drive = (delta >= 0) == (angularSpeed_ >= 0) ? delta : 1.5f * delta;
  // delta is already the movement of one frame, so it isn't multiplied by seconds. With a speed
  // factor of 10 and the curve at 0, a delta of 4 adds 40, or 60 against the turning, within
  // maxSpeed.
  IncreaseAngularSpeed(drive * speed * (1 + timeToSpeedMultiplierCurve(movedTouchTime_)));
}

void CloningMachineWheel::Brake(float seconds) {
  movedTouchTime_ *= 1 - Clamp01(50 * seconds);
  notMovedTouchTime_ += seconds;
  // A short rest neither brakes nor coasts, so a finger may pause in a drag without losing speed.
  if (notMovedTouchTime_ <= kStill) return;
  // Only a brake begun above 400 degrees a second squeals. The flag then holds below that, until
  // the finger moves again or lets go.
  if (std::abs(angularSpeed_) > 400) hasPlayedBreakSound_ = true;
  if (hasPlayedBreakSound_ && angularSpeed_ != 0)  // it squeals until it stands
    Sounds().PlayLoop("cloningWheelBreak", breakSource_, Owner().Position(),
                      std::min(std::abs(angularSpeed_) / 400, 1.0f));
  // MoveTowards stops at 0, so braking can't turn the wheel backwards.
  angularSpeed_ = MoveTowards(
      angularSpeed_, 0, seconds * breakForce * (1 + timeToBreakForceMultiplierCurve(notMovedTouchTime_)));
  // A brake takes turns away from the start, without the margin that Coast leaves.
  DrainSpins();
}

void CloningMachineWheel::LetGo() {
  if (panState_->Touch && panState_->Touch->Slided()) {
    // By its whole way: it may rest as it lifts.
    const Vector3 from = panState_->StartTransformedPosition - Owner().Position(),
                  to = panState_->CurrentTransformedPosition - Owner().Position();
    // The sign of the cross product tells the way round the hub: from (3, 0) to (0, 3) it is 9,
    // counterclockwise, and adds 100.
    IncreaseAngularSpeed(Cross(from, to).z >= 0 ? kFlick : -kFlick);
  }
  // Only now, as the positions above are read from the held touch.
  panState_.Release();
  notMovedTouchTime_ = 0;
  hasPlayedBreakSound_ = false;
}

// --- Each frame

void CloningMachineWheel::DrainSpins() {
  // Pushed to 400 with 10 turns stored, the wheel has 5 left at 200. The sign of the turns
  // survives. The test avoids dividing by zero when the last push left the wheel standing.
  wheelSpins = maxAngularSpeedAchieved_ > 1e-5f
                   ? maxWheelSpinsAchieved_ * Clamp01(std::abs(angularSpeed_) / maxAngularSpeedAchieved_)
                   : 0;
}

void CloningMachineWheel::Coast(float seconds) {
  // The clamp keeps a long frame from turning the wheel round.
  angularSpeed_ *= 1 - Clamp01(deceleration * seconds);
  // Shrinking by a share never gets to 0 by itself, and Turn needs an exact 0 to stop the machine.
  if (std::abs(angularSpeed_) < 0.05f) angularSpeed_ = 0;
  // Down to three quarters of the last push, coasting still winds up turns. Below that they are
  // replaced by a share of the stored ones.
  if (std::abs(angularSpeed_) < 0.75f * maxAngularSpeedAchieved_) DrainSpins();
}

void CloningMachineWheel::Turn(float seconds) {
  time_ += seconds;
  // First, so that all below uses this frame's speed. It may also let go, and then Coast runs in
  // the same frame.
  if (panState_) FollowFinger(seconds);
  // These three run before the check for standing still, as the blur must fade, the band come to
  // rest and the water go on moving.
  if (!blurredRenderers.empty()) Blur(seconds);
  if (rubberBandPivot) StretchBand();
  if (waterInPumpTransform) MoveWaves(seconds);
  if (angularSpeed_ == 0) return;
  const float degrees = angularSpeed_ * seconds;
  MoveMachine(degrees, seconds);
  Sound(seconds);
  // Turning clockwise takes turns off and goes on below 0, which the hose reads as water from the
  // other end.
  wheelSpins += degrees / 360;
  if (!panState_) Coast(seconds);
}

void CloningMachineWheel::MoveMachine(float degrees, float seconds) {
  const float fast = GetNormalizedAngularSpeed();
  if (rotationPivot) rotationPivot->Rotate({0, 0, degrees});
  if (cogRotationPivot) cogRotationPivot->Rotate({0, 0, -degrees * cogRotationFactor});
  // Without the sign, so the pump goes forward whichever way the wheel turns. Pump uses
  // waterInPumpTransform and waterbubblesPivot unchecked, so they must be set along with
  // pumpTransform.
  if (pumpTransform) Pump(std::abs(degrees));
  if (!pumpVibratorPivot) return;
  const Vector3 shaken =
      pumpVibratorOriginalPos_ + Vector3(Random::Range(-0.06f, 0.06f) * Clamp01(fast - 0.1f), 0, 0);
  pumpVibratorPivot->SetLocalPosition(
      Lerp(pumpVibratorPivot->LocalPosition(), shaken, Clamp01(10 * seconds)));
}

void CloningMachineWheel::Pump(float degrees) {
  pumpTime_ += degrees * pumpFactor;
  if (pumpTime_ > 1) {
    // Keeps the remainder, so 1.2 goes on at 0.2 and the stroke doesn't jerk.
    pumpTime_ = Repeat(pumpTime_, 1);
    // Drawn once a stroke, or the water would flicker. It starts at 0, so the water keeps its
    // height during the first stroke.
    pumpWaterLevel_ = Random::Range(-0.4f, -0.2f);
    waterBubblesParticles.Play(waterbubblesPivot->Position(), {}, GetNormalizedAngularSpeed(), false);
  }
  pumpTransform->SetLocalScale({1, 0.3f + 0.7f * pumpUpAndDownCurve(pumpTime_), 1});
  waterInPumpTransform->SetLocalScale({1, 1 + pumpWaterLevel_ * pumpWaterUpAndDownCurve(pumpTime_), 1});
}

// The water in the pump is never quite still.
void CloningMachineWheel::MoveWaves(float seconds) {
  // 3.5 at rest, and the full 10.5 from just one degree a second.
  const float wanted = 3.5f + 7 * std::min(std::abs(angularSpeed_), 1.0f);
  waveSpeed_ = Lerp(waveSpeed_, wanted, Clamp01(5 * seconds));
  // Summing up the phase lets the speed change without a jump in the waves.
  waves_ += waveSpeed_ * seconds;
  const Ref<Renderer> water = waterInPumpTransform->GetBelow<Renderer>();
  if (!water) return;
  // Read, changed and written back, so that other properties in the block are kept.
  PropertyBlock block = water->GetPropertyBlock();
  block.SetFloat("_Waves", waves_);
  water->SetPropertyBlock(block);
}

static void SetAlpha(const SceneObject& object, float alpha) {
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", {1, 1, 1, alpha});
    renderer->SetPropertyBlock(block);
  }
}

// It comes slowly and goes at once when the wheel is stopped.
void CloningMachineWheel::Blur(float seconds) {
  const float fast = GetNormalizedAngularSpeed();
  // Two thresholds stop it from flickering: with 0.4 it starts above 0.4 and lasts down to 0.36.
  blurring_ = fast > blurStart * (blurring_ ? 0.9f : 1.0f);
  const float rate = blurring_ ? 1.6f : 10.5f - 10 * Clamp01(fast);
  blur_ += ((blurring_ ? 1.0f : 0.0f) - blur_) * Clamp01(rate * seconds);
  for (size_t i = 0; i < blurredRenderers.size(); ++i) {
    // The first is for both ways, the second for counterclockwise, the rest for clockwise or
    // standing.
    const bool isItsWay = i == 0 || (i == 1) == (angularSpeed_ > 0);
    // The fade only nears 0, so below 0.02 the object is switched off.
    blurredRenderers[i]->SetActive(blur_ > 0.02f && isItsWay);
    SetAlpha(*blurredRenderers[i], blur_);
  }
}

// Worked hard, it glows and trembles.
void CloningMachineWheel::StretchBand() {
  // 0 at 0.06 of full speed and 1 at 0.3. The trembling begins at 0.18. rubberGlow must be set
  // whenever the band is.
  const float worked = (GetNormalizedAngularSpeed() / 0.3f - 0.2f) / 0.8f,
              trembles = Clamp01(2 * (worked - 0.5f));
  rubberBandPivot->SetLocalScale(1 - 0.04f * trembles);
  const float way = 0.05f * trembles;
  rubberBandPivot->SetLocalEulerAngles(
      {Random::Range(-60.0f, 60.0f) * way, Random::Range(-60.0f, 60.0f) * way, 0});
  SetAlpha(*rubberGlow, Clamp01(worked));
}

void CloningMachineWheel::Sound(float) {
  if (!SceneController::Instance()) return;
  const float fast = std::abs(angularSpeed_);
  // Full volume from 500 degrees a second. The pitch stays at 0.45 up to 270 and stops rising at
  // 660.
  Sounds().PlayLoop("cloningWheelSpin", loopingSource_, Owner().Position(), std::min(fast / 500, 1.0f),
                    Clamp(fast / 600, 0.45f, 1.1f));
}

// --- The meter

void CloningMachineMeterArrow::Fields(FieldVisitor& f) {
  f("wheel", wheel), f("meterPivot", meterPivot), f("meterBoxPivot", meterBoxPivot), f("radius", radius),
      f("normalizedWheelSpeedToAngleCurve", normalizedWheelSpeedToAngleCurve);
}

void CloningMachineMeterArrow::Setup() {}

bool CloningMachineMeterArrow::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 meter = meterPivot->Position();
  // The poke is noted here because the answer is no: the touch stays free for others, and
  // ReceiveTouch has nothing to do.
  if (Distance(touch.ScreenPositionAtDepthOnPlane(meter.z), meter) < radius) pressedTime_ = 0;
  return false;
}

void CloningMachineMeterArrow::Tick() {
  const float seconds = Time::DeltaTime(), fast = wheel->GetNormalizedAngularSpeed();
  time_ += seconds;
  if (pressedTime_ >= 0) {
    // A poke pulls the needle towards -45 for about a tenth of a second, after which it swings
    // back to the speed.
    roll_ += (-45 - roll_) * Clamp01(10 * seconds);
    if ((pressedTime_ += seconds) > 0.1f) pressedTime_ = -1;
  } else {
    // Half speed on a linear curve gives 22.5 degrees. Above 0.9 a swing of up to 10 degrees is
    // added.
    const float target = 45 * normalizedWheelSpeedToAngleCurve(fast) +
                         10 * Clamp01((fast - 0.9f) / 0.1f) * std::sin(40 * time_);
    roll_ += ((fast > 0 ? target : 0) * Sign(wheel->GetAngularSpeed()) - roll_) *
             Clamp01((5 + 5 * std::min(fast, 1.0f)) * seconds);
  }
  meterPivot->SetLocalEulerAngles({0, 0, roll_});
  // The box shakes only once the needle is past 31.5 degrees, and fully at 45. It goes by the
  // needle and not the speed, so a poke can shake it too.
  const float shakes = std::max(0.0f, (std::abs(roll_) / 45 - 0.7f) / 0.3f);
  meterBoxPivot->SetLocalEulerAngles(
      {shakes * Random::Range(-0.7f, 0.7f), 0, shakes * Random::Range(-1.0f, 1.0f)});
}

}  // namespace Greenvat
