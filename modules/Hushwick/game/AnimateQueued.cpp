/*
 * Shows flip-books on one mesh animator, with light and face pictures laid over them from parallel
 * lists at the same index. Each class has its own way to choose: by chance, by a direction set
 * beforehand, by the side on which a tagged object stands, or by speed. The first three then set
 * the asset, the looping and the start frame before they play; the last one only jumps to a frame.
 * The choice is kept in animationToPlay, from which later questions about playing and duration are
 * answered.
 */
#include "modules/Hushwick/game/AnimateQueued.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/animation/MeshAssetLoader.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

// An index past the end gives an empty reference, so overlay lists may be absent or short. A
// negative index that was cast to size_t becomes huge and ends here too.
static Ref<MeshAnimationAsset> At(const Animations& list, size_t index) {
  return index < list.size() ? list[index] : Ref<MeshAnimationAsset>();
}

AnimateQueued::AnimateQueued(Animations animations, Animations light, Animations face, SceneObject* transform,
                             bool loop)
    : LightAnimationComponent(transform),
      animations_(std::move(animations)),
      light_(std::move(light)),
      face_(std::move(face)),
      loop_(loop) {
  // A wrong count is only logged. The overlays that are missing come out empty through At.
  if (!light_.empty() && light_.size() != animations_.size())
    Log::Info("Zomg animation doesn't has correct amounts of le matching light anims");
  if (!face_.empty() && face_.size() != animations_.size())
    Log::Info("Zomg animation doesn't has correct amounts of le matching face anims");
}

// Teeth are brushed in the bathroom only.
size_t AnimateQueued::Pick(bool anywhere) const {
  // Indices are collected rather than assets, since the pick must also find its light and face
  // pictures. Empty entries stay in the draw.
  std::vector<size_t> allowed;
  for (size_t i = 0; i < animations_.size(); ++i)
    if (anywhere || RoomsHandler::CurrentRoomName() == "Toilet" || !animations_[i] ||
        animations_[i]->Name().find("Teeth") == std::string::npos)
      allowed.push_back(i);
  // With nothing allowed it falls back to 0, so a list of nothing but Teeth animations still plays
  // its first one in other rooms. The callers have already ruled out an empty list.
  return allowed.empty() ? 0
                         : allowed[static_cast<size_t>(Random::Range(0, static_cast<int>(allowed.size())))];
}

void AnimateQueued::PlayOverlays(size_t picked, int frame) {
  PlayMatchingAnimation(loop_, At(light_, picked), At(face_, picked), 1, frame);
}

void AnimateQueued::Animate(int frame) {
  if (animations_.empty() || !myMeshAnimator) return;
  size_t picked = Pick(false);
  animationToPlay = animations_[picked];
  myMeshAnimator->Animation = animationToPlay;
  myMeshAnimator->SetLoop(loop_ ? -1 : 0);
  myMeshAnimator->Stop(frame);
  myMeshAnimator->Play(speedMultiplier);
  PlayOverlays(picked, frame);
}

void AnimateQueued::AnimateReversed(int frame) {
  if (animations_.empty() || !myMeshAnimator) return;
  // This draws anew, in any room, and needn't hit what Animate showed last. Only with a single
  // animation is it sure to be the same one.
  size_t picked = Pick(true);
  animationToPlay = animations_[picked];
  myMeshAnimator->Animation = animationToPlay;
  myMeshAnimator->SetLoop(loop_ ? -1 : 0);
  myMeshAnimator->Stop(frame == -1 ? myMeshAnimator->LastFrame() - 1 : frame);
  myMeshAnimator->PlayReversed(speedMultiplier);
  // A pose whose renderer is switched off gets no overlays while it runs backwards.
  if (Ref<Renderer> renderer = myMeshAnimator->Get<Renderer>(); renderer && renderer->Enabled())
    PlayOverlays(picked, 0);
}

