/*
 * Runs the kitchen corridor's sounds and three props that answer to taps. The audio controller
 * reads its curves at the player's time on the walking spline in each tick, so the sounds change
 * along the way. The props share one pattern: Setup keeps the rest pose, OnTouchStart sets speeds
 * and timers, and Tick works out new poses from the rest pose, so errors don't build up. Setup
 * therefore has to run before the first Tick. A motion timer of -1 means that this motion is not
 * running.
 */
#include "modules/Creakhall/corridors/KitchenCorridor.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::VezaraVeved;

namespace Creakhall {

static constexpr Vector3 kUp{0, 1, 0}, kForward{0, 0, 1};

// --- The room and its sounds

void KitchenCorridor::Fields(FieldVisitor& f) {
  Corridor::Fields(f);
  f("slidingWindows", slidingWindows);
  f("upperAmbienceKitchen", upperAmbienceKitchen), f("lowerAmbienceKitchen", lowerAmbienceKitchen);
  f("ambienceWindow", ambienceWindow), f("lavaLamps", lavaLamps);
  f("fridgeMusicVolumeCurve", fridgeMusicVolumeCurve), f("fridgeMusicPanCurve", fridgeMusicPanCurve);
  f("fridgeMusicLowPassCurve", fridgeMusicLowPassCurve);
}

void KitchenCorridorAudioController::Setup() {
  Ref<KitchenCorridor> corridor = Game::RoomAs<KitchenCorridor>();
  Ref<KitchenCorridorAudioHub> hub = HubOf<KitchenCorridorAudioHub>();
  if (!corridor || !hub) return;
  // The source in each row starts as null and is filled by the first PlayLoop. Both lava lamp
  // loops follow the same curve.
  ambiences_ = {{hub->ambienceEnvironmentLoop, corridor->upperAmbienceKitchen, nullptr},
                {hub->lowerAmbienceEnvironmentLoop, corridor->lowerAmbienceKitchen, nullptr},
                {hub->lavaLampFloaty, corridor->lavaLamps, nullptr},
                {hub->lavalampRegular, corridor->lavaLamps, nullptr}};
  // at throws on an empty list, so the room needs at least one sliding window.
  window_ = {corridor->slidingWindows.at(0), corridor->ambienceWindow, true, nullptr, nullptr};
  fridge_ = {corridor->doors.at(1), corridor->fridgeMusicVolumeCurve, corridor->fridgeMusicPanCurve,
             corridor->fridgeMusicLowPassCurve};
}

void KitchenCorridorAudioController::Tick() {
  Ref<MovementControllerRail> walk = Walk();
  // Without a walk there is no place on the spline to read the curves at.
  if (!walk) return;
  const float t = walk->GetPlayerSplineTime();
  MusicDoorLowPassFilter(fridge_, t, true);
  // During a transition the ambiences are left alone, while the fridge and the window still follow
  // the player. PlayLoop is called just where the curve is above 0, and the source it returns is
  // handed in again next tick.
  if (!LevelManager::Instance()->IsTransitioning())
    for (Ambience& one : ambiences_)
      if (const float volume = one.volume ? one.volume->Evaluate(t) : 0; one.loop && volume > 0)
        one.source = VezaraVeved::Instance()->PlayLoop(one.loop, one.source, volume, 1);
  window_.Play(t);
}

// --- The bowl

void BowlSpinOnTapDrag::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("soundLoop", soundLoop), f("bowlTransform", bowlTransform), f("bowlMotionCurve", bowlMotionCurve);
  f("spinTransform", spinTransform), f("velocityOnTouch", velocityOnTouch);
  f("maxAngularVelocity", maxAngularVelocity), f("dampening", dampening);
  f("doughTransform", doughTransform), f("riseAmount", riseAmount);
  f("riseAmountMultiplier", riseAmountMultiplier), f("bowlParticles", bowlParticles);
}

void BowlSpinOnTapDrag::Setup() {
  SimpleAnimationInteractible::Setup();
  initialBowlRot_ = bowlTransform->Rotation();
  initialSpinRot_ = spinTransform->Rotation();
  for (const Ref<SceneObject>& piece : doughTransform) {
    dough_.push_back({piece, piece->LocalScale(), piece->Position()});
    doughSkin_ = piece->GetBelow<MeshRenderer>();
  }
}

