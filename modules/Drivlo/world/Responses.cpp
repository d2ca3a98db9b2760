/*
 * Turns activation into animation, colour, particles, sound or a broadcast. Most classes here
 * override doActivate and doDeactivate and are driven from outside; the colour fade notes a
 * direction and a start time there and does the rest in OnFrame. The tone tile counts the
 * colliders on it by itself, and the timed animation needs no caller, as it switches on its own
 * clock.
 */
#include "modules/Drivlo/world/Responses.h"

#include <algorithm>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/game/Constants.h"

using namespace engine;

namespace Drivlo {

void QVAnimationController::Fields(FieldVisitor& f) {
  f("m_ActivateAnimation", ActivateAnimation), f("m_DeactivateAnimation", DeactivateAnimation);
}
std::string QVAnimationController::Add(const Ref<AnimationClip>& clip) {
  // The empty name tells Blend that there is nothing to play in this direction.
  if (!clip) return {};
  Get<Animation>()->AddClip(clip, clip->Name());
  return clip->Name();
}
void QVAnimationController::OnStart() {
  activateAnimationName_ = Add(ActivateAnimation);
  deactivateAnimationName_ = Add(DeactivateAnimation);
}
void QVAnimationController::Blend(const std::string& clip) {
  if (clip.empty()) return;
  // Lets the clip run from its beginning, even if it was faded out half way the last time.
  Get<Animation>()->Rewind(clip);
  // Fades out the opposite clip. The comparison matters when both directions use the same clip,
  // which would otherwise be faded out just before it is blended in.
  for (const std::string& other : {activateAnimationName_, deactivateAnimationName_})
    if (other != clip && !other.empty()) Get<Animation>()->Blend(other, 0);
  Get<Animation>()->Blend(clip);
}

// --- Colours

void QVColorController::Fields(FieldVisitor& f) {
  f("m_ActiveColor", activeColor), f("m_InactiveColor", inactiveColor), f("m_ActivateTime", activateTime),
      f("m_DeactivateTime", deactivateTime);
}
void QVColorController::OnStart() {
  currentColor_ = inactiveColor;
  Get<Renderer>()->OwnMaterial().SetMainColor(inactiveColor);
}
void QVColorController::Begin(bool activating) {
  isActivating_ = activating;
  isDeactivating_ = !activating;
  // Starts from the colour that shows now, so a change of direction half way through a fade makes
  // no jump. The new fade still takes the full time of its direction.
  currentColor_ = Get<Renderer>()->OwnMaterial().MainColor();
  lerpStartTime_ = Time::Now();
}
void QVColorController::OnFrame() {
  if (!isActivating_ && !isDeactivating_) return;
  // With an activateTime of 0.2, the share is 0.25 when 0.05 seconds have gone by.
  const float share = Clamp01(static_cast<float>(Time::Now() - lerpStartTime_) /
                              (isActivating_ ? activateTime : deactivateTime));
  Get<Renderer>()->OwnMaterial().SetMainColor(
      Lerp(currentColor_, isActivating_ ? activeColor : inactiveColor, share));
  // The share is clamped to 1, so the target colour has just been set exactly and the frames can
  // rest until the next Begin.
  if (share >= 1) isActivating_ = isDeactivating_ = false;
}

// --- Sparks and sounds

void QVParticleController::doActivate(bool) { Get<ParticleSystem>()->Play(); }
void QVParticleController::doDeactivate(bool) { Get<ParticleSystem>()->Stop(); }

// The last one is kept for nobody, unless it is the only one.
static Ref<AudioClip> Draw(const std::vector<Ref<AudioClip>>& clips) {
  // A single clip gives the range 0 to 0 and so index 0; an empty list gives null.
  return clips.empty() ? Ref<AudioClip>()
                       : clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size()) - 1))];
}

void QVSoundController::Fields(FieldVisitor& f) { f("m_RandomSounds", randomSounds); }
// The list goes before the source's own clip, which is played only when the list is empty.
void QVSoundController::doActivate(bool) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!randomSounds.empty())
    source->PlayOneShot(Draw(randomSounds));
  else if (source && source->Clip())
    source->Play();
}

void QVProximityAnnouncer::doActivate(bool) {
  // The owner goes along, so listeners can tell which object this is about.
  EventBus::Broadcast(QVMessageStrings::ACTIVATED_PROXIMITY_OBJECT, &Owner());
}
void QVProximityAnnouncer::doDeactivate(bool) {
  EventBus::Broadcast(QVMessageStrings::DEACTIVATED_PROXIMITY_OBJECT, &Owner());
}

void QVToneEmitter::Fields(FieldVisitor& f) {
  f("m_Sounds", sounds), f("m_LitColor", litColor), f("m_UnlitColor", unlitColor);
}
Material& QVToneEmitter::Tile() const { return GetBelow<MeshRenderer>()->OwnMaterial(); }
void QVToneEmitter::OnStart() { Tile().SetMainColor(unlitColor); }
// The ground that it lies on doesn't count.
static bool StandsOnIt(Collider3D& other) {
  // Enter and exit must both use this test, or the count of colliders would drift.
  return !other.IsTrigger() && other.Owner().GetAbove<Rigidbody3D>();
}
void QVToneEmitter::OnTriggerEnter(Collider3D& other) {
  // Colliders that fail the test leave the count alone. The second and later ones are counted but
  // end here, so the tile sounds once until it is empty again.
  if (!StandsOnIt(other) || ++numColliders_ > 1) return;
  // Stops a fade that is still running; its next frame would paint over the lit colour.
  isShutingDown_ = false;
  Get<Animation>()->CrossFade("ToneDown", 0.05f);
  if (Ref<AudioClip> sound = Draw(sounds)) Get<AudioSource>()->PlayOneShot(sound);
  Tile().SetMainColor(litColor);
}
void QVToneEmitter::OnTriggerExit(Collider3D& other) {
  if (!StandsOnIt(other)) return;
  // Held at zero, so an exit without a counted entry can't spoil the count for those that follow.
  numColliders_ = std::max(numColliders_ - 1, 0);
  if (numColliders_ > 0) return;
  Get<Animation>()->CrossFade("ToneUp", 0.05f);
  isShutingDown_ = true;
  shutDownTime_ = Time::Now();
}
void QVToneEmitter::OnFrame() {
  if (!isShutingDown_) return;
  // The factor 3 makes the fade last a third of a second: after 0.1 seconds the share is 0.3.
  const float share = Clamp01(static_cast<float>(Time::Now() - shutDownTime_) * 3);
  Tile().SetMainColor(Lerp(litColor, unlitColor, share));
  isShutingDown_ = share < 1;
}

// --- By themselves

void QVTimedAnimation::Fields(FieldVisitor& f) {
  f("m_Activate", activateAnimationName), f("m_Deactivate", deactivateAnimationName),
      f("m_ActiveTime", activeTime), f("m_InactiveTime", inactiveTime);
}
void QVTimedAnimation::OnStart() { Get<Animation>()->Play(deactivateAnimationName); }
void QVTimedAnimation::OnFrame() {
  Ref<Animation> figure = Get<Animation>();
  // Waiting begins when the clip has ended, so the clip's length comes on top of the time set.
  // With the defaults it stays out for 2 seconds and in for 1, plus the clips.
  if (figure->IsPlaying()) return;
  waited_ += Time::DeltaTime();
  if (waited_ < (isActive_ ? activeTime : inactiveTime)) return;
  waited_ = 0;
  isActive_ = !isActive_;
  figure->Play(isActive_ ? activateAnimationName : deactivateAnimationName);
}

}  // namespace Drivlo
