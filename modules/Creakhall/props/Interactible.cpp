/*
 * Turns presses on props into clips, sounds, spins and curve motion, and sets off clips as the
 * player passes. The base class subscribes in Setup, claims a press that hits its colliders, keeps
 * it in touch_ and sends it on to the update or end handler until it is let go. Subclasses hook
 * into those handlers and call the base Init and Setup first. A finger that moves far enough is
 * offered to the walk instead. Turning props either rotate an object themselves or leave their
 * turn for the lamp to combine with others.
 */
#include "modules/Creakhall/props/Interactible.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- What all have in common

void SimpleAnimationInteractible::Fields(FieldVisitor& f) {
  f("touchCollider", touchCollider), f("compoundColliderParent", compoundColliderParent);
  f("animationRef", animationRef), f("touchPriority", touchPriority);
  f("distToSendToNavigation", distToSendToNavigation), f("markTouchAsUsed", markTouchAsUsed);
}

void SimpleAnimationInteractible::Init() {
  // Its part of the corridor may be hidden when the player comes in.
  if (!animationRef) animationRef = GetBelow<Animation>(Inactive::kInclude);
  if (!touchCollider) touchCollider = GetBelow<Collider3D>(Inactive::kInclude);
  if (compoundColliderParent)
    touchColliders_ = compoundColliderParent->GetAllBelow<Collider3D>(Inactive::kInclude);
}

// With priority None nothing is subscribed, so no finger reaches the prop, but other code can
// still call its handlers directly.
void SimpleAnimationInteractible::Setup() {
  if (touchPriority != STTouchPriorityEnum::None)
    Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &SimpleAnimationInteractible::OnTouch},
                                                       static_cast<int>(touchPriority));
}

// touchCollider has to be set even when the compound colliders are the ones tested, because its
// check comes first. With an empty list that single collider decides.
bool SimpleAnimationInteractible::IsInterestedInTouch(const STTouch& touch) const {
  return touchCollider &&
         (touchColliders_.empty() ? IsTouched(*touchCollider, touch) : IsTouched(touchColliders_, touch));
}

void SimpleAnimationInteractible::OnTouch(const Toolkit::TouchList& touches) {
  // While a finger is held, the rest of the list is ignored, so a second press cannot start the
  // prop again before the first is released or handed over.
  if (touch_) return touch_->Ended() ? OnTouchEnd(*touch_) : OnTouchUpdate(*touch_);
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != STTouchState::Press || !IsInterestedInTouch(*touch)) continue;
    // Others that check Used will now pass this press by. With markTouchAsUsed off, several props
    // can answer the same finger.
    if (markTouchAsUsed) touch->Used = true;
    touch_ = touch;
    OnTouchStart(touch);
  }
}

void SimpleAnimationInteractible::OnTouchUpdate(STTouch& touch) {
  // The distance is tested first, so short drags never reach the walk. At the default 0.05, a drag
  // over 0.04 of the screen stays with the prop and one over 0.06 is offered. If the walk
  // declines, touch_ is kept and the next update tries again.
  if (Utils::ScreenShare(touch.Position - touch.StartPosition).Length() <= distToSendToNavigation ||
      !WalkWith(touch))
    return;
  // From here the finger belongs to the walk. Dropping touch_ also means OnTouchEnd won't be
  // called for it, so a prop that plays on release stays still after a drag.
  touch.Used = true;
  touch_ = nullptr;
}

// --- With a clip

void SimplePlayInteractible::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("touchBehaviour", touchBehaviour), f("spammableAnimation", spammableAnimation);
  f("spammableParticles", spammableParticles);
  f("spammableSound", spammableSound), f("touchAnimation", touchAnimation);
  f("idleAnimationLoop", idleAnimationLoop), f("particles", particles);
  f("playChildren", playChildren), f("soundEffect", soundEffect);
  f("playSoundInSyncWithAnimation", playSoundInSyncWithAnimation), f("alterPitchWithY", alterPitchWithY);
  f("alterWithDepth", alterWithDepth), f("originalMinZDepth", originalMinZDepth);
}

