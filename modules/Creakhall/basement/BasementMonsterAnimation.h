#pragma once
// How the monster moves: it sleeps, wakes with a scream, dances as wildly as its song wants it, looks at
// fingers, squints, giggles, and pulls a face when nobody plays.
#include "engine/core/Math.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class BasementMonster;

class BasementMonsterAnimation {
 public:
  using Vector2 = engine::Vector2;
  void WakeUp();
  void FallAsleep() { asleep_ = true; }
  void Poke() { giggle_ = 0.9f; }
  void SpinBrainReaction() { dizzy_ = 1.6f; }
  void PlayTeethReaction() { singing_ = 1; }
  void Tick(const BasementMonster& monster, float beat, int song, float seconds);

  // Between where it stands still and where it is seen.
  Vector2 ToWorld(Vector2 place) const;
  Vector2 FromWorld(Vector2 point) const;

  float Tint() const { return tint_; }          // 1 asleep .. 0 awake
  float Mouth() const { return mouth_.value; }  // 0 shut .. 1 open
  float Jaw() const { return jaw_; }            // how far it hangs
  bool IsGiggling() const { return giggle_ > 0; }
  float Tongue() const { return tongue_.value; }  // 0 in .. 1 out
  float EyeOpen(bool left) const;
  Vector2 Look(bool left) const;  // within a disc of 1
  Vector2 Turn() const { return {turnX_.value, turnY_.value}; }
  float Brows() const { return brows_.value; }
  float Snore() const;  // 0..1, a bubble at its nose

 private:
  void Dance(float beat, int song);
  void Idle(const BasementMonster& monster, float seconds);
  void Blink(float seconds);
  Toolkit::Spring mouth_, turnX_, turnY_, tongue_, squash_, brows_;
  Vector2 look_, wantedLook_;
  float time_ = 0, tint_ = 1, jaw_ = 0, hop_ = 0, lean_ = 0, dance_ = 0, giggle_ = 0, dizzy_ = 0,
        singing_ = 0, scream_ = 0;
  float untilBlink_ = 3, untilGlance_ = 1, untilFace_ = 9, face_ = 0, wink_ = 0;
  int blinks_ = 0;
  bool asleep_ = true, squints_ = false;
};

}  // namespace Creakhall
