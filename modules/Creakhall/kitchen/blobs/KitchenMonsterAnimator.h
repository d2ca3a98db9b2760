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
  void OnPullUpdate(const PulledInfo& info) override { _pulledNormalizedTime = info.normalizedPulledTime; }
  void OnPullEnd(const PulledInfo&) override;
  void Reset(bool atBigMonster) override;
  void OnGrabStart(KitchenToy&) override;
  void OnGrabEnd(KitchenToy&) override { _isGrabbed = false; }

  void Hit();
  void ClearTalk() { _thisOneTalkedEnough = false; }
  void OnShapeChange();
  BlobFaceState State() const { return state; }
  engine::Ref<engine::SceneObject> facePivot;

 private:
  void ChooseClips();
  void Enter(BlobFaceState next);
  void Live();
  void LiveIdle();
  void LiveDrag();
  void Test();
  void PlayAndWait(const char* clip, float crossFade);
  // Once, when the share of the time passes 0.7.
  void PlayLate(float share, const char* clip);
  void EndWith(const char* clip);
  void SetBobbing(float factor);
  const char* IdleAnimation() const { return _isInBigMonster ? _idleSleepAnimation : _idleAnimation; }
  const char* HitAnimation();

  engine::Ref<engine::Animation> face;
  const char *_idleAnimation = "idle_awake_loop", *_idleSleepAnimation = "idle_asleep_loop",
             *_idle1Animation = "reaction_poke", *_idle2Animation = "reaction_hit_ground";
  const char* _currentIdleAlt = "reaction_poke";

  BlobFaceState state = BlobFaceState::None;
  float time_ = 0, limit_ = 0, wait_ = -1, passed_ = 0;
  bool isEnding_ = false;
  bool _isSuctioned = false, _isPulled = false, _isGrabbed = false, _isSpinning = false, _isSqueezed = false,
       _isSinging = false, _isInBigMonster = false, _thisOneTalkedEnough = false;
  float _suctionNormalizedTime = 0, _pulledNormalizedTime = 0, _spinningTime = 0, _squeezedTime = 0;
  engine::Vector3 _originalLocalPosition;
  engine::Quaternion _originalLocalRotation;
  engine::Ref<engine::SceneObject> _eyeTransformToOffset;
  engine::Vector3 _eyeOriginalLocalPosition;
};

}  // namespace Creakhall
