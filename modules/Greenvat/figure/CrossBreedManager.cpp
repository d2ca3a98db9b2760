/*
 * Turns the attributes of a bred plant into shifts, turns and sizes of its joints, and into its
 * gait and speed. A limiter is made first, while the joints still stand as the figure has them,
 * because it takes that pose for the rest. SetupBreedJoints then changes one joint after another
 * through it, and a last pass of the limits settles what later changes have upset. Chance comes
 * from one generator seeded with the plant's id, so the order of draws is part of how a plant
 * looks.
 */
#include "modules/Greenvat/figure/CrossBreedManager.h"

#include <algorithm>
#include <cmath>

#include "modules/Greenvat/pots/PottedPlantSegment.h"

using namespace engine;

namespace Greenvat {

static float Padded(RandomSource& random) {
  return Lerp(CrossBreedManager::RANDOM_PADDING_START, 1, random.Value());
}

static Vector3 ComputeAffectance(const Vector3& most, float influence, bool signBasedOnInfluence,
                                 RandomSource& random) {
  // Three draws in a fixed order: as arguments of the constructor they could be evaluated in any
  // order, and the same plant could differ between builds.
  const float x = Padded(random), y = Padded(random), z = Padded(random);
  const Vector3 result(most.x * x, most.y * y, most.z * z);
  // A negative influence ends as 0 here, so it moves nothing; below, -0.5 moves half as far the
  // other way.
  if (!signBasedOnInfluence) return result * Clamp01(influence);
  return result * ((influence >= 0 ? 1.0f : -1.0f) * Clamp01(std::abs(influence)));
}

static Vector3 Over(const Vector3& a, const Vector3& b) { return {a.x / b.x, a.y / b.y, a.z / b.z}; }

static Vector3 ScaleShare(const JointConstraintContainer& constraint, float factor, float strength,
                          RandomSource& random) {
  // The strength counts in grown and the factor again in size, so weak influences hardly show:
  // with a modifier of 0.6 and a factor of -0.5, grown is 0.8 and size 0.9 at the least.
  const float modifier = factor < 0 ? constraint.minScaleModifier : constraint.maxScaleModifier,
              grown = 1 + (modifier - 1) * strength,
              size = 1 + (grown - 1) * Clamp01(std::abs(factor) * Padded(random));
  const Vector3 &low = constraint.minScaleAxisAffectance, &high = constraint.maxScaleAxisAffectance;
  // Mirrored, each side has its own axes, which grow away from 1; otherwise the factor runs from
  // low at -1 through the middle at 0 to high at 1.
  if (constraint.mirrorInfluence) return Lerp(Vector3(1, 1, 1), factor < 0 ? low : high, strength) * size;
  return Lerp(low, high, Clamp01(0.5f * factor + 0.5f)) * size;
}

// The top of a potted plant is the plant itself, whose joints have grown already. Its head must not cover
// the one in the next pot.
static float SizeOfTop(const SceneObject& plant) {
  static constexpr float kMost = 1.1f;
  const Ref<SceneObject> head = plant.FindBelow("head_jnt_anim");
  const float grown = head ? head->LossyScale().x / plant.LossyScale().x : 1;
  // A head grown 2.2 times makes the top half as large; one up to 1.1 leaves it as it is.
  return std::min(1.0f, kMost / grown);
}

// What hangs on the joint stays as large, and where it was.
static void KeepChildren(SceneObject& joint, const Vector3& way, const Vector3& smaller, bool isAlga) {
  SceneObject* holder = &joint;
  // Of a phys joint whose first child is an anim one, the children of that inner one are kept,
  // while the inner one itself changes with the joint.
  if (joint.ChildCount() && joint.Name().find("phys") != std::string::npos &&
      joint.Child(0).Name().find("anim") != std::string::npos)
    holder = &joint.Child(0);
  for (SceneObject* child : holder->Children()) {
    if (isAlga && (child->Name().starts_with("branch_") || child->Name().starts_with("blob_"))) continue;
    child->SetLocalScale(Scale(child->LocalScale(), smaller));
    child->SetPosition(child->Position() + way);
  }
}

void CrossBreedManager::SetupBreedJoints(SceneObject& root, const PlantSaveData& data,
                                         const std::vector<AttributeModificationInfo>& infos,
                                         const JointBreedLimiter& limiter, bool isAlga, int influenceMask,
                                         int extraSeed) {
  // Each change of a joint takes one seed from here for a generator of its own. Reordering the
  // infos, or the joints that match, hands out other seeds and gives existing plants another look.
  RandomSource seeds(static_cast<uint64_t>(data.id + extraSeed));
  for (const AttributeModificationInfo& info : infos) {
    const float factor = data.breedAttributes[info.influence];
    if (!(influenceMask >> static_cast<int>(info.influence) & 1) || factor == 0) continue;
    const float strength = std::min(std::abs(factor), 1.0f);
    for (const JointModicationInfo& change : info.constraints)
      for (SceneObject* joint : JointsNamed(root, change.jointName, true)) {
        const JointBreedLimitInfo& limit = limiter.GetTransformLimitInfo(*joint);
        const JointConstraintContainer& constraint = change.constraint;
        RandomSource random(static_cast<uint64_t>(seeds.Range(0, 1 << 30)));
        // Taken from the joint as it is now, not at rest: several changes of one joint add up, and
        // only the limits hold them near the rest.
        const Vector3 before = joint->LocalPosition(), scaleBefore = joint->LocalScale();
        const Vector3 offset = ComputeAffectance(constraint.offsetConstraints,
                                                 constraint.mirrorInfluence ? std::abs(factor) : factor,
                                                 constraint.offsetSignBasedOnInfluenceSign, random);
        const Vector3 turn =
            ComputeAffectance(constraint.rotationConstraints, std::abs(factor), false, random);
        joint->SetLocalPosition(limit.LimitPosition(before + offset));
        joint->SetLocalRotation(limit.LimitRotation(joint->LocalRotation() * Quaternion::Euler(turn)));
        const Vector3 scale =
            limit.LimitScale(Scale(scaleBefore, ScaleShare(constraint, factor, strength, random)));
        joint->SetLocalScale(scale);
        if (!change.counterModification || !joint->Parent()) continue;
        // The parent turns the old local place into where the joint was in the world. If the joint
        // grew from 1 to 1.25, its children are scaled by 0.8.
        KeepChildren(*joint, joint->Parent()->TransformPoint(before) - joint->Position(),
                     Over(scaleBefore, scale), isAlga);
      }
  }
}

void CrossBreedManager::LoadBreedJoints(SceneObject& plant, const PlantBlueprint& species,
                                        const PlantSaveData& data, int influenceMask) {
  const JointBreedLimiter limiter(plant, species.breedConstraintLimiter.Get());
  const bool isAlga = species.FigureName().starts_with("Algae");
  SetupBreedJoints(plant, data, species.breedConstraints.attributeModificables, limiter, isAlga,
                   kEveryInfluence);
  if (species.sharedBreedConstraints)
    SetupBreedJoints(plant, data, species.sharedBreedConstraints->breedConstraints.attributeModificables,
                     limiter, isAlga, influenceMask);
  limiter.ApplyLimits();
}

void CrossBreedManager::LoadPottedPlantBreedData(PottedPlantSegment& segment, int segmentCount,
                                                 const PlantSaveData& data, const PlantBlueprint& species) {
  static constexpr float kLeast = 0.8f, kMost = 1.5f;
  if (!data.isCrossBred || !species.sharedBreedConstraints) return;
  const JointBreedLimiter limiter(segment.Look(), species.breedConstraintLimiter.Get());
  // The piece's number is added to the id, so pieces of one plant draw differently: id 100 and
  // piece 2 give the seed 102.
  SetupBreedJoints(segment.Look(), data,
                   species.sharedBreedConstraints->breedConstraints.attributeModificables, limiter, false,
                   kEveryInfluence, segmentCount);
  float size = GetSizeChangeBasedOnInfluenceType(data, InfluenceType::Size);
  if (segmentCount == 0 && species.FigureName().starts_with("Fern")) {
    // The head's growth is taken off the children again, so they grow by size alone: 1.2 and 1.25
    // make the piece 1.5 and its children 1.2.
    const float head = GetSizeChangeBasedOnInfluenceType(data, InfluenceType::HeadSize);
    size *= head;
    for (SceneObject* joint : segment.Look().Children()) joint->SetLocalScale(joint->LocalScale() / head);
  }
  for (const auto& point : segment.AttachmentPoints())
    if (auto* mouth = point->GetAccessory<MouthAccessory>()) mouth->SetSize(data.breedAttributes.mouthSize);
  segment.MultiplyScale(segmentCount == 1 ? SizeOfTop(segment.Look()) : Clamp(size, kLeast, kMost));
  limiter.ApplyLimits();
}

// The limiter takes the pose of this moment for the rest, so offsets and turns pass as they are;
// joints move only where a partner's height demands it.
void CrossBreedManager::ApplyLimits(SceneObject& plant, const PlantBlueprint& species) {
  JointBreedLimiter(plant, species.breedConstraintLimiter.Get()).ApplyLimits();
}

void CrossBreedManager::SetupBreedCurves(CharacterCurveCombiner& combiner, const PlantHub& hub,
                                         const PlantSaveData& data, bool isSeedling) {
  int32_t donor = data.breedAttributes.plantIdCurves;
  // Without a donor a seedling takes its own base type, while a grown plant leaves the combiner
  // untouched.
  if (isSeedling && !donor) donor = data.baseType;
  if (!donor) return;
  combiner.SetOverrideCurves(hub.CurvesOf(hub.BlueprintOf(donor)));
  static constexpr int32_t kCoconut = 26;  // keeps more of its own gait
  combiner.value =
      isSeedling ? 0 : data.breedAttributes.curveCombineValue * (data.baseType == kCoconut ? 0.5f : 1);
  combiner.combineMode = CharacterCurveCombiner::CombineModeEnum::Blend;
}

float CrossBreedManager::SpeedBoost(const PlantSaveData& data) {
  // Speeds of -1, 0 and 1 give 0.5, 1 and 1.5; beyond that it stays at the ends.
  return data.isCrossBred ? 0.5f + Clamp01(0.5f * data.breedAttributes.walkingSpeed + 0.5f) : 1;
}

float CrossBreedManager::GetSizeChangeBasedOnInfluenceType(const PlantSaveData& data, InfluenceType type,
                                                           float min, float max) {
  const float factor = data.breedAttributes[type], least = min < 0 ? 0.8f : min;
  if (factor < 1) return least + (1 - least) * Clamp01(factor + 1);
  return 1 + (max < 0 ? 0.5f : max - 1) * Clamp01(factor);
}

}  // namespace Greenvat