void BowlSpinOnTapDrag::OnTouchStart(STTouch*) {
  // With the default cap of 1000, a tap of 400 at a speed of 800 gives 1000, not 1200. The cap
  // also keeps the share in Tick from going above 1.
  angularSpinVelocity_ = std::min(angularSpinVelocity_ + Utils::Range(velocityOnTouch), maxAngularVelocity);
  // Starts the wobble over even if one is running; the Slerp in Wobble softens the jump.
  bowlMotionTime_ = 0;
}

void BowlSpinOnTapDrag::Tick() {
  // The share is taken before Spin slows the bowl, so Spin and Rise work with the same value.
  const float seconds = Time::DeltaTime(), share = angularSpinVelocity_ / maxAngularVelocity;
  Spin(seconds, share);
  Wobble(seconds);
  Rise(seconds, share);
}

void BowlSpinOnTapDrag::Spin(float seconds, float share) {
  // At rest the angle stays where it stopped, and the loop is not called again.
  if (angularSpinVelocity_ <= 0) return;
  // At the default dampening of 500 the full 1000 lasts 2 s. max stops the bowl at 0 instead of
  // letting it turn back.
  angularSpinVelocity_ = std::max(0.0f, angularSpinVelocity_ - dampening * seconds);
  // Keeps the angle below 360, so it doesn't lose precision during long spins.
  currentSpinAngle_ = std::fmod(currentSpinAngle_ + angularSpinVelocity_ * seconds, 360.0f);
  spinTransform->SetRotation(initialSpinRot_ * Quaternion::AngleAxis(-currentSpinAngle_, kUp));
  // Faster means more particles, more often: a share of 0.5 emits ceil(1) = 1 and waits 0.5 s, a
  // share of 1 emits 2 and doesn't wait.
  if (share > 0.2f && Time::Now() >= nextTimeParticleEmission_) {
    if (bowlParticles) bowlParticles->Emit(static_cast<int>(std::ceil(2 * share)));
    nextTimeParticleEmission_ = Time::Now() + 1 - share;
  }
  soundSource_ =
      AudioManager::PlayLoop(soundLoop, soundSource_, spinTransform->Position(), 0.6f * share, share);
}

void BowlSpinOnTapDrag::Wobble(float seconds) {
  // With no wobble running the goal is the rest pose, so the bowl settles back into it.
  Quaternion goal = initialBowlRot_;
  if (bowlMotionTime_ >= 0) {
    bowlMotionTime_ += seconds;
    goal = goal * Quaternion::AngleAxis(bowlMotionCurve(bowlMotionTime_), kForward);
    // A wobble lasts one second. The frame that passes the end still uses the goal set above.
    if (bowlMotionTime_ >= 1) bowlMotionTime_ = -1;
  }
  // Goes a part of the way each frame, a fifth at 0.02 s. For frames of 0.1 s or longer the clamp
  // stops at the goal instead of overshooting.
  bowlTransform->SetRotation(Slerp(bowlTransform->Rotation(), goal, Clamp01(10 * seconds)));
}

// Every piece is lifted farther than the one below it.
void BowlSpinOnTapDrag::Rise(float seconds, float share) {
  // Rises near full speed and sinks at half that pace. With the default dampening the speed falls
  // from 1000 to 900 in 0.2 s, so it takes steady tapping to keep the dough rising.
  doughRiseTarget_ = share > 0.9f ? Lerp(doughRiseTarget_, share, Clamp01(seconds))
                                  : Lerp(doughRiseTarget_, 0, Clamp01(0.5f * seconds));
  // From here down the pieces keep their last pose, which is nearly the rest pose.
  if (doughRiseTarget_ <= 0.01f) return;
  float lift = 0;
  // The lift adds up: at a target of 1 and the default 0.3 the first piece goes up by 0.3, the
  // second by 0.6, the third by 0.9. The list has to run from the lowest piece up.
  for (const Dough& one : dough_) {
    lift += riseAmountMultiplier * doughRiseTarget_;
    one.piece->SetLocalScale(one.scale + riseAmount * doughRiseTarget_);
    one.piece->SetPosition(one.position + kUp * lift);
  }
  if (doughSkin_) doughSkin_->OwnMaterial().SetFloat("_Strength", share * 0.1f);
}

