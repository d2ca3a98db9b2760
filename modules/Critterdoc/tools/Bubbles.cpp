/*
 * Moves bubbles by random pushes, bursts them at a touch and plays sounds for hard knocks. A
 * bubble fetches its body and burst effect on creation, and its Force routine pushes it from the
 * start until it is gone. A touch reports to CorrectCallback first and destroys the bubble last.
 */
#include "modules/Critterdoc/tools/Bubbles.h"

#include "engine/animation/Animation.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/tools/BodyReaction.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

void Bubble::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("moveSpeed", moveSpeed), f("forceInterval", forceInterval);
}

void Bubble::OnCreate() {
  myRB2D_ = Get<Rigidbody2D>();
  burstPS_ = GetBelow<ParticleSystem>();
  // A first push five times as strong as the later ones, 50 with the default moveSpeed of 10.
  myRB2D_->AddForce(Random::InsideCircle() * moveSpeed * 5);
}

void Bubble::OnStart() {
  Pickable::OnStart();
  TouchDepthTest = TouchTest::kNone;
  StartRoutine(Force());
}

Routine Bubble::Force() {
  for (;; co_await Seconds(forceInterval)) myRB2D_->AddForce(Random::InsideCircle() * moveSpeed);
}

void Bubble::OnTouchBegin(const VTouch&) {
  CorrectCallback(1);
  if (burstPS_) {
    React(SceneObjectUtil::Find("mus"), "mus");
    // The effect hangs below the bubble and would be destroyed with it, so it moves to the root,
    // plays there and is removed after its own duration.
    burstPS_->Owner().SetParent(SceneObjectUtil::RootTransform());
    burstPS_->Play();
    DestroyAfter(&burstPS_->Owner(), burstPS_->main.duration);
    Log::Info("Destroying", this);
  }
  Destroy(&Owner());
}

// It wobbles when it bumps into another one.
void Bubble::OnContactBegin(const Contact2D& contact) {
  Ref<Animation> skin = GetBelow<Animation>();
  if (!skin || !contact.other->Owner().HasTag("Bubble")) return;
  // The clip is named after the object that bears the Animation: a skin called "Blue" needs
  // "BlueBounce".
  const std::string bounce = skin->OwnerName() + "Bounce";
  skin->CrossFade(bounce, 0.2f);
  skin->CrossFadeQueued(bounce, 0.5f);
}

void EggPiece::OnStart() {
  myCollider = GetBelow<Collider2D>();
  MyRB2D = GetBelow<Rigidbody2D>();
  MyPS = GetBelow<ParticleSystem>();
}

void CollisionSoundEvent::Fields(FieldVisitor& f) {
  f("CollisionSounds", CollisionSounds), f("collisionSoundThresholdSQR", collisionSoundThresholdSQR);
}

void CollisionSoundEvent::OnContactBegin(const Contact2D& contact) {
  Ref<AudioSource> source = Get<AudioSource>();
  // While the source is still playing, further knocks are passed over, so a rolling object doesn't
  // stutter.
  if (source && !source->IsPlaying() && contact.relativeVelocity.SqrLength() > collisionSoundThresholdSQR)
    Say(source, CollisionSounds);
}

}  // namespace Critterdoc
