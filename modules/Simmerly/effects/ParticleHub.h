#pragma once
// The kitchen's bursts, puffs, drops and smoke by name.
#include <optional>

#include "engine/particles/ParticleSystem.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class ParticleHub : public Toolkit::SingleBehaviour<ParticleHub> {
 public:
  using ParticleEffect = engine::Ref<engine::ParticleSystem>;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  ParticleEffect CombineEffect, Slice, SliceSplash, FryingFizzling, FryingSmoke, BoilingBottomBubbles,
      BoilingBubbles, BoilingSmoke, BoilingSplash, BoilingFoodBubbels, BoilingOverfillSplash, BoilingRipple,
      FoodSmoke, DeepFryerBubbels, DeepFryerSmoke, DeepFryerDripping, CharacterChew, CharacterChewSaliva,
      CharacterSneeze, CharacterSpit1, CharacterSpit2, CharacterCameraSneeze, CharacterHotFoodSmoke,
      CharacterThirsty, CharacterHotSpicy, CharacterSour, CharacterSweat, CharacterBurp, CharacterLove,
      CharacterDizzy, Sprinkles, Puff;

 private:
  void OnToolDestroyed();  // what it showed is gone, too
};

// A burst around a place, of the slot's system and those below it. White keeps the effect's own colours; its
// particles may be turned by so many degrees.
void FireEffect(ParticleHub::ParticleEffect ParticleHub::*effect, engine::Vector2 at, int count,
                const engine::Color& color = engine::Color::White(), std::optional<float> rotation = {});
void StopEffect(ParticleHub::ParticleEffect ParticleHub::*effect);

}  // namespace Simmerly
