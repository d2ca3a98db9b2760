/*
 * Declares the creature's animations and the tool that steers it. The tool decides by its state
 * when to fly, bite or rest, and asks the animation player whether a bite is still running before
 * it goes home.
 */
#pragma once
// A hungry creature that flies to the finger and eats jellies and things.
#include "modules/Jiggum/characters/AnimationPlayer.h"
#include "modules/Jiggum/gui/toolbar/ToolItem.h"

namespace Jiggum {

// Wraps four animation sets so that each call carries its own blend time. Idle is also the set it
// returns to.
class DeleteMonsterAnimationPlayer : public AnimationPlayer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  // The only one that skips the outro of what is playing.
  void GuiIdle() { Play(GuiIdleSet, 0.25f, true); }
  void GuiActive() { Play(GuiActiveSet, 0.25f); }
  void Fly() { Play(FlySet, 0.05f); }
  void Bite();  // again from the beginning
  bool IsBite() const { return IsPlaying(BiteSet); }

 private:
  void Play(const AnimationSet& set, float blend, bool skipOutro = false);
  AnimationSet GuiIdleSet, GuiActiveSet, FlySet, BiteSet;
};

class DeleteItem : public ToolItem {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void SetSelected(bool selected) override;

 protected:
  void OnWorldTouch(const PanGesture& pan) override;
  void OnCarriedIntoWorld(engine::Vector2 at) override;
  // While carried it only gets a new target; OnCarriedIntoWorld is what begins the flight.
  void OnCarried(engine::Vector2 at) override { MoveTo(at); }
  JelliesAudioHubGame::Effect JelliesAudioHubGame::*ButtonSound() const override {
    return &JelliesAudioHubGame::EraseToolButton;
  }

 private:
  // Normal rests at home, Move flies without eating, MoveDelete flies and eats, and Warp shrinks
  // and grows, then passes to postWarpState_.
  enum class State { Normal, Move, MoveDelete, Warp };
  void MoveTo(engine::Vector2 at);
  void PrepareNewMove(engine::Vector2 at);
  void WarpTo(const engine::Vector3& localPosition, float outDuration, State next);
  void GoHome();
  bool TryDeleteStuff();
  bool CanDeleteStuff() const;
  void UpdateHome();
  void UpdateFlight();
  void UpdateWarp();
  void TurnTowards(engine::Vector2 way);
  float ScaleAt(engine::Vector2 guiPosition) const;
  static float ScaleInWorld();  // as large as its prey
  engine::Vector3 LocalPositionAt(engine::Vector2 world) const;
  float Since(double time) const;

  engine::Ref<engine::SceneObject> HeadTransform;
  DeleteMonsterAnimationPlayer DeleteMonster;
  engine::Color FrameColor;
  engine::Curve PopupCurve;

  State state_ = State::Normal, postWarpState_ = State::Normal;
  // Both are in the space of the head's parent, unlike the world positions below.
  engine::Vector3 originalLocalPosition_, warpLocalPosition_;
  engine::Vector2 worldPosition_, targetWorldPosition_;
  // The targets are eased towards in Tick. facing_ is 1 or -1 and mirrors the head by its x scale.
  float targetScale_ = 1, targetAngle_ = 0, angle_ = 0, facing_ = 1, warpStartScale_ = 1,
        warpOutDuration_ = 0;
  bool hasLeftGui_ = false;
  // Far enough back that no pause seems to be running at the start: at time 0, 9 s have passed,
  // more than the 1.25 s between warps.
  double lastMoveTime_ = -9, lastDeleteTime_ = -9, warpTime_ = -9;
  JelliesAudioHubGame::Source moveSoundSource_;
};

}  // namespace Jiggum
