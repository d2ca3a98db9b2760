/*
 * Holds the kitchen's particle systems and lets callers emit from one by naming its member.
 * FireEffect finds the hub itself, so a caller needs no reference to it. Before a tool goes, the
 * hub clears what its systems still show.
 */
#include "modules/Simmerly/kitchen/ParticleHub.h"

#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;

namespace Simmerly {

void ParticleHub::Fields(FieldVisitor& f) {
  f("Slice", Slice), f("SliceSplash", SliceSplash), f("FryingFizzling", FryingFizzling),
      f("FryingSmoke", FryingSmoke), f("BoilingBubbles", BoilingBubbles), f("BoilingSmoke", BoilingSmoke),
      f("BoilingSplash", BoilingSplash), f("BoilingRipple", BoilingRipple), f("FoodSmoke", FoodSmoke);
  f("DeepFryerBubbels", DeepFryerBubbels), f("DeepFryerSmoke", DeepFryerSmoke),
      f("DeepFryerDripping", DeepFryerDripping), f("Sprinkles", Sprinkles), f("Puff", Puff);
  f("CharacterChew", CharacterChew), f("CharacterChewSaliva", CharacterChewSaliva),
      f("CharacterSneeze", CharacterSneeze), f("CharacterSpit1", CharacterSpit1),
      f("CharacterCameraSneeze", CharacterCameraSneeze), f("CharacterHotFoodSmoke", CharacterHotFoodSmoke),
      f("CharacterThirsty", CharacterThirsty), f("CharacterHotSpicy", CharacterHotSpicy),
      f("CharacterSour", CharacterSour), f("CharacterSweat", CharacterSweat),
      f("CharacterBurp", CharacterBurp), f("CharacterLove", CharacterLove),
      f("CharacterDizzy", CharacterDizzy);
}

void ParticleHub::OnStart() {
  // Listens to the event that comes before the tool's scene is destroyed; ToolLoader must exist by
  // now.
  ToolLoader::Instance()->OnToolWillBeDestroyed.Add(this, &ParticleHub::OnToolDestroyed);
}

void ParticleHub::OnToolDestroyed() {
  // Goes by the scene tree, not by the fields: systems that don't lie below this object keep their
  // particles.
  for (const ParticleEffect& effect : GetAllBelow<ParticleSystem>()) effect->Clear();
}

// Without a hub, or with the effect left unset, nothing happens, so scenes may leave effects out.
void FireEffect(ParticleHub::ParticleEffect ParticleHub::*effect, Vector2 at, int count, const Color& color) {
  Ref<ParticleHub> hub = ParticleHub::Instance();
  if (!hub || !(hub.Get()->*effect)) return;
  EmitParams params;
  params.position = at;
  params.applyShapeToPosition = true;
  // White stands for no colour given, so it can't be used to tint an effect white.
  if (!(color == Color::White())) params.startColor = color;
  (hub.Get()->*effect)->Emit(params, count);
}

}  // namespace Simmerly
