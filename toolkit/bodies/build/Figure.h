#pragma once
// A written figure with all that its text leaves out: mirrored parts stand there twice, eyes lie on the body,
// and pupils within their eyes.
#include <string>
#include <vector>

#include "toolkit/bodies/build/BodyPart.h"
#include "toolkit/bodies/build/Skeleton.h"

namespace Toolkit::BodyBuild {

using BodyParts = std::vector<BodyPart>;

class Figure {
 public:
  // Both throw std::invalid_argument with what is wrong.
  Figure(Skeleton skeleton, BodyParts written);
  // The parts as a shape has them: "Mouth size 0.28,0.3 by 0,0.01 ; Eye shut".
  BodyParts Shaped(const std::string& changes) const;
  // Whether they change one of a pair: "RightEye shut".
  bool NamesOneSide(const std::string& changes) const;

  const Skeleton& Bones() const { return skeleton_; }
  const BodyParts& Parts() const { return parts_; }

 private:
  void WriteBothSides(BodyParts written);
  void FindHolders();
  void FindMelted();
  BodyParts Prepared(BodyParts parts) const;

  Skeleton skeleton_;
  BodyParts written_, parts_;
};

// Whether the body is the same on both sides.
bool IsEven(const BodyParts& parts);

}  // namespace Toolkit::BodyBuild
