/*
 * Declares the cross-breeding station as a state machine with its plants, bubbles and saved data.
 * Fingers and the lever come in as events, state_ and stateTime_ hold the progress between frames,
 * and the plants are owned here through unique pointers.
 */
#pragma once
// The cross-breed machine: a plant in each glass, a lever, and somebody new. The plants that can be put in stand in a row below.
#include <memory>
#include <vector>

#include "modules/Greenvat/view/PlantView.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Greenvat {

class CrossBreedController : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // Saves on entering a pause, not on leaving it. OnDestroy saves as well, so Save can run twice
  // in a row.
  void OnPause(bool paused) override { if (paused) Save(); }
  void OnDestroy() override { Save(); }
  void CrossBreedLeverPulled();

 private:
  enum class State { Idle, SwitchingTargetOut, SwitchingTargetIn, Mixing, Revealing, MovingIn };
  // Unscoped and based on size_t, so a value can serve directly as an index; a new entry in the
  // middle shifts those after it.
  enum Sound : size_t { kLever, kSwitch, kBubble, kPop, kNew, kVoice, kHappy };
  struct Bubble {
    engine::Vector2 at, speed;
    engine::Color color;
    float age = 0, life = 1, size = 0.1f;
  };
  using Plant = std::unique_ptr<PlantView>;

  Plant Make(int32_t id, engine::Vector2 at, float scale) const;
  void FillShelf();
  void Enter(State state);
  void Live(float seconds);
  void PerformCrossBreed();
  void RevealResult();
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void Greet(PlantView& plant);
  void Sparkle(engine::Vector2 at, int count, float speed, float life);
  void Save() const;
  void Paint();

  engine::Ref<PlantHub> m_PlantHub;
  engine::Ref<engine::MeshRenderer> m_Plants, m_Front;
  engine::Ref<engine::SceneObject> m_Lever, m_Machine;

  // Declared before the plants, so it is destroyed after them.
  std::unique_ptr<ApplicationDataManager> data_;
  Plant current_, partner_, result_;
  std::vector<Plant> shelf_;
  std::vector<Bubble> bubbles_;
  State state_ = State::Idle;
  float stateTime_ = 0, nextLook_ = 3;
  int32_t targetId_ = 0, resultId_ = 0;
  bool isNewSpecies_ = false, pendingCrossBreed_ = false;
};

}  // namespace Greenvat
