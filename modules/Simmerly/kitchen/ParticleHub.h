#pragma once
// The kitchen's bursts, puffs, drops and smoke by name.
#include "engine/particles/ParticleSystem.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class ParticleHub : public Toolkit::SingleBehaviour<ParticleHub> {
 public:
  using ParticleEffect = engine::Ref<engine::ParticleSystem>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  ParticleEffect Slice, SliceSplash, FryingFizzling, FryingSmoke, BoilingBubbles, BoilingSmoke, BoilingSplash,
      BoilingRipple, FoodSmoke, DeepFryerBubbels, DeepFryerSmoke, DeepFryerDripping, CharacterChew,
      CharacterChewSaliva, CharacterSneeze, CharacterSpit1, CharacterCameraSneeze, CharacterHotFoodSmoke,
      CharacterThirsty, CharacterHotSpicy, CharacterSour, CharacterSweat, CharacterBurp, CharacterLove,
      CharacterDizzy, Sprinkles, Puff;

 private:
  void OnToolDestroyed();  // what it showed is gone, too
};

// A burst around a place. White keeps the effect's own colours.
void FireEffect(ParticleHub::ParticleEffect ParticleHub::*effect, engine::Vector2 at, int count,
                const engine::Color& color = engine::Color::White());

}  // namespace Simmerly