// --- The pot with a lid

void TapPotWithLid::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("soundEffect", soundEffect), f("potTransform", potTransform), f("potJumpCurve", potJumpCurve);
  f("jumpMultiplier", jumpMultiplier), f("minTimeBetweenJumps", minTimeBetweenJumps);
  f("lidTransform", lidTransform), f("lidJumpCurve", lidJumpCurve);
  f("lidJumpMultiplier", lidJumpMultiplier), f("lidJumpTotalTime", lidJumpTotalTime);
}

void TapPotWithLid::Setup() {
  SimpleAnimationInteractible::Setup();
  initPotPos_ = potTransform->Position();
  // Kept in local space, so the lid's hop comes on top of whatever its parent does.
  initLidLocalPos_ = lidTransform->LocalPosition();
}

void TapPotWithLid::OnTouchStart(STTouch*) {
  // A tap during the wait is dropped. The pot's hop lasts just as long as this wait, but the lid's
  // is longer by default, 0.5 s against 0.3 s, and may start over before it is done.
  if (Time::Now() <= lastTimePotJumped_ + minTimeBetweenJumps) return;
  potJumpTime_ = lidJumpTime_ = 0;
  lastTimePotJumped_ = Time::Now();
  AudioManager::PlayEffect(soundEffect, potTransform->Position());
}

// How high it is now. The time is -1 once it is over.
static float Jump(float& time, float step, const Curve& curve) {
  // Keeps the stepped time for the curve, since time itself may become -1 in the next line.
  // Otherwise the last frame would read the curve at -1 instead of at its end.
  const float now = time += step;
  if (now >= 1) time = -1;
  return curve(now);
}

void TapPotWithLid::Tick() {
  const float seconds = Time::DeltaTime();
  if (potJumpTime_ >= 0) {
    // Dividing by the duration turns seconds into a share of the hop: 0.03 s of 0.3 s is 0.1.
    const float height = Jump(potJumpTime_, seconds / minTimeBetweenJumps, potJumpCurve);
    potTransform->SetPosition(initPotPos_ + kUp * (height * jumpMultiplier));
  }
  if (lidJumpTime_ >= 0) {
    const float height = Jump(lidJumpTime_, seconds / lidJumpTotalTime, lidJumpCurve);
    lidTransform->SetLocalPosition(initLidLocalPos_ + kUp * (height * lidJumpMultiplier));
  }
}

// --- The stew

void TapPotWithObjects::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("hitSoundEffect", hitSoundEffect), f("splashSoundEffect", splashSoundEffect);
  f("stewIngredients", stewIngredients), f("minTimeBetweenFlyingObjects", minTimeBetweenFlyingObjects);
  f("trajectorySpline", trajectorySpline), f("trajectorySpline2", trajectorySpline2);
  f("splashParticles", splashParticles), f("potTransform", potTransform), f("potJumpTime", potJumpTime);
  f("minTimeBetweenJumps", minTimeBetweenJumps), f("potJumpCurve", potJumpCurve);
  f("jumpMultiplier", jumpMultiplier), f("potJumpRotationCurve", potJumpRotationCurve);
  f("jumpRotationMultiplier", jumpRotationMultiplier), f("velocityOnTouch", velocityOnTouch);
  f("spinDampening", spinDampening), f("maxAngularVelocity", maxAngularVelocity);
}

void TapPotWithObjects::Setup() {
  SimpleAnimationInteractible::Setup();
  for (const StewIngredient& ingredient : stewIngredients)
    for (int i = 0; i < ingredient.amountInStew; ++i) {
      // The copies are made once and reused for every toss; they stay inactive while they are not
      // flying.
      Ref<SceneObject> copy = Instantiate(ingredient.stewObject);
      copy->SetParent(&Owner());
      copy->SetActive(false);
      stewPool_.push_back({copy, ingredient.voice});
    }
  // Shuffled once, so that Toss can go through the pool in order and the ingredients still come
  // out mixed.
  Utils::ShuffleArray(stewPool_);
  potInitPos_ = potTransform->Position();
  potInitRot_ = potTransform->Rotation();
}

