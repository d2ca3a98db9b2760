#pragma once
// How plants stand on the chart and on seed bags: each species in a moment of something that it does, with
// the face of whoever it is.
#include <cstdint>
#include <string>
#include <string_view>

#include "toolkit/registry/BlueprintHub.h"

namespace Greenvat {

struct Pose {
  std::string mainPose;  // a clip
  float time = 0;        // the moment in it
  void Fields(engine::FieldVisitor& f) { f("mainPose", mainPose), f("time", time); }
};

struct PoseBlueprint {
  int32_t plantType = 0;
  Pose pose;
  void Fields(engine::FieldVisitor& f) { f("plantType", plantType), f("pose", pose); }
  int32_t GetBlueprintID() const { return plantType; }
};

class ChartPoseHub : public Toolkit::BlueprintHub<PoseBlueprint> {
 public:
  // None: it just stands there.
  const PoseBlueprint* GetPoseFromPlantType(int32_t plantType) const { return IDToBlueprint(plantType); }
  // States of its face, see FaceAnimations.h. Who has no mood of its own looks sleepy.
  static std::string_view EyePoseOf(int personality);
  static std::string_view MouthPoseOf(int personality);
};

}  // namespace Greenvat
