#pragma once
// A call that is passed along a row of small cubes. Each comes up for a moment only, and wants to be tapped
// before it goes.
#include "modules/Creakhall/topfloor/cube/Cube.h"

namespace Creakhall {

class TopFloorRythmCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override {
    TopFloorCubePuzzleBase::Fields(f);
    f("cubeBeats", cubeBeats), f("ball", ball);
  }
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return ending_ > 2.2f; }
  void ResetPuzzle() override;
  void OnTouchStart(STTouch& touch) override;

 private:
  enum class State { Waiting, BallFlies, NextIsUp, BallFallsBack, Ringing, Ending };
  struct Beat {
    engine::Ref<engine::SceneObject> cube;
    Vector3 home;
    float shown = 0, wanted = 0, bounce = 10;
  };
  void Go(State state) {
    state_ = state;
    time_ = 0;
  }
  void Launch(size_t from);
  void Fail();
  void Fly(size_t from, size_t to, float share);
  void ShowBeats(float seconds);
  void End(float seconds);
  size_t Next() const { return (current_ + 1) % beats_.size(); }
  std::vector<engine::Ref<engine::SceneObject>> cubeBeats;
  engine::Ref<engine::SceneObject> ball;
  engine::Curve press_{"0:-0.25 0.12:0.25 0.26:-0.1 0.4:0"};
  std::vector<Beat> beats_;
  State state_ = State::Waiting;
  size_t current_ = 0, tones_ = 0;
  float time_ = 0, ending_ = -1;
  AudioManager::Source modemSource_;
};

}  // namespace Creakhall
