/*
 * Finds out what a figure has from its bones, and how big it is from its mesh. BodyPlan runs
 * FindSpine(), FindLimbs() and SortRows() in that order; FindLimbs() starts each limb with
 * LimbFrom(), joins loose parts on with Continue() and files it by its plain name. Feet and hips
 * are then averaged into the pivot. MeasureBody() builds a plan of its own, before any size is
 * known, just to tell body and head apart.
 */
#include "toolkit/bodies/motion/BodyPlan.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Text.h"

namespace Toolkit {

using namespace engine;

std::string PlainBoneName(std::string name) {
  // The order matters: an ending goes with all that follows it, then the side in front, then
  // numbers, then a capital R or L after a small letter. "RightArm3" becomes "Arm3", "Arm", "arm";
  // "legR2" becomes "legR", "leg".
  for (const char* end : {"_JNT", "_GEO", "_jnt", "Bone"})
    if (size_t at = name.find(end); at != std::string::npos && at > 0) name.resize(at);
  for (std::string_view start : {"Right", "Left", "r_", "l_"})
    if (name.starts_with(start)) name.erase(0, start.size());
  for (std::string_view end : {"_r", "_l"})
    if (name.ends_with(end)) name.resize(name.size() - end.size());
  while (!name.empty() && (std::isdigit(name.back()) || name.back() == '_')) name.pop_back();
  bool sided =
      name.size() > 1 && std::islower(name[name.size() - 2]) && (name.back() == 'R' || name.back() == 'L');
  if (sided) name.pop_back();
  return ToLower(name);
}

static bool IsOneOf(const std::string& name, std::initializer_list<std::string_view> names) {
  return std::find(names.begin(), names.end(), name) != names.end();
}

BodyPlan::BodyPlan(const Skeleton& bones, const BodySize& measured) : skeleton(bones), size(measured) {
  FindSpine();
  FindLimbs();
  SortRows();
  Vector3 feet;
  float hips = 0;
  for (const Limb& limb : legs) {
    feet += limb.joints.back() / static_cast<float>(legs.size());
    hips += limb.joints[0].y / static_cast<float>(legs.size());
    leg = std::max(limb.length, limb.joints.size() < 2 ? 0.12f * size.height : 0.0f);
  }
  if (legs.empty()) feet = {0, 0, At(0).z};
  flat = legs.empty() && !tails.empty() && tails[0].Way().z < -0.2f * size.height;
  pivot = {0, legs.empty() ? 0 : std::max(hips - At(0).y, 0.0f), feet.z - At(0).z};
}

Vector3 BodyPlan::Offset(int bone) const { return Parent(bone) < 0 ? At(bone) : At(bone) - At(Parent(bone)); }

std::string BodyPlan::Path(int bone) const {
  const std::string& name = skeleton.Bones()[bone].name;
  return Parent(bone) < 0 ? name : Path(Parent(bone)) + "/" + name;
}

bool BodyPlan::Stands(const Limb& limb) const {
  // Paws are copies of legs in another list, so limbs are matched by their bones.
  return std::any_of(legs.begin(), legs.end(), [&](const Limb& other) { return other.bones == limb.bones; });
}

void BodyPlan::FindSpine() {
  const std::vector<Skeleton::Bone>& bones = skeleton.Bones();
  for (int i = 0; i < static_cast<int>(bones.size()) && head < 0; ++i)
    if (PlainBoneName(bones[i].name) == "head") head = i;
  // Climbs from the head and stops before bone 0, the body, hence the reversing below. Without a
  // head both lists stay empty.
  for (int i = head < 0 ? -1 : Parent(head); i > 0; i = Parent(i))
    (PlainBoneName(bones[i].name).starts_with("neck") ? neck : spine).push_back(i);
  std::reverse(spine.begin(), spine.end());
  std::reverse(neck.begin(), neck.end());
}

Limb BodyPlan::LimbFrom(int bone) const {
  const Skeleton::Bone& first = skeleton.Bones()[bone];
  Limb limb;
  limb.parent = first.parent;
  limb.right = first.at.x > 0;
  limb.bones = {bone};
  limb.joints = {first.at};
  if (first.chain >= 0) {
    limb.bones = skeleton.Chains()[first.chain].bones;
    limb.joints = skeleton.Chains()[first.chain].joints;
  }
  return limb;
}

// A knee that is written as a bone of its own belongs to its leg. So does a foot or hand.
void BodyPlan::Continue(Limb& limb) const {
  const std::vector<Skeleton::Bone>& bones = skeleton.Bones();
  for (int i = 0; i < static_cast<int>(bones.size()); ++i) {
    if (bones[i].parent != limb.bones.back() || bones[i].link > 0) continue;
    std::string name = PlainBoneName(bones[i].name);
    if (IsOneOf(name, {"foot", "hand"})) limb.end = i;
    if (name != "knee" || limb.joints.size() > 1 || bones[i].chain < 0) continue;
    // A thigh of one joint joins a knee chain of two bones and three joints: three bones, four
    // joints. The last bone then becomes the end, which leaves two and three, still one joint more
    // than bones.
    Limb lower = LimbFrom(i);
    limb.bones.insert(limb.bones.end(), lower.bones.begin(), lower.bones.end());
    limb.joints.insert(limb.joints.end(), lower.joints.begin(), lower.joints.end());
    if (lower.bones.size() > 1) {  // its last link is the foot
      limb.end = limb.bones.back();
      limb.bones.pop_back();
      limb.joints.pop_back();
    }
    break;
  }
  for (size_t i = 1; i < limb.joints.size(); ++i) limb.length += Distance(limb.joints[i], limb.joints[i - 1]);
}

void BodyPlan::FindLimbs() {
  const std::vector<Skeleton::Bone>& bones = skeleton.Bones();
  for (int i = 0; i < static_cast<int>(bones.size()); ++i) {
    if (bones[i].link > 0) continue;
    std::string name = PlainBoneName(bones[i].name);
    Limb limb = LimbFrom(i);
    Continue(limb);
    // A side limb that ends above a fifth of the height, 0.4 of 2, does not reach the floor and is
    // an arm.
    bool raised = name == "side" && limb.joints.back().y > 0.2f * size.height;
    if (IsOneOf(name, {"arm", "wing", "fin"}) || raised) {
      arms.push_back(limb);
    } else if (IsOneOf(name, {"leg", "hind", "back", "side", "front"})) {
      limb.front = name == "front";
      legs.push_back(limb);
    } else if (name == "tail") {
      tails.push_back(limb);
    } else if (IsOneOf(name, {"ear", "leaf", "tuft", "crest", "stalk", "sprout", "aerial", "hair", "horn",
                              "puff", "petal", "crown", "earroot"})) {
      ears.push_back(limb);
    }
  }
  // Only a figure with no arms gets its front legs as paws; they then stand in both lists.
  if (!arms.empty()) return;
  std::copy_if(legs.begin(), legs.end(), std::back_inserter(arms),
               [](const Limb& limb) { return limb.front; });
  paws = !arms.empty();
}

void BodyPlan::SortRows() {
  // A row counts the limbs of the same side that are higher, or for legs farther ahead. Right feet
  // at z 0.5, 0 and -0.5 get rows 0, 1 and 2; nearly equal ones share a row.
  for (Limb& limb : arms)
    for (const Limb& other : arms)
      limb.row += limb.right == other.right && other.joints[0].y > limb.joints[0].y + 1e-4f;
  for (Limb& limb : legs)
    for (const Limb& other : legs)
      limb.row += limb.right == other.right && other.joints.back().z > limb.joints.back().z + 1e-4f;
}

BodySize MeasureBody(const Skeleton& skeleton, const MeshLists& mesh, const Vector3& mouth) {
  BodySize size;
  // Its size still holds defaults, so only the spine, the head and the parents may be read from
  // it.
  BodyPlan plan(skeleton, size);
  size.mouth = mouth;
  size.height = mesh.BoundsOfPositions().Max().y;
  if (size.height <= 0) size.height = 2;
  size.room = 1e9f;
  size.nose = {0, 0, -1e9f};
  auto isBody = [&](int bone) {
    return bone == 0 || std::find(plan.spine.begin(), plan.spine.end(), bone) != plan.spine.end();
  };
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    const Vector3& place = mesh.positions[i];
    float ofBody = 0;
    for (int k = 0; k < 4; ++k) {
      int bone = mesh.boneWeights[i].bone[k];
      float weight = mesh.boneWeights[i].weight[k];
      if (isBody(bone)) ofBody += weight;
      // Bones right under the head count as head too, and a vertex must hang on one such bone by
      // more than 0.75.
      bool ofHead = plan.head >= 0 && (bone == plan.head || plan.Parent(bone) == plan.head);
      if (weight > 0.75f && ofHead && place.z > size.nose.z) size.nose = place;
    }
    // The lowest vertex that is mostly body or spine sets the room; with none, the clamp below
    // makes it 1.
    if (ofBody > 0.75f) size.room = std::min(size.room, place.y);
  }
  size.room = Clamp(size.room, 0.0f, 1.0f);
  return size;
}

}  // namespace Toolkit
