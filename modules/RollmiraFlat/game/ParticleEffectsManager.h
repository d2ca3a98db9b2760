#pragma once
// Crumbs, steam, hearts: one particle system for each effect, which emits wherever it is asked to.
#include "engine/particles/ParticleSystem.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace RollmiraFlat {

// In the order of the scene's systems; none has none.
enum class EffectType : uint8_t {
  None,
  SlicingToolFoodBits,
  TrashCanThrowFood,
  ShapeMachineSpawnFood,
  ShapeMachineShredFood,
  CharacterEatingFood,
  FoodHeat,
  FoodHeatOilBubbles,
  CharacterEarSmoke,
  CharacterSweat,
  PhoneFlash,
  FinishRollSmoke,
  ShapeMachineNoFoodSmoke,
  Hearts,
  Fire,
  Notes,
  Drool,
  Drops
};

class ParticleEffectsManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("particleFx", particleFx); }
  static void Emit(EffectType type, engine::Vector2 at, int count = 1,
                   const engine::Color& color = engine::Color::White());

 private:
  std::vector<engine::Ref<engine::ParticleSystem>> particleFx;
};

}  // namespace RollmiraFlat
