/*
 * Finds the joints that a species' blueprint limits, remembers how they stand at that moment, and
 * brings later changes back into range. The constructor must therefore run before the joints are
 * changed. Callers either pass new values through the info of a joint, or let ApplyLimits correct
 * what the joints have by then; joints without limits share one empty info, which returns values
 * as they came.
 */
#include "modules/Greenvat/figure/JointBreedLimiter.h"

#include <algorithm>
#include <cmath>
#include <regex>

using namespace engine;

namespace Greenvat {

static void Collect(SceneObject& object, const std::regex& name, bool isIncluded,
                    std::vector<SceneObject*>& found) {
  // A search, not a full match: leaf also finds leaf_01. The flag can leave out only the root, as
  // the children are called with true.
  if (isIncluded && std::regex_search(object.Name(), name)) found.push_back(&object);
  for (SceneObject* child : object.Children()) Collect(*child, name, true, found);
}

std::vector<SceneObject*> JointsNamed(SceneObject& root, const std::string& name, bool withRoot) {
  std::vector<SceneObject*> found;
  Collect(root, std::regex(name), withRoot, found);
  return found;
}

JointBreedLimitInfo::JointBreedLimitInfo(SceneObject& joint, SceneObject* asHighAs, SceneObject* asLowAs)
    : transform(&joint),
      asHighAsTransform(asHighAs),
      asLowAsTransform(asLowAs),
      originalLocalPosition(joint.LocalPosition()),
      originalLocalRotation(joint.LocalEulerAngles()),
      originalLocalScale(joint.LocalScale()) {}

static float Near(float value, float rest, float most) { return Clamp(value, rest - most, rest + most); }

Vector3 JointBreedLimitInfo::LimitPosition(const Vector3& p) const {
  if (!transform) return p;
  const Vector3 &rest = originalLocalPosition, &most = limits.offsetLimits;
  const Vector3 limited(Near(p.x, rest.x, most.x), Near(p.y, rest.y, most.y), Near(p.z, rest.z, most.z));
  const SceneObject* parent = transform->Parent();
  if (!parent || (!asHighAsTransform && !asLowAsTransform)) return limited;
  Vector3 place = parent->TransformPoint(limited);
  // Heights are compared in the world. A joint that must be as high as a partner at 3 but stands
  // at 2 is lifted to 3, even past its offset limits; with both partners given, the first alone
  // counts.
  const float partner = (asHighAsTransform ? asHighAsTransform : asLowAsTransform)->Position().y;
  if (asHighAsTransform ? place.y >= partner : place.y <= partner) return limited;
  place.y = partner;
  return parent->InverseTransformPoint(place);
}

// The shortest way round.
static float NearAngle(float degrees, float rest, float most) {
  // At rest 350 and at most 15 away, 10 degrees is 20 further on and becomes 365, which is the
  // same as 5.
  return rest + Clamp(DeltaAngle(rest, degrees), -most, most);
}

Quaternion JointBreedLimitInfo::LimitRotation(const Quaternion& q) const {
  if (!transform) return q;
  const Vector3 turned = q.EulerAngles(), &rest = originalLocalRotation, &most = limits.rotationLimits;
  return Quaternion::Euler(NearAngle(turned.x, rest.x, most.x), NearAngle(turned.y, rest.y, most.y),
                           NearAngle(turned.z, rest.z, most.z));
}

Vector3 JointBreedLimitInfo::LimitScale(const Vector3& s) const {
  if (!transform) return s;
  auto limited = [&](float value, float rest) {
    // Limits are shares of the rest: at rest 2, with 0.5 to 1.5 allowed, 5 becomes 3.
    return rest * std::min(std::max(value / rest, limits.scaleLimits.x), limits.scaleLimits.y);
  };
  const Vector3& rest = originalLocalScale;
  return {limited(s.x, rest.x), limited(s.y, rest.y), limited(s.z, rest.z)};
}

void JointBreedLimitInfo::ApplyLimit() const {
  // Needs a transform, so it isn't for the empty info.
  transform->SetLocalScale(LimitScale(transform->LocalScale()));
  transform->SetLocalRotation(LimitRotation(transform->LocalRotation()));
  transform->SetLocalPosition(LimitPosition(transform->LocalPosition()));
}

JointBreedLimiter::JointBreedLimiter(SceneObject& plant, const BreedConstraintsLimiterBlueprint* blueprint) {
  if (!blueprint) return;
  auto partner = [&](const std::string& name) -> SceneObject* {
    if (name.empty()) return nullptr;
    const std::vector<SceneObject*> found = JointsNamed(plant, name, false);
    return found.empty() ? nullptr : found.front();
  };
  for (const JointConstraintLimiter& limiter : blueprint->jointLimiters)
    for (SceneObject* joint : JointsNamed(plant, limiter.jointName, false)) {
      // Several limiters may match one joint: they share one entry, whose partners come from the
      // first of them.
      auto info = std::ranges::find(infos_, joint, &JointBreedLimitInfo::transform);
      if (info == infos_.end())
        info = infos_.emplace(infos_.end(), *joint, partner(limiter.atLeastAsHighAsJointName),
                              partner(limiter.atLeastAsLowAsJointName));
      info->limits.EncapsulateLimits(limiter);
    }
}

const JointBreedLimitInfo& JointBreedLimiter::GetTransformLimitInfo(const SceneObject& joint) const {
  const auto info = std::ranges::find(infos_, &joint, &JointBreedLimitInfo::transform);
  return info == infos_.end() ? emptyBreedInfo_ : *info;
}

void JointBreedLimiter::ApplyLimits() const {
  for (const JointBreedLimitInfo& info : infos_) info.ApplyLimit();
}

}  // namespace Greenvat
