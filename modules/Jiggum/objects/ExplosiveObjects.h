#pragma once
// Things that burn a fuse and take away what is around them. Others of their kind go off in the blast, too.
#include "modules/Jiggum/objects/JObjectView.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

class ExplosiveObject : public JObjectView {
 public:
  enum class State { Idle, Fuse, Flight, Restore };
  void Tick(float seconds) override;
  bool Locked() const override { return state_ != State::Idle; }
  engine::Vector2 Offset() const override { return state_ == State::Fuse ? shake_ : engine::Vector2(); }
  void OnTap() override;
  void HandleExplosion() override { Explode(0.5f); }
  void MagicTrigger() override;
  State GetState() const { return state_; }
  float TimeInState() const { return elapsed_; }
  float Left() const { return engine::Clamp01(1 - elapsed_ / duration_); }  // 1 to 0 while it burns or flies

 protected:
  explicit ExplosiveObject(float fuse) : fuse_(fuse) {}
  void Explode(float fuseSeconds);  // unless it does already
  void Begin(State state, float duration);
  void Blast(const engine::Rect& area);
  virtual void Proceed() = 0;  // each frame, after the time has gone on
  bool HasEnded() const { return elapsed_ >= duration_; }
  engine::Vector2 shake_;

 private:
  static float rand();
  const float fuse_;
  State state_ = State::Idle;
  float elapsed_ = 0, duration_ = 1;
  JelliesAudioHubGame::Source fuseSoundSource_;
};

class BombObject : public ExplosiveObject {
 public:
  BombObject() : ExplosiveObject(2) {}

 private:
  void Proceed() override;
};

// Its rocket flies until it hits something, and grows again in its place.
class FireworkObject : public ExplosiveObject {
 public:
  FireworkObject() : ExplosiveObject(1) {}
  engine::Vector2 RocketPosition() const;  // above its place
  engine::Vector2 Tip() const;
  float RocketSize() const { return GetState() == State::Restore ? 1 - 0.9f * Left() : 1; }

 private:
  static constexpr float MOVE_DURATION = 1, UpwardsMovement = 5;
  void Proceed() override;
  void Burst();
};

}  // namespace Jiggum
