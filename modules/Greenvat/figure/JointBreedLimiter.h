#pragma once
// Keeps the joints of a bred plant near enough to how its species has them.
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/plants/BreedConstraints.h"

namespace Greenvat {

// All below the root, in depth, whose names match the regular expression; the root only where it is wanted.
std::vector<engine::SceneObject*> JointsNamed(engine::SceneObject& root, const std::string& name,
                                              bool withRoot);

struct JointBreedLimitInfo {
  JointBreedLimitInfo() = default;
  JointBreedLimitInfo(engine::SceneObject& joint, engine::SceneObject* asHighAs,
                      engine::SceneObject* asLowAs);
  engine::Vector3 LimitPosition(const engine::Vector3& newLocalPos) const;
  engine::Quaternion LimitRotation(const engine::Quaternion& newLocalRot) const;
  engine::Vector3 LimitScale(const engine::Vector3& newLocalScale) const;
  void ApplyLimit() const;

  engine::SceneObject* transform = nullptr;  // none: nothing is limited
  engine::SceneObject *asHighAsTransform = nullptr, *asLowAsTransform = nullptr;
  JointConstraintLimiter limits;
  engine::Vector3 originalLocalPosition, originalLocalRotation, originalLocalScale;
};

class JointBreedLimiter {
 public:
  JointBreedLimiter(engine::SceneObject& plant, const BreedConstraintsLimiterBlueprint* blueprint);
  const JointBreedLimitInfo& GetTransformLimitInfo(const engine::SceneObject& joint) const;
  void ApplyLimits() const;

 private:
  std::vector<JointBreedLimitInfo> infos_;
  JointBreedLimitInfo emptyBreedInfo_;
};

}  // namespace Greenvat
