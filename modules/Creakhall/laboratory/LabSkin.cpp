/*
 * Gives a mix its colours and pattern and blends them into a material. Draw makes a look out of a
 * modification and the look before; SetLook stores it as the goal, and Tick moves what is shown
 * towards it. Setup must come first, as it finds the renderers.
 */
#include "modules/Creakhall/laboratory/LabSkin.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

LabMixLook LabMixLook::Draw(const LabMixRenderModification& modification, RandomSource& random,
                            const LabMixLook& before) {
  // What the modification leaves alone stays as before. The colour is drawn before the pattern;
  // the other order would give other looks for the same seed.
  LabMixLook look = before;
  if (modification.applyColorSet)
    look.colorSet =
        RoundToInt(modification.colorSetChange.value(random, modification.colorSetChangeStrength));
  if (modification.pattern == LabPattern::Random)
    look.pattern = static_cast<LabPattern>(
        random.Range(static_cast<int>(LabPattern::Stripes), static_cast<int>(LabPattern::ZigZag) + 1));
  else if (modification.pattern != LabPattern::None)
    look.pattern = modification.pattern;
  return look;
}

void LabSkin::Setup(SceneObject& body) {
  for (const Ref<Renderer>& renderer : body.GetAllBelow<Renderer>(Inactive::kInclude)) {
    const Ref<Material> shared = renderer->SharedMaterial();
    if (!shared || !shared->HasProperty("_ColorSet1")) continue;
    if (!material_) material_ = shared->Copy();
    renderer->SetSharedMaterial(material_);
    renderers_.push_back(renderer);
  }
  SetLook({}, true);
}

void LabSkin::SetMaterial(const Material& material) {
  material_ = material.Copy();
  for (const Ref<Renderer>& renderer : renderers_) renderer->SetSharedMaterial(material_);
  Tick(0);
}

void LabSkin::SetLook(const LabMixLook& look, bool atOnce) {
  look_ = look;
  if (!atOnce) return;
  shown_ = look.pattern;
  opacity_ = 1;
  Tick(1);
}

// One pattern goes before the next one comes.
void LabSkin::Tick(float seconds) {
  static constexpr float kSpeed = 20;
  const std::vector<Color>& wanted = Laboratory::Here().colorSets->ColorSetToColors(look_.colorSet).colors;
  for (size_t i = 0; i < kColors; ++i) {
    colors_[i] = Lerp(colors_[i], wanted.at(i), kSpeed * seconds);
    material_->SetColor(kColorNames[i], colors_[i]);
  }
  opacity_ = MoveTowards(opacity_, shown_ == look_.pattern ? 1 : 0, kSpeed * seconds);
  // At 20 per second a pattern fades out in 0.05 s, is swapped while it can't be seen, and fades
  // in as fast.
  if (opacity_ == 0) shown_ = look_.pattern;
  const double pan = Time::Now() / 20 * material_->GetFloat("_pannerSpeed");
  // Only the fraction is kept, so a long running time costs the float no precision: 2.5 becomes
  // 0.5.
  material_->SetFloat("_PanTime", static_cast<float>(pan - std::floor(pan)));
  material_->SetFloat("_Pattern", static_cast<float>(shown_));
  material_->SetFloat("_PatternOpacity", opacity_);
}

}  // namespace Creakhall
