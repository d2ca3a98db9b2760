/*
 * Holds what a food shares with the guest and the mouth. The mouth sets eating through SetEating,
 * the guest reads the flags and asks for bites, and busy marks the one-way step into the mouth.
 * Pieces and piecesThisFrame_ together say how much is left.
 */
#pragma once
// Food that swings on a finger, can be thrown, and gets smaller with every bite.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/FingerSpring.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

// Only declared, since Feed_Animal.h includes this header.
class Feed_Animal;

class Food : public Touchable_Abstract {
 public:
  // If set, a touch reported by the mouth's trigger counts only while a finger holds the food.
  bool NeedToHoldForFeed = false;
  bool foodGrabbed = false;
  bool eating = false;                             // touches the mouth
  bool busy = false;                               // flies into it
  engine::Ref<engine::SceneObject> FeedTransform;  // the mouth
  engine::Ref<engine::Collider2D> curCollider;     // of what is left

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  // Frozen once the food is busy, so that the last bite can still find it.
  void SetEating(bool newEating) { eating = busy ? eating : newEating; }
  bool EatFood(int eatPieces);               // a bite; whether that was the last one
  bool testFinishFood(int eatPieces) const;  // whether the next bite will be
  void MoveToMouth(float moveTime, engine::Vector3 pos);
  engine::Ref<engine::AudioClip> FetchBiteSound() const { return OneOf(BiteSounds); }
  // Also false for a count of 0, which foods without a picture or with singleBiteOverride keep.
  bool MaxPiecesNotOne() const { return MaxPieces > 1; }
  // Needs the body that OnCreate fetches.
  float Speed() const { return myRB2D_->Velocity().Length(); }

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;

 private:
  // Works on the given counters, so EatFood can pass the real ones and testFinishFood its copies.
  static void Bite(int eatPieces, int perFrame, int& bites, int& pieces);
  void ShowCollider();
  void SetDrags(float drag, float angular);
  void Jitter();
  void Crumble();
  void GiveSounds();
  engine::Routine RotateIt();
  engine::Routine MoveFoodBack();
  engine::Routine MoveFoodToMouth(float moveTime, engine::Vector3 pos);
  engine::Routine ScaleFoodDown(float moveTime);
  void Remove();

  float pickSize = 1, offsetAboveFinger = 0.5f;
  int piecesPerFrame = 1;
  float randomRotation = 10, randomOffset = 0.1f;
  // Lowest and highest angle in degrees after a bite; used only with useFixedAngle.
  engine::Vector2 MaxRotation{-10, 10};
  float freeDrag = 0.5f, grabbedDrag = 7, freeAngDrag = 0.5f, grabbedAngDrag = 5;
  float springDampingRatio = 1, springFrequency = 3;
  float fixedAngle = 0;
  bool useFixedAngle = false, singleBiteOverride = false;
  std::vector<engine::Ref<engine::SceneObject>> MyColliderCache;  // whole to nearly gone
  Sounds BiteSounds, CollisionSounds;
  float collisionSoundThreshold = 10;

  // Pieces runs from MaxPieces down past zero, and below zero the food is finished.
  // piecesThisFrame_ is what is left of the current piece.
  int Pieces = 0, MaxPieces = 0, piecesThisFrame_ = 0;
  engine::Vector3 saveLocPos_;
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
  engine::Ref<engine::ParticleSystem> myPS_;
  engine::Ref<engine::Rigidbody2D> myRB2D_;
  engine::Ref<Feed_Animal> MyAnimal;
  FingerSpring spring_;
};

}  // namespace Critterdoc
