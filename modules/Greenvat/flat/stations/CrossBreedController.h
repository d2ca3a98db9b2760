#pragma once
// The cross-breed machine: a plant in each glass, a lever, and somebody new. The plants that can be put in
// stand in a row below.
#include "modules/Greenvat/character/CharacterVoice.h"
#include "modules/Greenvat/flat/shell/SceneController.h"
#include "modules/Greenvat/flat/stations/CrossBreedMachine.h"
#include "modules/Greenvat/flat/view/Particles.h"
#include "modules/Greenvat/flat/view/PlantView.h"

namespace Greenvat::Flat {

class CrossBreedController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void CrossBreedLeverPulled();

 private:
  enum class State { Idle, SwitchingTargetOut, SwitchingTargetIn, Mixing, Revealing, MovingIn };
  using Plant = std::unique_ptr<PlantView>;

  Plant Make(int32_t id, engine::Vector2 at, float scale);
  void FillShelf();
  void MoveShelf(float seconds);
  void Enter(State state);
  void Live(float seconds);
  void PerformCrossBreed();
  void RevealResult();
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  void ChoosePartner(engine::Vector2 at);
  void Greet(PlantView& plant);
  void Paint();

  engine::Ref<engine::MeshRenderer> m_Plants, m_Front;
  engine::Ref<engine::SceneObject> m_Lever, m_Machine;

  CrossBreedMachine machine_;
  Plant current_, partner_, result_;
  std::vector<Plant> shelf_;
  float shelfShift_ = 0, shelfSpeed_ = 0, shelfTouch_ = 0;  // it is longer than the screen, and can be pulled
  bool isShelfHeld_ = false, isShelfPulled_ = false;
  Particles particles_;
  State state_ = State::Idle;
  float stateTime_ = 0, nextLook_ = 3;
  int32_t targetId_ = 0, resultId_ = 0;
  bool isNewSpecies_ = false, pendingCrossBreed_ = false;
};

}  // namespace Greenvat::Flat
