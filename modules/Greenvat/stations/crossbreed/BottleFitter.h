#pragma once
// Who is too large for a bottle is bent to fit: joints move, turn and shrink the nearer they are to its rim.
#include <string>
#include <vector>

#include "modules/Greenvat/game/UpdateManager.h"

namespace Greenvat {

enum class BottleTargetEnum { Both, Left, Right, None };

// A bottle.
class CrossBreedContainer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetTopMaskEnabled(bool enabled) const;
  engine::Ref<engine::SceneObject> topOfContainerPivot, topOfContainerMask;  // its rim, and what hides it
  BottleTargetEnum bottleType = BottleTargetEnum::None;
  bool affectLegs = true;
};

// What happens to the joints of one name.
class BottleFixedTransform {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f);
  void Setup(engine::SceneObject& plant);
  void SetUnaffectedTransforms(const std::vector<engine::SceneObject*>& joints);
  void Resolve(const Vector3& rim) const;
  bool AppliesTo(BottleTargetEnum bottle) const {
    return bottleTarget == BottleTargetEnum::Both || bottleTarget == bottle;
  }

 private:
  struct BottleFixTransInfo {
    engine::SceneObject* transform;
    float sign;  // of its side
    Vector3 originalLocalPosition, originalLocalScale, originalLocalRotation;
    bool applyCorrection = true;
  };
  std::string jointInfo;  // a regular expression
  float toPivotOffset = 0, maxDistanceLerp = 1.5f;
  bool useTransformSign = false;
  BottleTargetEnum bottleTarget = BottleTargetEnum::None;
  Vector3 maxTranslationCorrection, maxScaleCorrection{1, 1, 1}, maxRotationCorrection;
  std::vector<BottleFixTransInfo> trans_;
};

// What a species needs.
struct BottleFit {
  std::vector<int32_t> types;
  bool useTopBottleMask = true;
  std::vector<BottleFixedTransform> fixedTransforms;
  void Fields(engine::FieldVisitor& f);
};

class BottleFitter : public UpdateManagedBehaviour, public ILateTickable {
 public:
  void Fit(const BottleFit& fit, const CrossBreedContainer& bottle);
  void LateTick() override;

 private:
  const CrossBreedContainer* bottle_ = nullptr;
  std::vector<BottleFixedTransform> fixedTransforms;
};

}  // namespace Greenvat
