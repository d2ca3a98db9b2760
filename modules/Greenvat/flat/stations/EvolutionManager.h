#pragma once
// How a plant becomes another one: it trembles, spits out a seed, and the seed hovers until it is tapped.
// Then it falls, all turns white, and the new species grows where it fell.
#include "modules/Greenvat/flat/character/CharacterPlant.h"

namespace Greenvat::Flat {

class EvolutionManager {
 public:
  enum class FlowState { None, ZoomIn, SeedFlyingIn, SeedIdle, SeedFlyingDown, PlantScaling, FadeOut };
  EvolutionManager(const AudioHub& sounds, Particles& particles) : sounds_(sounds), particles_(particles) {}

  void Evolve(CharacterPlant& plant, int32_t species);
  bool IsEvolving() const { return state_ != FlowState::None; }
  FlowState State() const { return state_; }
  void OnTouch(engine::Vector2 at);
  void Tick(float seconds);
  float Whiteness() const;  // 0 to 1, over all but the seed and the new plant
  float Nearness() const;   // 0 to 1: how closely it is looked at
  bool IsPlantInFront() const { return state_ == FlowState::PlantScaling || state_ == FlowState::FadeOut; }
  void PaintSeed(PlantPainter& painter) const;

  // The old plant can't be seen any more. Gives the new one.
  engine::Delegate<CharacterPlant*(int32_t species)> changePlant;

 private:
  void Enter(FlowState state) {
    state_ = state;
    time_ = 0;
  }
  engine::Vector2 Hovering() const;
  const AudioHub& sounds_;
  Particles& particles_;
  FlowState state_ = FlowState::None;
  CharacterPlant* plant_ = nullptr;
  int32_t species_ = 0;
  float time_ = 0, size_ = 1, beat_ = 0;
  engine::Vector2 seed_, from_;
};

}  // namespace Greenvat::Flat
