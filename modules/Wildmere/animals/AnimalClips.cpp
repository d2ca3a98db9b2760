// How an animal looks while it does something: what it does all the time is blended by its speed, and single
// clips come over that.
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/Bones.h"

using namespace engine;

namespace Wildmere {

// Looks in the component that is active now, so the same name leads to another state after
// SwitchAnimationComponent. Null stands for an empty name or no component, and the callers take it
// as having no such clip.
Ref<engine::AnimationState> AnimalBehaviour::StateOf(const std::string& name) const {
  return activeAnimation && !name.empty() ? activeAnimation->State(name) : nullptr;
}
float AnimalBehaviour::ActiveTime() const {
  const Ref<engine::AnimationState> clip = StateOf(activeAnimationName);
  return clip ? clip->Time() : 0;
}
float AnimalBehaviour::LengthOf(const std::string& animation) const {
  const Ref<engine::AnimationState> clip = StateOf(animation);
  // A clip of 2 seconds at speed 0.5 lasts 4. The floor of 0.01 keeps a clip whose speed is 0 from
  // dividing by zero.
  return clip ? clip->Length() / std::max(0.01f, clip->speed) : 0;
}

void AnimalBehaviour::PlayAnimation(const std::string& animation, float fadeLength, bool wait, float duration,
                                    bool blendSwim) {
  // This has to come before activeAnimationName changes, because the clip to set free is found by
  // that name.
  UnsetMixingTransforms();
  const Ref<engine::AnimationState> clip = StateOf(animation);
  if (!activeAnimationName.empty() && activeAnimationName != animation)
    activeAnimation->Blend(activeAnimationName, 0, fadeLength);
  // An empty or unknown name ends here with no active clip, which is how StopAnimation works: the
  // old one has just been told to fade out and nothing takes its place.
  activeAnimationName = clip ? animation : std::string();
  fadeAnimationTime = fadeLength;
  waitForAnimation = clip && wait;
  if (!clip) return;
  clip->layer = 1;
  // In the water the clip is held to the head while the body goes on swimming, so the blends need
  // not wait for it. SetMixingTransforms reads activeAnimationName, which is why that is set
  // above.
  if (blendSwim && swimingBlend > 0) {
    SetMixingTransforms();
    waitForAnimation = false;
  }
  clip->SetTime(0);
  activeAnimation->CrossFade(animation, fadeLength);
  // Without a duration of its own the clip counts with its plain length, not divided by its speed
  // as in LengthOf.
  animationDuration = duration > 0 ? duration : clip->Length();
}

// Then it moves only the head.
void AnimalBehaviour::SetMixingTransforms() {
  const Ref<Bones>& bones = animalGameObject->ActiveBones;
  const Ref<engine::AnimationState> clip = StateOf(activeAnimationName);
  // When this returns early the clip stays on layer 1 and moves the whole body, and mixes_ stays
  // false, so there is nothing to undo later.
  if (!bones || !bones->HeadBone || !clip) return;
  clip->AddMixingTransform(*bones->HeadBone);
  if (bones->TopHeadBone != bones->HeadBone) clip->AddMixingTransform(*bones->TopHeadBone);
  clip->layer = 2;
  mixes_ = true;
}
void AnimalBehaviour::UnsetMixingTransforms() {
  // The flag is cleared as it is read, so calling this again, or with no mixing set, does nothing.
  if (!std::exchange(mixes_, false)) return;
  const Ref<Bones>& bones = animalGameObject->Bones;
  const Ref<engine::AnimationState> clip = StateOf(activeAnimationName);
  if (!bones || !clip) return;
  clip->RemoveMixingTransform(*bones->HeadBone);
  clip->RemoveMixingTransform(*bones->TopHeadBone);
  clip->layer = 1;
}

// A clip goes on there where it was here.
void AnimalBehaviour::SwitchAnimationComponent(bool toLOD) {
  const Ref<Animation> before =
      std::exchange(activeAnimation, toLOD ? LODAnimationComponent : AnimationComponent);
  if (before == activeAnimation) return;
  // The flag belongs to the state of the old component. It is set again only if
  // SetMixingTransforms succeeds on the new one.
  const bool mixed = std::exchange(mixes_, false);
  if (before && !activeAnimationName.empty()) {
    const Ref<engine::AnimationState> from = before->State(activeAnimationName),
                                      to = StateOf(activeAnimationName);
    if (to) {
      activeAnimation->Play(activeAnimationName);
      to->layer = 1;
      to->speed = from->speed;
      to->SetTime(from->Time());
      if (mixed) SetMixingTransforms();
    } else {
      // The other model lacks this clip, so it counts as over, and the blends must not wait for
      // it.
      activeAnimationName.clear();
      waitForAnimation = false;
    }
    // Stopped last, after its speed and time have been read.
    before->Stop();
  }
  // Under everything else: what no other clip moves goes back to where it belongs.
  if (const Ref<engine::AnimationState> rest = StateOf("Rest")) {
    rest->layer = -1;
    activeAnimation->Play("Rest");
  }
}

void AnimalBehaviour::SetAnimationBlend(const std::string& name, float blend) {
  const Ref<engine::AnimationState> clip = StateOf(name);
  if (!clip) return;
  if (blend < 0.01f) blend = 0;
  // Blend is called only on a change. A clip that is not enabled counts as 0, whatever weight it
  // still holds, so a blend of 0.005, rounded down to 0, leaves it alone.
  if (blend != (clip->enabled ? clip->weight : 0)) activeAnimation->Blend(name, blend, 0);
}
void AnimalBehaviour::SetAnimationSpeed(const std::string& name, float speed) {
  if (const Ref<engine::AnimationState> clip = StateOf(name)) clip->speed = speed;
}
void AnimalBehaviour::SetIdleAnimation(const std::string& name) {
  // AnimationUpdate only sets the weight of the current idle clip. Without this the old one would
  // keep its weight after the name has changed.
  SetAnimationBlend(idleAnimationName, 0);
  idleAnimationName = name.empty() ? originalIdleAnimationName : name;
}

void AnimalBehaviour::ClearActiveWhenOver() {
  if (activeAnimationName.empty() || activeAnimation->IsPlaying(activeAnimationName)) return;
  UnsetMixingTransforms();
  activeAnimationName.clear();
}

void AnimalBehaviour::AnimationUpdate() {
  const float seconds = Time::DeltaTime();
  if (waitForAnimation && HasActiveAnimation()) {
    // With a fade of 0.2 seconds, 0.1 seconds into the clip gives 0.5, and standing, walking and
    // running share the other half. Once nothing is waited for, the value falls back by 10 a
    // second, from 1 to 0 in a tenth of a second.
    currentAnimationBlend = Clamp01(ActiveTime() / std::max(0.01f, fadeAnimationTime));
    waitForAnimation = activeAnimation->IsPlaying(activeAnimationName);
  } else {
    currentAnimationBlend = MoveTowards(currentAnimationBlend, 0, 10 * seconds);
  }
  speedAnimation = MoveTowards(speedAnimation, movement->RealVelocityMagnitude, 10 * seconds);
  // Idle, walk and run add up to rest. Standing is all idle, 0.05 is half idle, and from 0.1 on
  // there is none. With a walkSpeed of 1 and a runSpeed of 2, running begins above 1 and is
  // complete at 1.55.
  const float rest = 1 - currentAnimationBlend, idle = Clamp01(1 - speedAnimation / 0.1f) * rest,
              run = Clamp01((speedAnimation - movement->walkSpeed) /
                            (1.1f * movement->walkSpeed / movement->runSpeed));
  walkBlend = (rest - idle) * (1 - run);
  runBlend = (rest - idle) - walkBlend;
  SetAnimationBlend(idleAnimationName, idle);
  if (runAnimationName == walkAnimationName) {
    // One clip serves both, so it gets the sum. Two calls would leave it with the second value
    // alone.
    SetAnimationBlend(walkAnimationName, walkBlend + runBlend);
  } else {
    SetAnimationBlend(walkAnimationName, walkBlend);
    SetAnimationBlend(runAnimationName, runBlend);
  }
  ClearActiveWhenOver();
}

}  // namespace Wildmere
