/*
 * Holds the particle systems of the kitchen and its guests in named slots and fires them on
 * request. FireEffect and StopEffect take a pointer to a slot and look up the single hub
 * themselves, so callers need no reference to it. When a tool is about to be destroyed, the hub
 * clears what is still in the air.
 */
#include "modules/Simmerly/effects/ParticleHub.h"

#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

void ParticleHub::Fields(FieldVisitor& f) {
  f("CombineEffect", CombineEffect), f("Slice", Slice), f("SliceSplash", SliceSplash),
      f("FryingFizzling", FryingFizzling), f("FryingSmoke", FryingSmoke),
      f("BoilingBottomBubbles", BoilingBottomBubbles), f("BoilingFoodBubbels", BoilingFoodBubbels),
      f("BoilingOverfillSplash", BoilingOverfillSplash), f("BoilingBubbles", BoilingBubbles),
      f("BoilingSmoke", BoilingSmoke), f("BoilingSplash", BoilingSplash), f("BoilingRipple", BoilingRipple),
      f("FoodSmoke", FoodSmoke);
  f("DeepFryerBubbels", DeepFryerBubbels), f("DeepFryerSmoke", DeepFryerSmoke),
      f("DeepFryerDripping", DeepFryerDripping), f("Sprinkles", Sprinkles), f("Puff", Puff);
  f("CharacterChew", CharacterChew), f("CharacterChewSaliva", CharacterChewSaliva),
      f("CharacterSneeze", CharacterSneeze), f("CharacterSpit1", CharacterSpit1),
      f("CharacterSpit2", CharacterSpit2), f("CharacterCameraSneeze", CharacterCameraSneeze),
      f("CharacterHotFoodSmoke", CharacterHotFoodSmoke), f("CharacterThirsty", CharacterThirsty),
      f("CharacterHotSpicy", CharacterHotSpicy), f("CharacterSour", CharacterSour),
      f("CharacterSweat", CharacterSweat), f("CharacterBurp", CharacterBurp),
      f("CharacterLove", CharacterLove), f("CharacterDizzy", CharacterDizzy);
}

void ParticleHub::OnStart() {
  ToolLoader::Instance()->OnToolWillBeDestroyed.Add(this, &ParticleHub::OnToolDestroyed);
}

// What splashed over a rim may end in peace.
void ParticleHub::OnToolDestroyed() {
  for (const ParticleEffect& effect : GetAllBelow<ParticleSystem>())
    if (effect != BoilingOverfillSplash && effect != BoilingRipple) effect->Clear();
}

void FireEffect(ParticleHub::ParticleEffect ParticleHub::*effect, Vector2 at, int count, const Color& color,
                std::optional<float> rotation) {
  Ref<ParticleHub> hub = ParticleHub::Instance();
  // Without a hub, or with an empty slot, nothing happens, so a scene may leave effects out.
  if (!hub || !(hub.Get()->*effect)) return;
  EmitParams params;
  params.position = at;
  // Keeps the spread of the emitter's shape around the given place instead of putting every
  // particle on one spot.
  params.applyShapeToPosition = true;
  params.rotation = rotation;
  // White means no tint: startColor stays unset and the system uses its own.
  if (!(color == Color::White())) params.startColor = color;
  // The count goes to each system, not to all together: a count of 5 for a slot with two systems
  // below it emits 15.
  for (const Ref<ParticleSystem>& part : (hub.Get()->*effect)->GetAllBelow<ParticleSystem>())
    part->Emit(params, count);
}

// Clears the slot's system, so particles already in flight vanish as well.
void StopEffect(ParticleHub::ParticleEffect ParticleHub::*effect) {
  Ref<ParticleHub> hub = ParticleHub::Instance();
  if (hub && hub.Get()->*effect) (hub.Get()->*effect)->Clear();
}

}  // namespace Simmerly
