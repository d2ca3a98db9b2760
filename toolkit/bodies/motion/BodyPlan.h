#pragma once
// What a figure has, found by the names of its bones: legs, arms or paws, tails, ears. Motions move these.
#include <string>
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/Skeleton.h"

namespace Toolkit {

using BodyBuild::Skeleton;

// Measured once, when the figure is made.
struct BodySize {
  float height = 2;
  float room = 0;               // under the belly
  engine::Vector3 nose, mouth;  // what the head has farthest ahead, and the face's front at its mouth
};

struct Limb {
  std::vector<int> bones;               // along the chain
  std::vector<engine::Vector3> joints;  // one more than bones; a single one is a foot without a leg
  int end = -1;                         // a foot or hand of its own
  int parent = -1;
  bool right = false, front = false;
  int row = 0;  // from the front, of those on one side
  float length = 0;

  float Side() const { return right ? 1.0f : -1.0f; }
  engine::Vector3 Way() const { return joints.back() - joints[0]; }
};

class BodyPlan {
 public:
  BodyPlan(const Skeleton& skeleton, const BodySize& size);

  const Skeleton& skeleton;
  BodySize size;
  int head = -1;
  std::vector<int> spine, neck;  // between the body, which is the first bone, and the head
  std::vector<Limb> legs, arms, tails, ears;
  bool paws = false;      // the arms are front legs
  bool flat = false;      // lies already, as a fish does
  float leg = 0.3f;       // how long they are
  engine::Vector3 pivot;  // the hips, from the body's bone

  engine::Vector3 At(int bone) const { return skeleton.Bones()[bone].at; }
  int Parent(int bone) const { return skeleton.Bones()[bone].parent; }
  engine::Vector3 Offset(int bone) const;  // from its parent
  std::string Path(int bone) const;
  bool Stands(const Limb& limb) const;

 private:
  void FindSpine();
  void FindLimbs();
  Limb LimbFrom(int bone) const;
  void Continue(Limb& limb) const;
  void SortRows();
};

// Needs the mouth only of its parts.
BodySize MeasureBody(const Skeleton& skeleton, const engine::MeshLists& mesh, const engine::Vector3& mouth);

// "r_earRoot_JNT2" is an "earroot", "RightArm3" an "arm".
std::string PlainBoneName(std::string name);

}  // namespace Toolkit
