#pragma once
// How plants stand on the chart and on seed bags: each species in a moment of something that it does, with
// the face of whoever it is.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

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
};

class ChartPoseHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Blueprints", m_Blueprints); }
  const PoseBlueprint* GetPoseFromPlantType(int32_t plantType) const;  // none: it just stands there
  // States of its face, see FaceAnimations.h. Who has no mood of its own looks sleepy.
  static std::string_view EyePoseOf(int personality);
  static std::string_view MouthPoseOf(int personality);

 private:
  std::vector<PoseBlueprint> m_Blueprints;
};

}  // namespace Greenvat
