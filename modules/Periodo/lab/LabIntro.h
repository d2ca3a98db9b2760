#pragma once
// The first visit: the camera shows the tools, which shake. From then on one of them shakes now and
// then, until the child leaves.
#include "modules/Periodo/cameras/LabCamera.h"
#include "modules/Periodo/effects/BlobShake.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

class LabIntro : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Routine Tour();
  engine::Routine MoveCamera(float x, float y, float seconds, bool isLeaving);
  engine::Routine Shake(size_t first);
  engine::Routine StartHints();
  void ShakeTool(size_t tool, float volume);
  void SetToolsEnabled(bool enabled);
  std::vector<Ref<Toolkit::STColliderButton>> DisableButtons;
  std::vector<Ref<engine::SceneObject>> DisableObjects,
      ShakeObjects;  // three on the left, three on the right
  std::vector<float> shakePitches;
  Ref<LabCamera> camera_;
  Ref<LabDrag> drag_;
  bool hintTools_ = false;
  int toolToHint_ = -1;
  float hintingTimer_ = 0;
};

}  // namespace Periodo
