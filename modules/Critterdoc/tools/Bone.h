#pragma once
// A piece that belongs to one place on the animal: a bone, a plaster. In place it stays there for good.
#include "modules/Critterdoc/tools/SlidingTool.h"

namespace Critterdoc {

class Bone : public SlidingTool {
 public:
  Bone() : SlidingTool(1) {}
  engine::Event<float> CorrectCallback;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  engine::Routine MoveToGoalPos();
  engine::Ref<engine::SceneObject> MoveToTransform, brokenBone;
  engine::Ref<engine::AudioClip> CorrectAudioClip;
  float distToHitGoal = 0.5f, correctDelay = 0.5f;
};

}  // namespace Critterdoc