bool AnimateQueued::IsPlaying() const {
  // Other poses may use the same animator, so it must still hold our pick; once another pose has
  // put its own asset there, this one no longer counts as playing.
  return myMeshAnimator && animationToPlay && myMeshAnimator->Animation == animationToPlay &&
         myMeshAnimator->IsPlaying;
}
float AnimateQueued::LongestAnimationLength() const {
  float longest = 0;
  // Empty entries are skipped, and a list without any animation gives 0.
  for (const Ref<MeshAnimationAsset>& animation : animations_)
    if (animation) longest = std::max(longest, animation->Duration);
  return longest;
}
int AnimateQueued::CurrentFrame() const { return myMeshAnimator ? myMeshAnimator->CurrentFrame() : 0; }

void AnimateQueued::SetVisible(bool visible) {
  if (myMeshAnimator) myMeshAnimator->Renderer().SetEnabled(visible);
}
void AnimateQueued::GetAnims(Animations& animations, Animations& light, Animations& face) const {
  animations = animations_;
  light = light_;
  face = face_;
}

std::unique_ptr<AnimateQueued> MeshAssetLoader::LoadAnimateQueued(const std::string& animationString,
                                                                  SceneObject* myTransform) {
  // One entry makes the pick certain; it plays once, at normal speed, without overlays.
  return std::make_unique<AnimateQueued>(Animations{LoadAnimationAsset(animationString)}, myTransform);
}

// --- By direction

AnimateDependingOnDirection::AnimateDependingOnDirection(SceneObject* transform, Animations directions,
                                                         Animations light, Animations face)
    : LightAnimationComponent(transform),
      directions_(std::move(directions)),
      light_(std::move(light)),
      face_(std::move(face)) {}

int AnimateDependingOnDirection::AnimationsCount() const {
  // Counts the filled places only: four directions of which one is empty give 3.
  return static_cast<int>(std::count_if(directions_.begin(), directions_.end(),
                                        [](const auto& one) { return static_cast<bool>(one); }));
}

bool AnimateDependingOnDirection::AnimateForIndex(int index, float speedMultiplier) {
  bool exists = static_cast<bool>(At(directions_, static_cast<size_t>(index)));
  // For a way without a picture index_ is left alone. It is normally -1 by then, so Animate
  // returns at once and the old picture runs on, but at the new speed.
  if (exists) index_ = index;
  UpdateSpeedMultiplier(speedMultiplier);
  Animate(0);
  return exists;
}

void AnimateDependingOnDirection::Animate(int frame) {
  if (index_ < 0 || !myMeshAnimator) return;
  // The index is used up here, so another Animate without a new direction doesn't start the
  // picture over.
  auto picked = static_cast<size_t>(std::exchange(index_, -1));
  animationToPlay = At(directions_, picked);
  myMeshAnimator->Animation = animationToPlay;
  myMeshAnimator->SetLoop(-1);
  myMeshAnimator->Stop(frame);
  myMeshAnimator->Play(speedMultiplier);
  PlayMatchingAnimation(true, At(light_, picked), At(face_, picked), speedMultiplier, frame);
}

void AnimateDependingOnDirection::UpdateSpeedMultiplier(float value) {
  // The value is kept for the next start and also handed to the animators already running, so that
  // a change of pace shows without a restart.
  SetSpeedMultiplier(value);
  if (myMeshAnimator) myMeshAnimator->SetSpeedMultiplier(value);
  for (const Ref<MatchingMeshAnimator>& overlay : {matchingAnimatorLight, matchingAnimatorFace})
    if (overlay) overlay->SetSpeedMultiplier(value);
}

// --- By side

AnimateRelativeToTransform::AnimateRelativeToTransform(SceneObject* transform, std::string transformTag,
                                                       Animations sides, Animations light, Animations face,
                                                       SceneObject* testPositionLeft,
                                                       SceneObject* testPositionRight)
    : LightAnimationComponent(transform),
      tag_(std::move(transformTag)),
      sides_(std::move(sides)),
      light_(std::move(light)),
      face_(std::move(face)),
      places_{testPositionLeft, testPositionRight} {}