void SimplePlayInteractible::Init() {
  SimpleAnimationInteractible::Init();
  if (!animationRef) return;
  // A clip chosen in the fields wins; the lookup by name only fills a gap.
  if (!touchAnimation.animationClip) touchAnimation.animationClip = animationRef->GetClip("Touch");
  if (!idleAnimationLoop.animationClip) idleAnimationLoop.animationClip = animationRef->GetClip("Idle");
}

void SimplePlayInteractible::Setup() {
  SimpleAnimationInteractible::Setup();
  if (playSoundInSyncWithAnimation) spammableSound = true;
  if (touchAnimation.playOnStart) animationRef->Play(touchAnimation.animationClip->Name());
  // Queued rather than played, so that a touch clip begun just above can finish first.
  if (idleAnimationLoop.playOnStart) animationRef->PlayQueued(idleAnimationLoop.animationClip->Name());
}

void SimplePlayInteractible::OnTouchStart(STTouch* touch) {
  if (touchBehaviour == TouchInteractionBehaviour::OnTouch) TryPlayAll(touch);
}

void SimplePlayInteractible::OnTouchEnd(STTouch& touch) {
  SimpleAnimationInteractible::OnTouchEnd(touch);
  if (touchBehaviour == TouchInteractionBehaviour::OnRelease) TryPlayAll(&touch);
}

// The stored time is the end of the last touch clip, not its start. A clip of 2 seconds begun at
// 10 holds back whatever isn't spammable until 12.
bool SimplePlayInteractible::MayPlay(bool spammable) const {
  return spammable || Time::Now() >= lastPlayedTouchAnimationTime_;
}

void SimplePlayInteractible::TryPlayAll(const STTouch* touch) {
  PlayTouchAnimation(touch);
  if (particles && MayPlay(spammableParticles)) particles->Play(playChildren);
  if (!playSoundInSyncWithAnimation && MayPlay(spammableSound)) PlaySound(touch);
}

bool SimplePlayInteractible::PlayTouchAnimation(const STTouch* touch) {
  if (!animationRef || !touchAnimation.animationClip || !MayPlay(spammableAnimation)) return false;
  const std::string name = touchAnimation.animationClip->Name();
  // Back to the first frame, so that a clip restarted halfway doesn't carry on from where it was.
  animationRef->Rewind(name);
  lastPlayedTouchAnimationTime_ = Time::Now() + touchAnimation.animationClip->Length();
  animationRef->Play(name);
  if (playSoundInSyncWithAnimation) PlaySound(touch);
  if (idleAnimationLoop.animationClip)
    animationRef->CrossFadeQueued(idleAnimationLoop.animationClip->Name(), 0.2f);
  return true;
}

void SimplePlayInteractible::PlaySound(const STTouch* touch) {
  if (!soundEffect) return;
  float volume = soundEffect->BaseVolume;
  // Depth adds to the base volume: nothing at originalMinZDepth, 1 at the camera's z. With -2 and
  // a camera at -10, a prop at -6 is halfway and gains 0.5.
  if (alterWithDepth)
    volume += Utils::Remap(Owner().Position().z,
                           {originalMinZDepth, Game::Instance()->mainCamera->Owner().Position().z}, {0, 1});
  // Height on the screen sets the pitch: a share of 0 gives 0.7, 0.5 gives 1 and 1 gives 1.3.
  // Without a touch, as when other code sets the prop off, the sound plays at the prop with no
  // change of pitch.
  if (touch && alterPitchWithY)
    AudioManager::PlayEffect(soundEffect, touch, volume, 0.7f + 0.6f * Utils::ScreenShare(touch->Position).y);
  else
    AudioManager::PlayEffect(soundEffect, Owner().Position(), volume);
}

// --- Once

void SimpleTriggerInteractibleAnim::Setup() {
  // Fetched before the early return, since Trigger needs it on a first visit too.
  animation_ = GetBelow<Animation>(Inactive::kInclude);
  if (!HasTriggered()) return;
  animation_->AddClip(triggerClip);
  animation_->Play(triggerClip->Name());
  // Normalized time 1 is the end of the clip, so a prop already triggered shows its final pose
  // instead of playing again.
  animation_->State(triggerClip->Name())->SetNormalizedTime(1);
}

