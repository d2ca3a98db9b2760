#pragma once
// What a mix does to the monster. Each ingredient has a fluid that says so, and some pairs have one more; a
// mix does what its fluids do, each as strongly as there is much of it. Recipes have an effect of their own.
#include <string>
#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/Asset.h"
#include "modules/Creakhall/laboratory/LabMix.h"
#include "modules/Creakhall/laboratory/MixingValues.h"
#include "toolkit/values/MutableValue.h"

namespace Creakhall {

enum class LabHeadShape { Normal, Triangle, Square, ZigZag };
enum class LabArm { Left, Right };
enum class LabPattern { None, Random, Plain, Stripes, Dots, Checks, ZigZag };

struct LabMixRenderModification {
  bool applyColorSet = false;
  Toolkit::MutableValue colorSetChange;  // its number
  float colorSetChangeStrength = 0;
  LabPattern pattern = LabPattern::None;  // none: as it was
  engine::Ref<engine::Material> materialModification;
  std::vector<LabHeadShape> headShapes;  // one of them
  std::vector<LabArm> bigArms;
  void Fields(engine::FieldVisitor& f);
  void MixFrom(const LabMixRenderModification& mix, float strength);
};

struct TransformModification {
  std::string parts;  // a regular expression for their names
  engine::Vector3 translationModifier, rotationModifier, scaleModifier;  // no scale: as large as it was
  bool invertTranslationModifier = false;                                // the stronger, the less it moves
  std::string name, size;  // or both by their names in MixingValues
  void Fields(engine::FieldVisitor& f);
};

struct LabMixTransformModification {
  Toolkit::MutableValue overallValueModifier{1};  // by the strength
  std::vector<TransformModification> transformModifications;
  void Fields(engine::FieldVisitor& f);
  void MixFrom(const LabMixTransformModification& mix, float strength);
};

struct LabMixAttachmentsModification {
  bool applyFurModification = false;
  float furModificationStrength = 0;
  Toolkit::MutableValue furScale, furMeshIndex;
  std::string fur, furSize;  // or both by their names in MixingValues
  void Fields(engine::FieldVisitor& f);
  void MixFrom(const LabMixAttachmentsModification& mix, float strength);
};

// None leaves the choice as it was.
struct LabMixAnimationModification {
  enum class LabMonsterAnimationHitEnum {
    GeneralRandom = -2,
    None,
    GeneralA,
    GeneralB,
    GeneralC = 3,
    RightArm
  };
  enum class LabMonsterAnimationReactionEnum { GeneralRandom = -2, None, Happy, Angry, RightArm, Indiferent };
  LabMonsterAnimationHitEnum hitAnimation = LabMonsterAnimationHitEnum::None;
  LabMonsterAnimationReactionEnum reactionAnimation = LabMonsterAnimationReactionEnum::None;
  void Fields(engine::FieldVisitor& f);
  void MixFrom(const LabMixAnimationModification& mix);
};

struct LabMixResult {
  LabMixRenderModification renderingModification;
  LabMixTransformModification transformModification;
  LabMixAttachmentsModification attachmentsModification;
  LabMixAnimationModification animationModification;
  void Fields(engine::FieldVisitor& f);
  void MixFrom(const LabMixResult& mix, float strength);
};

class LabFluidData : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("labFluidComponents", labFluidComponents), f("labMixResult", labMixResult);
  }
  std::vector<LabFluidComponentType> labFluidComponents;  // all of them must be in the mix
  LabMixResult labMixResult;
};

class LabFluidSpecialMixData : public LabFluidData {
 public:
  void Fields(engine::FieldVisitor& f) override {
    LabFluidData::Fields(f);
    f("recipe", recipe), f("matchOrder", matchOrder);
  }
  bool IsMatch(const LabMix& mix) const;
  LabMix ToMix() const;
  std::vector<LabFluidComponentType> recipe;
  bool matchOrder = false;
};

class LabFluidDataHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  LabMixResult GetLabMixResult(const LabMix& mix) const;
  engine::Ref<LabFluidData> defaultFluidDataValues;
  std::vector<engine::Ref<LabFluidData>> fluids;
  std::vector<engine::Ref<LabFluidSpecialMixData>> specialMixes;  // the first that fits wins

 private:
  engine::Ref<MixingValues> mixingValues;
};

}  // namespace Creakhall