void TapPotWithObjects::OnTouchStart(STTouch* touch) {
  angularSpinVelocity_ = std::min(angularSpinVelocity_ + Utils::Range(velocityOnTouch), maxAngularVelocity);
  // The hop and the toss have a wait of their own each, while the spin above grows with every tap.
  if (Time::Now() > lastTimePotJumped_ + minTimeBetweenJumps) {
    potJumpTime_ = 0;
    lastTimePotJumped_ = Time::Now();
    AudioManager::PlayEffect(hitSoundEffect, potTransform->Position());
  }
  // Toss indexes the pool and takes a remainder by its size, so it must not run on an empty one.
  if (Time::Now() > lastTimeObjectFlew_ + minTimeBetweenFlyingObjects && !stewPool_.empty()) Toss(touch);
}

void TapPotWithObjects::Toss(const STTouch* touch) {
  // With 3 in the pool and a toss every 0.2 s, the first is due again after 0.6 s, still in the
  // air, and its flight starts over.
  FlyingStewIngredient& next = stewPool_[currentPoolIndex_];
  next.fly = true;
  next.flyTime = 0;
  next.rndAngle = Random::Range(-360.0f, 360.0f);
  // Kept for the splash at the end of the flight, when the touch may be long over.
  next.pan = touch ? VezaraVeved::GetPan(touch->Position.x) : 0;
  next.object->SetActive(true);
  // Fly moves it from the next Tick on; until then it would show where its last flight ended.
  next.object->SetPosition(WayOf(currentPoolIndex_).GetPoint(0));
  AudioManager::PlayEffect(next.voice, next.pan);
  currentPoolIndex_ = (currentPoolIndex_ + 1) % stewPool_.size();
  lastTimeObjectFlew_ = Time::Now();
}

void TapPotWithObjects::Fly(size_t index, float seconds) {
  FlyingStewIngredient& one = stewPool_[index];
  // A flight takes one second. min puts the last frame exactly on the end of the path, and the
  // check for the landing below relies on reaching 1.
  one.flyTime = std::min(one.flyTime + seconds, 1.0f);
  one.object->SetPosition(WayOf(index).GetPoint(one.flyTime));
  // One full turn per flight, from the random angle set in Toss.
  one.object->SetRotation(Quaternion::AngleAxis(one.flyTime * 360 + one.rndAngle, kForward));
  if (one.flyTime < 1) return;
  one.fly = false;
  AudioManager::PlayEffect(splashSoundEffect, one.pan);
  if (splashParticles) splashParticles->Play();
  one.object->SetActive(false);
}

void TapPotWithObjects::Tick() {
  const float seconds = Time::DeltaTime();
  for (size_t i = 0; i < stewPool_.size(); ++i)
    if (stewPool_[i].fly) Fly(i, seconds);
  MovePot(seconds);
}

void TapPotWithObjects::MovePot(float seconds) {
  Quaternion roll;
  if (potJumpTime_ >= 0) {
    // Worked out before Jump, which may set potJumpTime_ to -1, so both curves are read at the
    // same moment.
    const float now = potJumpTime_ + seconds / potJumpTime;
    roll = Quaternion::AngleAxis(potJumpRotationCurve(now) * jumpRotationMultiplier, kForward);
    const float height = Jump(potJumpTime_, seconds / potJumpTime, potJumpCurve);
    potTransform->SetPosition(potInitPos_ + kUp * (height * jumpMultiplier));
  }
  if (angularSpinVelocity_ > 0) {
    angularSpinVelocity_ = std::max(0.0f, angularSpinVelocity_ - spinDampening * seconds);
    currentSpinAngle_ = std::fmod(currentSpinAngle_ + angularSpinVelocity_ * seconds, 360.0f);
  }
  // The spin is innermost, about the pot's own axis, so the roll tips the pot the same way
  // whatever the spin angle is.
  potTransform->SetRotation(potInitRot_ * roll * Quaternion::AngleAxis(-currentSpinAngle_, kUp));
}

}  // namespace Creakhall