void AnimateRelativeToTransform::Animate(int frame) {
  // The tagged object is looked up once and kept, and searched for again only when the reference
  // is empty.
  if (!other_) other_ = World::FindWithTag(tag_);
  if (!other_ || !myMeshAnimator) return;
  // The same x counts as left.
  size_t side = other_->Position().x <= myTransform->Position().x ? 0 : 1;
  // Container's screen bounds must be up to date here. With the left edge at -2 and the left place
  // at -2.5, side 0 turns into 1. The new side isn't tested in its turn, and a side without a
  // place is never swapped.
  const Ref<SceneObject>& place = places_[side];
  if (place && (side == 0 ? place->Position().x <= Container::screenBounds.x
                          : place->Position().x >= Container::rightCameraEdge))
    side = 1 - side;
  animationToPlay = At(sides_, side);
  if (!animationToPlay) return;
  // Told after animationToPlay is set, because the duration is read from it, and with the place of
  // the side finally chosen.
  if (StartAnimation) StartAnimation(places_[side], AnimationToPlayDuration());
  myMeshAnimator->Animation = animationToPlay;
  myMeshAnimator->SetLoop(0);
  myMeshAnimator->Stop(frame);
  myMeshAnimator->Play(speedMultiplier);
  PlayMatchingAnimation(false, At(light_, side), At(face_, side), 1, frame);
}

// --- By speed

AnimateMoveSmooth::AnimateMoveSmooth(SceneObject* transform, Ref<MeshAnimationAsset> right,
                                     Ref<MeshAnimationAsset> left, float minMove, float maxMove)
    : LightAnimationComponent(transform),
      right_(std::move(right)),
      left_(std::move(left)),
      minMove_(minMove),
      maxMove_(maxMove) {}

void AnimateMoveSmooth::AnimateSmooth(Vector3 moveDiff) {
  // While another pose is busy nothing changes, not even isMoving_, which keeps its last answer.
  if (!myMeshAnimator || (IsBusy && IsBusy())) return;
  float speed = std::abs(moveDiff.x);
  isMoving_ = speed > minMove_;
  if (!isMoving_) {
    if (OnIdle) OnIdle();
    return;
  }
  const Ref<MeshAnimationAsset>& lean = moveDiff.x < 0 ? right_ : left_;
  // Only a change of side sets the asset and clears the overlays; otherwise each call would throw
  // the animator back to frame 0.
  if (!(myMeshAnimator->Animation == lean)) {
    myMeshAnimator->Animation = lean;
    myMeshAnimator->SetLoop(0);
    myMeshAnimator->Stop(0);
    SetMatchingAnimation(nullptr, nullptr);
  }
  // From minMove_ to maxMove_ the speed runs through the whole flip-book: with 0.25 and 0.75, a
  // speed of 0.5 gives 0.5, which is frame 10 when the last one is 20. Faster flight stays on the
  // last frame, and limits that leave no span give frame 0 instead of a division by zero.
  float share = maxMove_ > minMove_ ? Clamp01((speed - minMove_) / (maxMove_ - minMove_)) : 0;
  int frame = static_cast<int>(share * static_cast<float>(myMeshAnimator->LastFrame()));
  myMeshAnimator->Jump(frame);
  if (matchingAnimatorFace) matchingAnimatorFace->myMeshanimator->Jump(frame);
  if (JumpToFrameDelegate) JumpToFrameDelegate(frame);
}

float AnimateMoveSmooth::AnimateIfNotMoving(AnimateQueued& pose) {
  // Goes by what the latest AnimateSmooth found, so that one should run first. A pose that is
  // already playing isn't restarted, which lets this be called again and again.
  if (isMoving_) return -1;
  if (!pose.IsPlaying()) pose.Animate(0);
  return pose.AnimationToPlayDuration();
}

}  // namespace Hushwick
