#pragma once
// A bandage or a plaster that is rubbed on: every move of a finger, anywhere, brings it on a little. Before
// that, something flies in and makes place for it.
#include "engine/animation/Animation.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class ScrubObject : public Touchable_Abstract {
 public:
  engine::Event<float> CorrectCallback;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void FinishThis();

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  virtual bool MoveIt(const VTouch& touch);  // a step; whether it has gone all the way
  virtual void ObjectMovedIn() {}
  bool busy = false, wentAllTheWay = false;
  float moveDist = 0;  // of the last step

 private:
  engine::Routine ObjIn();
  engine::Ref<engine::SceneObject> InTransform, InObject;
  float scrubMultiplier = 1, ScrubVolumeMultiplier = 1, ScrubPitchMultiplier = 1, ScrubSourceChangeSpeed = 1;
  float inAudioDelay = 0, inTime = 1.5f, finishDelay = 1;
  Sounds PickAudioClips;
  engine::Ref<engine::AudioClip> InAudioClip, FinishAudioClip, CancelAudioClip;
  engine::Ref<engine::AudioSource> ScrubSource, MyAudio;
  engine::Vector2 prevTouchPos_;
  RubbingSound sound_;
};

// Step after step, each with a clip that the finger moves on and a look for when it is done.
class ScrubObject_LegacyAnimations : public ScrubObject {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  bool MoveIt(const VTouch& touch) override;
  void ObjectMovedIn() override;

 private:
  engine::Routine Init();
  void ShowStep(size_t step, bool show);
  engine::Ref<engine::AnimationState> Held(size_t step) const;  // stands where code puts it
  std::vector<engine::Ref<engine::Animation>> AnimationSteps;
  std::vector<engine::Ref<engine::SceneObject>> StaticSteps;
  float currentDist_ = 0;
  size_t StepIndex = 0;
};

class ScrubObject_SpriteAnim : public ScrubObject {
 public:
  engine::Event<float> HalfwayCallback;
  void OnStart() override;

 protected:
  bool MoveIt(const VTouch& touch) override;
  void ObjectMovedIn() override { StartRoutine(Init()); }

 private:
  engine::Routine Init();
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
  int frames_ = 0, startFrame_ = 0;
  float currentFrame_ = 0;
  bool wentHalfWay_ = false;
};

}  // namespace Critterdoc