void SimpleTriggerInteractibleAnim::Trigger() {
  // Tests and sets the flag in one step through the reference. The flags are static, so props with
  // the same triggerIndex share one, and whichever is triggered first uses it up for the others.
  if (std::exchange(HasTriggered(), true)) return;
  animation_->AddClip(triggerClip);
  animation_->Play(triggerClip->Name());
}

// --- Turning

void SimpleRotateInteractible::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("rotationTransform", rotationTransform), f("velocityOnTouch", velocityOnTouch), f("spammable", spammable);
  f("directionMultiplier", directionMultiplier);
  f("rotationAxis", rotationAxis), f("maxAngularVelocity", maxAngularVelocity), f("dampening", dampening);
  f("applyOnTransform", applyOnTransform);
  f("hasPendulumMotion", hasPendulumMotion), f("pendulumSpeed", pendulumSpeed);
  f("soundEffectLoop", soundEffectLoop), f("playContinousLoop", playContinousLoop);
  f("soundEffect", soundEffect), f("triggerInteractible", triggerInteractible);
}

void SimpleRotateInteractible::Setup() {
  SimpleAnimationInteractible::Setup();
  if (!rotationTransform) rotationTransform = &Owner();
  // Turns are applied on top of this rotation, so it has to be read before the first Tick changes
  // it.
  initLocalRot_ = rotationTransform->LocalRotation();
}

void SimpleRotateInteractible::OnTouchStart(STTouch*) {
  // Unless it is spammable, a prop ignores pushes until dampening has brought it to a full stop.
  if (!spammable && !Approximately(angularVelocity_, 0)) return;
  // The last push's sound is cut off, so quick pushes don't pile up.
  if (effectSource_) effectSource_->Stop();
  effectSource_ = AudioManager::PlayEffect(soundEffect, Owner().Position());
  for (const Ref<SimpleTriggerInteractible>& one : triggerInteractible) one->Trigger();
  // A push adds to the spin that is left: with a multiplier of 1, a drawn 150 on top of a
  // remaining 100 gives 250 degrees a second.
  angularVelocity_ =
      std::min(angularVelocity_ + Utils::Range(velocityOnTouch) * directionMultiplier, maxAngularVelocity);
  timeOnTouch_ = Time::Now();
}

void SimpleRotateInteractible::ApplyVelocity(float velocity) {
  angularVelocity_ =
      Clamp(angularVelocity_ + directionMultiplier * velocity, -maxAngularVelocity, maxAngularVelocity);
  timeOnTouch_ = Time::Now();
}

void SimpleRotateInteractible::Tick() {
  const float seconds = Time::DeltaTime();
  // Speed falls by a fixed amount a second, not by a share: 200 at a dampening of 100 stops after
  // 2 seconds.
  angularVelocity_ = MoveTowards(angularVelocity_, 0, dampening * seconds);
  if (hasPendulumMotion) {
    // Speed only scales the swing here. At 500 of 1000 and a directionMultiplier of 6, the target
    // sways 3 degrees to either side. The sine is 0 at the moment of the push, and a pendulumSpeed
    // of 10 gives a full swing about every 0.63 seconds. The Lerp below then closes a fifth of the
    // gap in a frame of 0.02 seconds, which softens sudden changes.
    const float swing = std::sin(static_cast<float>(timeOnTouch_ - Time::Now()) * pendulumSpeed) *
                        angularVelocity_ / maxAngularVelocity;
    currentRotationAngle_ = Lerp(currentRotationAngle_, directionMultiplier * swing, 10 * seconds);
  } else {
    // Wrapping keeps the angle small without changing the pose: 350 plus 20 becomes 10. Negative
    // angles keep their sign.
    currentRotationAngle_ = std::fmod(currentRotationAngle_ + angularVelocity_ * seconds, 360.0f);
  }
  PlayLoop();
  const Quaternion turn = Quaternion::AngleAxis(currentRotationAngle_, rotationAxis);
  if (applyOnTransform)
    rotationTransform->SetLocalRotation(initLocalRot_ * turn);
  else
    appliedRotation_ = turn;
}

