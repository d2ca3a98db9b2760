/*
 * Turns the state of a character's controller into an animation set and a playing speed. Update is
 * the way in: SetFor chooses a set or none, Play queues it with the right blend, and
 * UpdateAnimationSpeed then fits the speed to the set that is playing, which can still be the old
 * one. The base class makes the switch in its Tick, so Update may ask for the same set again and
 * again.
 */
#include "modules/Jiggum/characters/CharacterAnimationPlayer.h"

#include <algorithm>
#include <cmath>

#include "modules/Jiggum/sounds/MusicManager.h"

using namespace engine;

namespace Jiggum {

static constexpr float kStill = 0.1f;

template <class Visit>
void CharacterAnimationSet::EachSet(const Visit& visit) {
  // Each name serves twice, as the field that content fills and as the default clip, so renaming
  // one changes both.
  visit("Idle", Idle), visit("Walk", Walk), visit("Jump", Jump);
  visit("Fall", Fall), visit("DanceIdle", DanceIdle), visit("DanceWalk", DanceWalk);
  visit("CrawlIdle", CrawlIdle), visit("Crawl", Crawl), visit("Special", Special);
  visit("Greet", Greet), visit("WallClimbIdle", WallClimbIdle), visit("WallClimb", WallClimb);
  visit("RoofClimbIdle", RoofClimbIdle), visit("RoofClimb", RoofClimb), visit("ClimbEdge", ClimbEdge);
  visit("StickyWalk", StickyWalk), visit("StickyIdle", StickyIdle), visit("SwimStroke", SwimStroke);
  visit("SwimFall", SwimFall), visit("ObjectClimb", ObjectClimb), visit("ObjectClimbIdle", ObjectClimbIdle);
}

CharacterAnimationSet::CharacterAnimationSet() {
  EachSet([](const char* name, AnimationSet& set) { set.Mains = {name}; });
}

void CharacterAnimationSet::Fields(FieldVisitor& f) {
  EachSet([&](const char* name, AnimationSet& set) { f(name, set); });
  f("WalkAnimationVelocity", WalkAnimationVelocity), f("CrawlAnimationVelocity", CrawlAnimationVelocity);
  f("MinWalkAnimationSpeed", MinWalkAnimationSpeed), f("MinCrawlAnimationSpeed", MinCrawlAnimationSpeed);
}

void CharacterAnimationPlayer::Setup() {
  AnimationPlayer::Setup();
  // The base class goes back to Idle after a main clip of a set that doesn't loop, which is how a
  // greeting can end by itself.
  returnSet_ = &CharacterAnimation->Idle;
  QueNextSet(CharacterAnimation->Idle);
}

const AnimationSet* CharacterAnimationPlayer::SetFor(const JCharacterController& character,
                                                     bool shouldGreet) const {
  const CharacterAnimationSet& all = *CharacterAnimation;
  const Vector2 velocity = character.ShownVelocity();
  const bool still = std::abs(velocity.x) <= kStill, stillY = std::abs(velocity.y) <= kStill,
             swims = character.IsInWater();
  // No set means that whatever plays goes on. On walls and ladders the vertical speed decides
  // whether it is still, elsewhere the horizontal one.
  switch (character.State()) {
    case CharacterState::Normal:
      if (shouldGreet) return &all.Greet;
      // A greeting is left to finish while the character stands, but walking off breaks it. This
      // has to come before the choice of Idle, which would cut it short.
      if (still && IsGreeting()) return nullptr;
      if (character.IsStuck()) return still ? &all.StickyIdle : &all.StickyWalk;
      if (character.IsDancing()) return still ? &all.DanceIdle : &all.DanceWalk;
      return still ? &all.Idle : &all.Walk;
    case CharacterState::Jumping:
      return swims ? &all.SwimStroke : &all.Jump;
    case CharacterState::Falling:
      return swims ? &all.SwimFall : &all.Fall;
    case CharacterState::Flying:
    case CharacterState::Punching:
      return &all.Special;
    case CharacterState::Crouching:
      return still ? &all.CrawlIdle : &all.Crawl;
    case CharacterState::ClimbingWall:
      return stillY ? &all.WallClimbIdle : &all.WallClimb;
    case CharacterState::ClimbingCeiling:
      return still ? &all.RoofClimbIdle : &all.RoofClimb;
    case CharacterState::SwingingUp:
      return &all.ClimbEdge;
    case CharacterState::ClimbingObject:
      return stillY ? &all.ObjectClimbIdle : &all.ObjectClimb;
    case CharacterState::Teleporting:
      return nullptr;
  }
  return nullptr;
}

// Who runs on after a fall has no time to land softly.
void CharacterAnimationPlayer::Play(const AnimationSet& set, bool atOnce) {
  const CharacterAnimationSet& all = *CharacterAnimation;
  const bool rests = &set == &all.Idle || &set == &all.Greet,
             runsOn = !rests && (IsPlaying(all.Fall) || IsPlaying(all.SwimFall));
  // Coming to rest under a ceiling blends for a whole second. The duration is read when the switch
  // is made, and it also shortens the time after which a clip counts as done.
  lerpDuration_ = &set == &all.RoofClimbIdle && IsPlaying(all.RoofClimb) ? 1 : 0.14f;
  QueNextSet(set, atOnce || runsOn, atOnce);
}

void CharacterAnimationPlayer::Update(const JCharacterController& character, bool shouldGreet) {
  // The state is remembered even while no set is chosen, so the first Update after teleporting
  // cuts straight to the new set, without outro, intro or blend.
  const bool cameOut = previousState_ == CharacterState::Teleporting;
  previousState_ = character.State();
  // A dance begins as far into its clip as the beat is old: 0.2 seconds after a beat it starts at
  // 0.2. Once a dance plays, this must stop, or the start time would be left for a later clip.
  if (character.IsDancing() && !IsPlaying(CharacterAnimation->DanceIdle) &&
      !IsPlaying(CharacterAnimation->DanceWalk))
    nextAnimationStartTime_ = MusicManager::Instance() ? MusicManager::Instance()->TimeSinceLastBeat() : 0;
  if (const AnimationSet* set = SetFor(character, shouldGreet)) Play(*set, cameOut);
  UpdateAnimationSpeed(character);
}

// Dances last for a whole number of beats.
void CharacterAnimationPlayer::UpdateAnimationSpeed(const JCharacterController& character) {
  const CharacterAnimationSet& all = *CharacterAnimation;
  const float pace = std::abs(character.Velocity().x);
  float speed = character.IsInWater() ? 0.5f : 1;
  if (IsPlaying(all.Walk)) {
    // At a pace of 5.7 and a walk velocity of 3.8 the clip runs at 1.5, so the feet keep up with
    // the ground. The minimum keeps a slow walk from freezing. This replaces the half speed of
    // water.
    speed = std::max(all.MinWalkAnimationSpeed, pace / all.WalkAnimationVelocity);
  } else if (IsPlaying(all.Crawl)) {
    speed = std::max(all.MinCrawlAnimationSpeed, pace / all.CrawlAnimationVelocity);
  } else if ((IsPlaying(all.DanceIdle) || IsPlaying(all.DanceWalk)) && !CurrentSet()->Mains.empty()) {
    // A clip 3.8 beats long is rounded to 4 and plays at 0.95, so it lasts 4 beats exactly. The
    // limit of 1 keeps a clip under half a beat from dividing by zero. Only the first main clip is
    // measured.
    const float beats = LengthOf(CurrentSet()->Mains[0]) / MusicManager::TimeBetweenBeats;
    speed = beats / std::max(1.0f, std::nearbyint(beats));
  } else if (character.IsClimbingDown() && (IsPlaying(all.WallClimb) || IsPlaying(all.ObjectClimb))) {
    // A negative speed plays the climb backwards; the test for a finished clip uses the absolute
    // value.
    speed = -speed;
  }
  SetAnimationSpeed(speed);
}

}  // namespace Jiggum
