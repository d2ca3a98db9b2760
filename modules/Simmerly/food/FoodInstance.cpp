#include "modules/Simmerly/food/FoodInstance.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Simmerly {

const Ref<Material>& FoodBlueprint::GetMaterial() {
  if (!material_) {
    material_ = MakeAsset<Material>("Flat");
    material_->SetMainTexture(Texture->texture);
  }
  return material_;
}

// What is fried through isn't baked any more, and the reverse. Hot oil takes the water out again. Water warms
// slowly.
void FoodInstance::ApplyToolEffect(float amount, ToolEffect effect) {
  float* const levels[] = {&Fryed, &Boiled, &Baked, &DeepFryed};
  float& cooked = *levels[static_cast<size_t>(effect)];
  cooked = Clamp01(cooked + amount);
  if (effect == ToolEffect::FRYING && Fryed >= 1) Baked = 0;
  if (effect == ToolEffect::BAKEING && Baked >= 1) Fryed = 0;
  if (effect == ToolEffect::DEEP_FRYING) Boiled = Clamp01(Boiled - amount);
  Heat = effect == ToolEffect::BOILING ? Clamp01(Heat + Time::DeltaTime()) : 1;
}

void FoodInstance::AddSpiceTaste(SpiceTaste taste, float amount) {
  float& level = Spices[static_cast<size_t>(taste)];
  level = Clamp01(level + amount);
}

Color FoodInstance::Tint() const {
  constexpr Color kBoiled{0.86f, 0.84f, 0.76f, 1}, kBaked{0.93f, 0.72f, 0.45f, 1},
      kDeepFryed{0.95f, 0.68f, 0.3f, 1};
  Color color = Lerp(Color::White(), OriginBlueprint->FryedColor, Fryed);
  color = Lerp(color, kBaked, Baked);
  return Lerp(Lerp(color, kBoiled, Boiled), kDeepFryed, DeepFryed);
}

}  // namespace Simmerly