// Starts from the rest rotation in each frame, so turns don't add up over time. A part contributes
// its turn only with applyOnTransform off, as appliedRotation_ isn't written otherwise. The order
// of the list matters, because rotations don't commute.
void FluorecescentLight::Tick() {
  Quaternion all = initRotation_;
  for (const Ref<SimpleRotateInteractible>& one : rotationInteractibles)
    all = all * one->GetCurrentAppliedRotation();
  rotationTransform->SetLocalRotation(all);
}

void SimpleRotateInteractible::PlayLoop() {
  // The sign is dropped, so both directions sound alike. Half of the top speed gives a volume of
  // 0.3; a continuous loop stays at 1 even at rest.
  const float speed = std::abs(GetNormalizedAngularVelocity());
  if (soundEffectLoop && (playContinousLoop || speed > 0.01f))
    soundEffectSource_ = AudioManager::PlayLoop(soundEffectLoop, soundEffectSource_, Owner().Position(),
                                                playContinousLoop ? 1 : 0.6f * speed);
}

// --- Along curves

void SimpleTransformation::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("spammable", spammable), f("resetAllOnSpam", resetAllOnSpam), f("minSpammDelay", minSpammDelay);
  f("transformers", transformers);
  f("particles", particles), f("SAEffect", SAEffect);
}

void SimpleTransformation::CurveTransformer::Fields(FieldVisitor& f) {
  f("curveTransform", curveTransform), f("animationTime", animationTime);
  f("delayedStartTime", delayedStartTime), f("setPosition", setPosition);
  f("positionCurve", positionCurve), f("setRotation", setRotation), f("rotationCurve", rotationCurve);
  f("setScale", setScale), f("scaleCurve", scaleCurve);
  f("particles", particles), f("externalTransformer", externalTransformer);
  f("playOnNormalizedTime", playOnNormalizedTime);
}

// Stores the rest pose that Reset returns to and the curves are measured from. An entry without
// curveTransform is allowed: it moves nothing but still times its particles and its external
// transformation.
void SimpleTransformation::CurveTransformer::Init() {
  if (!curveTransform) return;
  initLocalPosition_ = curveTransform->LocalPosition();
  initLocalRotation_ = curveTransform->LocalRotation();
  initLocalScale_ = curveTransform->LocalScale();
}

void SimpleTransformation::CurveTransformer::Play() {
  isAnimating = true;
  currentAnimationTime_ = 0;
  delayedStartingT_ = delayedStartTime;
  didCallExternalSequence_ = didPlayParticleEffect_ = false;
}

void SimpleTransformation::CurveTransformer::Reset() const {
  if (!curveTransform) return;
  curveTransform->SetLocalPosition(initLocalPosition_);
  curveTransform->SetLocalRotation(initLocalRotation_);
  curveTransform->SetLocalScale(initLocalScale_);
}

// Offsets are taken from the rest pose, not from the current one, so replays don't drift. Rotation
// curves count in turns: 0.25 becomes 90 degrees.
void SimpleTransformation::CurveTransformer::AnimateTransformation(float t) const {
  if (!curveTransform) return;
  if (setPosition) curveTransform->SetLocalPosition(initLocalPosition_ + positionCurve.Evaluate(t));
  if (setRotation)
    curveTransform->SetLocalRotation(initLocalRotation_ * Quaternion::Euler(rotationCurve.Evaluate(t) * 360));
  if (setScale) curveTransform->SetLocalScale(initLocalScale_ + scaleCurve.Evaluate(t));
}

