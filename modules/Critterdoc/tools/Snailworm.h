#pragma once
// A worm that idles until somebody takes it or bumps into it. Brought to its goal it drops and crawls away.
#include "engine/animation/Animation.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/FingerSpring.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class Snailworm : public Pickable, public engine::IContact2DHandler {
 public:
  engine::Event<float> CorrectCallback;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void OnContactBegin(const engine::Contact2D&) override { Turn(); }

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void Turn();
  engine::Routine RegularIdle();
  engine::Routine TurnedIdle();
  engine::Routine MoveToGoalPos();
  Sounds PickAudioClips, CorrectAudioClips;
  float correctDelay = 0.5f, freeDrag = 6, grabbedDrag = 2;
  engine::Ref<engine::SceneObject> MoveToTransform, FinishTransform;
  engine::Ref<engine::AudioSource> MyAudio;
  engine::Ref<engine::Rigidbody2D> myRB2D_;
  engine::Ref<SpriteAnimsHelper> MyAnim;
  bool busy_ = false, hasTurned_ = false;
  FingerSpring spring_;
};

// Pushes every body out of its area.
class PushAway2D : public engine::Component, public engine::ITrigger2DHandler {
 public:
  void OnTriggerStay(engine::Collider2D& other) override;
};

}  // namespace Critterdoc
