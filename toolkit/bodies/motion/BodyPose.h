#pragma once
// How all bones of a figure stand, against the figure at rest, and where that puts them.
#include <vector>

#include "toolkit/bodies/motion/BodyPlan.h"
#include "toolkit/bodies/motion/Channels.h"

namespace Toolkit {

struct BodyPose {
  std::vector<engine::Quaternion> turn;
  std::vector<engine::Vector3> move, scale;
  std::array<float, kFaceChannels> face{};
};

class PosedBody {
 public:
  explicit PosedBody(const BodyPlan& plan);
  BodyPose pose;

  void Rest();           // as at the start
  void Place();          // all bones
  void Place(int bone);  // after it was turned
  void PlaceLimb(const Limb& limb);
  // In the figure's space; -1 is the figure itself.
  engine::Vector3 PlaceOf(int bone) const {
    return bone < 0 ? engine::Vector3() : places_[bone].Translation();
  }
  engine::Quaternion FacingOf(int bone) const { return bone < 0 ? engine::Quaternion() : facings_[bone]; }
  // Where a place of the figure at rest is now, when it goes with a bone; and back.
  engine::Vector3 Carried(int bone, const engine::Vector3& rest) const;
  engine::Vector3 AtRest(int bone, const engine::Vector3& place) const;

 private:
  const BodyPlan& plan_;
  std::vector<engine::Matrix4> places_;
  std::vector<engine::Quaternion> facings_;  // without scale
};

}  // namespace Toolkit
