/*
 * Drives an actor's main animator together with two optional overlays, one for light and one for
 * the face. The constructor looks all three up among the actor's children, and the later calls
 * rely on what it found. An overlay gets either the animation handed in or the companion of
 * whatever the main animator holds, so the main animation has to be set before the overlays are
 * asked to match it.
 */
#include "modules/Hushwick/animation/LightAnimationComponent.h"

#include "engine/core/Log.h"

using namespace engine;

namespace Hushwick {

LightAnimationComponent::LightAnimationComponent(SceneObject* transform) : LightComponentBase(transform) {
  Ref<SceneObject> animator = transform->FindChild("Animator");
  // Inactive objects are searched too, so an actor can be set up while it is still hidden.
  if (animator) myMeshAnimator = animator->GetBelow<MeshAnimator>(Inactive::kInclude);
  if (!myMeshAnimator) Log::Error("MyMeshAnimator may not be null", transform);
  matchingAnimatorLight = FindOverlay("MatchingAnimatorLight");
  matchingAnimatorFace = FindOverlay("MatchingAnimatorFace");
}

Ref<MatchingMeshAnimator> LightAnimationComponent::FindOverlay(const char* child) const {
  Ref<SceneObject> object = myTransform->FindChild(child);
  // An actor without this child simply has no such overlay, and that is no error. Only a child
  // that lacks the component is logged.
  if (!object) return nullptr;
  Ref<MatchingMeshAnimator> overlay = object->GetBelow<MatchingMeshAnimator>(Inactive::kInclude);
  if (!overlay) Log::Error("matchinAnimatorTransform has no MatchingMeshAnimator", object.Get());
  return overlay;
}

// -1 repeats without end and 0 lets the animation end. The overlays keep their own loop setting.
void LightAnimationComponent::SetLoop(bool loop) { myMeshAnimator->SetLoop(loop ? -1 : 0); }

void LightAnimationComponent::SetMatchingAnimation(const Animation& anim_Light, const Animation& anim_Face) {
  auto set = [this](const Ref<MatchingMeshAnimator>& overlay, const Animation& given) {
    if (!overlay) return;
    // With nothing given and nothing on the main animator, the empty reference is passed on and
    // clears the overlay. Otherwise the name decides: "oldman_Idle" on the main animator makes the
    // light overlay look for "oldman_Idle_Light".
    if (given || !myMeshAnimator->Animation)
      overlay->SetMatchingAnimation(given);
    else
      overlay->SetMatchingAnimation(myMeshAnimator->Animation->Name());
  };
  set(matchingAnimatorLight, anim_Light);
  set(matchingAnimatorFace, anim_Face);
}

void LightAnimationComponent::PlayMatchingAnimation(bool loop, const Animation& anim_Light,
                                                    const Animation& anim_Face, float speed, int frame) {
  // The speed is the argument, not the speedMultiplier field. The overlay takes frame before
  // speed, the reverse of this method's order.
  auto play = [&](const Ref<MatchingMeshAnimator>& overlay, const Animation& given) {
    if (!overlay) return;
    if (given || !myMeshAnimator->Animation)
      overlay->PlayMatchingAnimation(given, loop, frame, speed);
    else
      overlay->PlayMatchingAnimation(myMeshAnimator->Animation->Name(), loop, frame, speed);
  };
  play(matchingAnimatorLight, anim_Light);
  play(matchingAnimatorFace, anim_Face);
}

float LightAnimationComponent::AnimationToPlayDuration() const {
  // An animation of 3 seconds at speed 1.5 lasts 2.
  return animationToPlay ? animationToPlay->Duration / speedMultiplier : -1;
}

SceneObject* LightAnimationComponent::GetMatchingLightAnimatorTransform() const {
  return matchingAnimatorLight ? &matchingAnimatorLight->Owner() : nullptr;
}

void LightAnimationComponent::Stop() {
  myMeshAnimator->Stop();
  // An overlay that was neither enabled nor played hasn't looked up its animator yet, so that is
  // tested as well as the overlay itself.
  for (const Ref<MatchingMeshAnimator>& overlay : {matchingAnimatorLight, matchingAnimatorFace})
    if (overlay && overlay->myMeshanimator) overlay->myMeshanimator->Stop();
}

}  // namespace Hushwick
