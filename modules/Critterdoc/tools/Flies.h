#pragma once
// Flies that buzz about by themselves.
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/FingerSpring.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

// Pushed and turned at random while no finger holds it.
class Fly : public Pickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void OnLateFrame() override;
  bool IsPicked() const { return isPicked; }

 protected:
  void ShowStill();
  engine::Vector2 TurnSpeeds, MoveSpeeds;
  engine::Ref<engine::AudioSource> MyAudio;
  engine::Ref<engine::Rigidbody2D> myRB2D;
  engine::Ref<SpriteAnimsHelper> MyAnim;
  bool busy = false, isPicked = false;
};

// Holds still under a finger.
class FoodFly : public Fly {
 public:
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
};

// Can be caught, and carried into a mouth that spits it out again.
class LeguanFly : public Fly {
 public:
  engine::Event<float> CorrectCallback;
  engine::Event<bool> GrabCallback;  // caught, or let go
  engine::Event<> SpitCallback;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;
  void MyTouchFunction(VTouch& touch) override;

 private:
  void Buzz(float volume, float delay = 0);
  void SayLoud(const Sounds& sounds);
  void SetBounciness(float bounciness);
  engine::Routine reactivateBlocker();
  engine::Routine MoveToGoalPos();
  void FlyOff();
  Sounds PickAudioClips, CorrectAudioClips;
  engine::Ref<engine::AudioClip> FlyAudioClip;
  float correctDelay = 0.5f, freeDrag = 6, grabbedDrag = 2;
  engine::Ref<engine::SceneObject> MoveToTransform, blockerGO_;
  engine::Ref<engine::Collider2D> flytrigger_;
  engine::Ref<engine::PhysicsMaterial2D> physM_;
  bool isMenuFly = false;  // only flies about
  float saveBounciness_ = 0;
  FingerSpring spring_;
};

}  // namespace Critterdoc
