/*
 * Holds the state of a blob's face, the clock for it, and flags for what is being done to the
 * blob. Suction, pull and grab events come in through the overrides; those written out here just
 * note a flag or a share of the time and leave the face as it is. A hit is more direct and asks
 * Switch for its state at once. Whether the blob is inside the big monster decides which idle loop
 * it gets.
 */
#pragma once
// A blob's face: one state at a time, and in idle moments what suits its character.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/kitchen/KitchenShapes.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterSubComponent.h"

namespace Creakhall {

enum class BlobFaceState { None, Idle, Hit, Drag, Suction, Pulling, Spinning, Squeezed, Grabbed, Singing };

class KitchenMonsterAnimator : public KitchenMonsterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("facePivot", facePivot), f("face", face); }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnSuctionStart(const SuctionInfo& info) override;
  void OnSuctionUpdate(const SuctionInfo& info) override;
  void OnSuctionEnd(const SuctionInfo&) override;
  void OnPullStart(const PulledInfo& info) override;
  // Stores the share and switches nothing, so it can come as often as it likes.
  void OnPullUpdate(const PulledInfo& info) override { pulledNormalizedTime_ = info.normalizedPulledTime; }
  void OnPullEnd(const PulledInfo&) override;
  void Reset(bool atBigMonster) override;
  void OnGrabStart(KitchenToy&) override;
  // The toy isn't compared: the end of a grab clears the flag, whichever toy began it.
  void OnGrabEnd(KitchenToy&) override { isGrabbed_ = false; }

  void Hit() { Switch(BlobFaceState::Hit); }
  void ClearTalk() { thisOneTalkedEnough_ = false; }
  void OnShapeChange();
  BlobFaceState State() const { return state; }
  engine::Ref<engine::SceneObject> facePivot;

 private:
  void ChooseClips();
  void Enter(BlobFaceState next);
  void Switch(BlobFaceState next);  // but a state that it is in goes on
  void Live();
  void LiveIdle();
  void LiveDrag();
  void Test();
  void PlayAndWait(const char* clip, float crossFade);
  // Once, when the share of the time passes 0.7.
  void PlayLate(float share, const char* clip);
  void EndWith(const char* clip);
  void SetBobbing(float factor);
  // Reads the flag at the call and keeps no copy, so once isInBigMonster_ changes, the next caller
  // gets the other loop.
  const char* IdleAnimation() const { return isInBigMonster_ ? idleSleepAnimation_ : idleAnimation_; }
  const char* HitAnimation();

  engine::Ref<engine::Animation> face;
  // Bare pointers to literals, which last as long as the program. A name put here from elsewhere
  // has to outlive the animator.
  const char *idleAnimation_ = "idle_awake_loop", *idleSleepAnimation_ = "idle_asleep_loop",
             *idle1Animation_ = "reaction_poke", *idle2Animation_ = "reaction_hit_ground";
  const char* currentIdleAlt_ = "reaction_poke";

  BlobFaceState state = BlobFaceState::None;
  float time_ = 0, limit_ = 0, wait_ = -1, passed_ = 0;
  bool isEnding_ = false;
  bool isSuctioned_ = false, isPulled_ = false, isGrabbed_ = false, isSpinning_ = false, isSqueezed_ = false,
       isSinging_ = false, isInBigMonster_ = false, thisOneTalkedEnough_ = false;
  float suctionNormalizedTime_ = 0, pulledNormalizedTime_ = 0, spinningTime_ = 0, squeezedTime_ = 0;
  engine::Vector3 originalLocalPosition_;
  engine::Quaternion originalLocalRotation_;
  engine::Ref<engine::SceneObject> eyeTransformToOffset_;
  engine::Vector3 eyeOriginalLocalPosition_;
};

}  // namespace Creakhall
