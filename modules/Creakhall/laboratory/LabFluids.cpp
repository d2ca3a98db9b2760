/*
 * Merges the effects of everything in a mix into one LabMixResult. GetLabMixResult starts from the
 * default fluid, then adds either the first recipe that fits, at strength 1, or the fluids whose
 * components are all present, each at the share those have in the mix. The MixFrom methods decide
 * how two results meet: single choices are replaced by the later one and lists grow, so the order
 * of the fluids matters. OnLoaded passes the stored results through mixingValues beforehand,
 * because GetLabMixResult reads them as they are.
 */
#include "modules/Creakhall/laboratory/LabFluids.h"

#include <algorithm>

using namespace engine;

namespace Creakhall {

// --- Modifications

void LabMixRenderModification::Fields(FieldVisitor& f) {
  f("applyColorSet", applyColorSet), f("colorSetChange", colorSetChange), f("pattern", pattern);
  f("materialModification", materialModification), f("headShapes", headShapes), f("bigArms", bigArms);
}

void LabMixRenderModification::MixFrom(const LabMixRenderModification& mix, float strength) {
  if (mix.applyColorSet) {
    applyColorSet = true;
    colorSetChange = mix.colorSetChange;
    colorSetChangeStrength = strength;
  }
  if (mix.pattern != LabPattern::None) pattern = mix.pattern;
  if (mix.materialModification) materialModification = mix.materialModification;
  // The list stays sorted, so a shape later picked by its index doesn't depend on the order of the
  // fluids: Square put into {Normal, ZigZag} gives {Normal, Square, ZigZag}.
  for (LabHeadShape shape : mix.headShapes)  // in their order, and each once
    if (std::ranges::find(headShapes, shape) == headShapes.end())
      headShapes.insert(std::ranges::upper_bound(headShapes, shape), shape);
  bigArms.insert(bigArms.end(), mix.bigArms.begin(), mix.bigArms.end());
}

void TransformModification::Fields(FieldVisitor& f) {
  f("parts", parts), f("translationModifier", translationModifier), f("rotationModifier", rotationModifier);
  f("scaleModifier", scaleModifier), f("invertTranslationModifier", invertTranslationModifier);
  f("name", name), f("size", size);
}

void LabMixTransformModification::Fields(FieldVisitor& f) {
  f("overallValueModifier", overallValueModifier), f("transformModifications", transformModifications);
}

void LabMixTransformModification::MixFrom(const LabMixTransformModification& mix, float strength) {
  float much = mix.overallValueModifier.Evaluate(strength, 0.5f);
  // A value of exactly 0 counts as 1, so sizes and moves come through unchanged instead of being
  // multiplied away. An inverted move gets the remainder: 0.4 leaves 0.6 of it, and 1 leaves
  // nothing.
  if (much == 0) much = 1;
  for (TransformModification one : mix.transformModifications) {
    one.scaleModifier = one.scaleModifier * much;
    one.translationModifier = one.translationModifier * (one.invertTranslationModifier ? 1 - much : much);
    transformModifications.push_back(one);
  }
}

void LabMixAttachmentsModification::Fields(FieldVisitor& f) {
  f("applyFurModification", applyFurModification), f("furScale", furScale), f("furMeshIndex", furMeshIndex);
  f("fur", fur), f("furSize", furSize);
}

void LabMixAttachmentsModification::MixFrom(const LabMixAttachmentsModification& mix, float strength) {
  if (!mix.applyFurModification) return;
  *this = mix;
  // Must follow the copy, which replaces every field and so brings the strength stored in the mix
  // along.
  furModificationStrength = strength;
}

void LabMixAnimationModification::Fields(FieldVisitor& f) {
  f("hitAnimation", hitAnimation), f("reactionAnimation", reactionAnimation);
}

void LabMixAnimationModification::MixFrom(const LabMixAnimationModification& mix) {
  if (mix.hitAnimation != LabMonsterAnimationHitEnum::None) hitAnimation = mix.hitAnimation;
  if (mix.reactionAnimation != LabMonsterAnimationReactionEnum::None)
    reactionAnimation = mix.reactionAnimation;
}

void LabMixResult::Fields(FieldVisitor& f) {
  f("look", renderingModification), f("body", transformModification), f("fur", attachmentsModification);
  f("mood", animationModification);
}

void LabMixResult::MixFrom(const LabMixResult& mix, float strength) {
  renderingModification.MixFrom(mix.renderingModification, strength);
  transformModification.MixFrom(mix.transformModification, strength);
  attachmentsModification.MixFrom(mix.attachmentsModification, strength);
  animationModification.MixFrom(mix.animationModification);
}

// --- Fluids

bool LabFluidSpecialMixData::IsMatch(const LabMix& mix) const {
  const std::vector<LabFluidComponentType>& components = mix.Components();
  // Either way the lengths and the count of each component must agree: Pink, Pink, Salt doesn't
  // fit Pink, Salt, Salt even when order is ignored.
  return matchOrder ? std::ranges::equal(components, recipe)
                    : std::ranges::is_permutation(components, recipe);
}

LabMix LabFluidSpecialMixData::ToMix() const {
  LabMix mix;
  // Add keeps the last five, so a longer recipe would lose its first components here.
  for (LabFluidComponentType component : recipe) mix.Add(component);
  return mix;
}

void LabFluidDataHub::Fields(FieldVisitor& f) {
  f("defaultFluidDataValues", defaultFluidDataValues), f("fluids", fluids), f("specialMixes", specialMixes);
  f("mixingValues", mixingValues);
}

void LabFluidDataHub::OnLoaded() {
  if (!mixingValues) return;
  if (defaultFluidDataValues) mixingValues->PutInto(defaultFluidDataValues->labMixResult);
  for (const Ref<LabFluidData>& fluid : fluids) mixingValues->PutInto(fluid->labMixResult);
  for (const Ref<LabFluidSpecialMixData>& special : specialMixes)
    mixingValues->PutInto(special->labMixResult);
}

LabMixResult LabFluidDataHub::GetLabMixResult(const LabMix& mix) const {
  LabMixResult result;
  if (defaultFluidDataValues) result.MixFrom(defaultFluidDataValues->labMixResult, 0);
  // A recipe returns at once: the fluids of its ingredients add nothing, and only the default lies
  // beneath it.
  for (const Ref<LabFluidSpecialMixData>& special : specialMixes)
    if (special->IsMatch(mix)) return result.MixFrom(special->labMixResult, 1), result;
  // Strengths are shares of five places. Pink, Pink, Yellow applies a Pink fluid at 0.4, a Yellow
  // one at 0.2 and a fluid that needs both at 0.6.
  for (const Ref<LabFluidData>& fluid : fluids) {
    float strength = 0;
    bool isThere = true;
    for (LabFluidComponentType component : fluid->labFluidComponents) {
      strength += mix.AmountOf(component);
      isThere = isThere && mix.AmountOf(component) > 0;
    }
    if (isThere) result.MixFrom(fluid->labMixResult, strength);
  }
  return result;
}

}  // namespace Creakhall
