#pragma once
// Chooses what a character's figure does from what its controller does, and how fast.
#include "modules/Jiggum/characters/AnimationPlayer.h"
#include "modules/Jiggum/characters/JCharacterController.h"

namespace Jiggum {

// The 21 things that a character can do. Each is one clip of that name, unless content says more.
class CharacterAnimationSet : public engine::Asset {
 public:
  CharacterAnimationSet();
  void Fields(engine::FieldVisitor& f) override;
  AnimationSet Idle, Walk, Jump, Fall, DanceIdle, DanceWalk, CrawlIdle, Crawl, Special, Greet, WallClimbIdle,
      WallClimb, RoofClimbIdle, RoofClimb, ClimbEdge, StickyWalk, StickyIdle, SwimStroke, SwimFall,
      ObjectClimb, ObjectClimbIdle;
  // How fast it goes when its feet stand still, in units a second.
  float WalkAnimationVelocity = 3.8f, CrawlAnimationVelocity = 2, MinWalkAnimationSpeed = 0.5f,
        MinCrawlAnimationSpeed = 0.5f;

 private:
  template <class Visit>
  void EachSet(const Visit& visit);
};

class CharacterAnimationPlayer : public AnimationPlayer {
 public:
  void Fields(engine::FieldVisitor& f) override { f("CharacterAnimation", CharacterAnimation); }
  void Setup() override;
  void Update(const JCharacterController& character, bool shouldGreet);
  void Play(const AnimationSet& set, bool atOnce = false);
  const CharacterAnimationSet& Sets() const { return *CharacterAnimation; }
  bool IsSkipWalk() const { return CurrentSet() && CurrentSet()->IsSkipWalk; }
  bool IsGreeting() const {
    return IsPlaying(CharacterAnimation->Greet) || IsQueued(CharacterAnimation->Greet);
  }

 private:
  const AnimationSet* SetFor(const JCharacterController& character, bool shouldGreet) const;
  void UpdateAnimationSpeed(const JCharacterController& character);
  engine::Ref<CharacterAnimationSet> CharacterAnimation;
  CharacterState previousState_ = CharacterState::Normal;
};

}  // namespace Jiggum