void SimpleTransformation::CurveTransformer::Update() {
  // Nothing happens until the delay has run out, the particles included.
  if ((delayedStartingT_ -= Time::DeltaTime()) > 0) return;
  if (!std::exchange(didPlayParticleEffect_, true) && particles) particles->Play();
  currentAnimationTime_ += Time::DeltaTime();
  const float t = Clamp01(currentAnimationTime_ / animationTime);
  // The time test comes before the exchange, or the flag would be spent on the first frame. With
  // an animationTime of 2 and a playOnNormalizedTime of 0.5, the other one begins about 1 second
  // after the delay.
  if (t >= playOnNormalizedTime && !std::exchange(didCallExternalSequence_, true) && externalTransformer)
    externalTransformer->Play();
  AnimateTransformation(t);
  // Decided after the pose is set: the frame that passes the end has t clamped to 1, so the part
  // comes to rest exactly on the end of its curves.
  isAnimating = currentAnimationTime_ <= animationTime;
}

void SimpleTransformation::Setup() {
  SimpleAnimationInteractible::Setup();
  for (CurveTransformer& one : transformers) one.Init();
}

// Parts still waiting out their delay count as animating too, since Play sets the flag at once.
bool SimpleTransformation::IsAnimating() const {
  return std::ranges::any_of(transformers, [](const CurveTransformer& one) { return one.isAnimating; });
}

void SimpleTransformation::Play() {
  // At rest it may always begin. While something moves, it needs spammable and enough time since
  // the last start: with a minSpammDelay of 0.5, a touch after 0.3 seconds is ignored and one
  // after 0.6 starts all parts anew.
  if (IsAnimating() && !(spammable && currentPlayTime_ >= minSpammDelay)) return;
  currentPlayTime_ = 0;
  if (currentSASource_) currentSASource_->Stop();
  currentSASource_ = AudioManager::PlayEffect(SAEffect);
  for (CurveTransformer& one : transformers) {
    // Matters most for parts with a delay, which would otherwise hang in their interrupted pose
    // until it is over.
    if (resetAllOnSpam) one.Reset();
    one.Play();
  }
  if (particles) particles->Play();
}

void SimpleTransformation::LateTick() {
  currentPlayTime_ += Time::DeltaTime();
  for (CurveTransformer& one : transformers)
    if (one.isAnimating) one.Update();
}

// --- Walking past

void SimpleTriggerAnimation::Fields(FieldVisitor& f) {
  f("animationRef", animationRef), f("animationClip", animationClip);
  f("splineTriggerTime", splineTriggerTime), f("playType", playType), f("crossfadeTime", crossfadeTime);
  f("triggerSoundEffect", triggerSoundEffect);
}

// The result is empty while there is no character; Tick takes that as nothing to do yet.
static Ref<MovementControllerRail> PlayersWalk() {
  const Ref<Character>& character = Game::Instance()->character;
  return character ? character->movement.As<MovementControllerRail>() : Ref<MovementControllerRail>();
}

void SimpleTriggerAnimation::LateSetup() {
  if (!animationRef) animationRef = GetBelow<Animation>(Inactive::kInclude);
}

void SimpleTriggerAnimation::Tick() {
  Ref<MovementControllerRail> walk = PlayersWalk();
  if (!walk || !walk->GetPlayerSpline()) return;  // the player hasn't taken a step yet
  // Looked up once, when a spline is first there; the result replaces the negative value and is
  // kept.
  if (splineTriggerTime < 0)
    splineTriggerTime = walk->GetPlayerSpline()->ClosestTimeFromPoint(Owner().Position(), 16);
  const float delta = walk->GetPlayerSplineTime() - splineTriggerTime;
  // A change of sign means the player went past, in either direction. For a trigger at 0.5, going
  // from 0.48 to 0.53 gives -0.02 and 0.03, whose product is negative. previousDelta_ starts at 0,
  // so the first frame can't fire.
  if (std::exchange(previousDelta_, delta) * delta >= 0) return;
  animationRef->AddClip(animationClip);
  // With None neither branch runs, and just the sound marks the passing.
  if (playType == SimpleAnimationPlayType::Play)
    animationRef->Play(animationClip->Name());
  else if (playType == SimpleAnimationPlayType::Crossfade)
    animationRef->CrossFade(animationClip->Name(), crossfadeTime);
  AudioManager::PlayEffect(triggerSoundEffect, Owner().Position());
}

}  // namespace Creakhall
