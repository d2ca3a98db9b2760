#pragma once
// What an attribute of a bred plant does to the joints of its figure, and how far these may go.
#include <string>
#include <vector>

#include "engine/scene/Asset.h"
#include "modules/Greenvat/plants/BreedAttributes.h"

namespace Greenvat {

struct JointConstraintContainer {
  bool offsetSignBasedOnInfluenceSign = false, mirrorInfluence = false;
  engine::Vector3 offsetConstraints, rotationConstraints;  // at most; degrees
  float minScaleModifier = 1, maxScaleModifier = 1;        // at an attribute of -1, and of 1
  engine::Vector3 minScaleAxisAffectance{1, 1, 1}, maxScaleAxisAffectance{1, 1, 1};
  void Fields(engine::FieldVisitor& f);
};

struct JointModicationInfo {
  std::string jointName;             // a regular expression
  bool counterModification = false;  // what hangs on the joint keeps its size and place
  JointConstraintContainer constraint;
  void Fields(engine::FieldVisitor& f) {
    f("jointName", jointName), f("counterModification", counterModification), f("constraint", constraint);
  }
};

struct AttributeModificationInfo {
  InfluenceType influence = InfluenceType::Size;
  std::vector<JointModicationInfo> constraints;
  void Fields(engine::FieldVisitor& f) { f("influence", influence), f("constraints", constraints); }
};

struct BreedConstraintsContainer {
  std::vector<AttributeModificationInfo> attributeModificables;
  const AttributeModificationInfo* GetAttributeModificationOfType(InfluenceType type) const;
  void Fields(engine::FieldVisitor& f) { f("attributeModificables", attributeModificables); }
};

struct JointConstraintLimiter {
  std::string jointName;
  engine::Vector3 offsetLimits{20, 20, 20}, rotationLimits{360, 360, 360};  // from rest
  engine::Vector2 scaleLimits{0.2f, 2};                                     // least and most
  std::string atLeastAsHighAsJointName, atLeastAsLowAsJointName;
  void EncapsulateLimits(const JointConstraintLimiter& other);
  void Fields(engine::FieldVisitor& f);
};

class BreedConstraintsBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("breedConstraints", breedConstraints); }
  BreedConstraintsContainer breedConstraints;
};

class BreedConstraintsLimiterBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("jointLimiters", jointLimiters), f("excludedEyes", excludedEyes), f("excludedMouths", excludedMouths),
        f("excludedAccessories", excludedAccessories);
  }
  std::vector<JointConstraintLimiter> jointLimiters;
  std::vector<int32_t> excludedEyes, excludedMouths, excludedAccessories;  // that it can't inherit
};

}  // namespace Greenvat
