#pragma once
// A flask that tilts as it comes near its goal, and pours as soon as it is there.
#include "engine/ui/AuthoredEvent.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

namespace engine {
class Mesh;
class MeshRenderer;
}  // namespace engine

namespace Critterdoc {

class Flask : public SlidingTool {
 public:
  engine::Event<float> CorrectCallback;
  engine::AuthoredEvent<> IsPoured;  // the last drop has fallen
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  float FinishThis() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void Go() { FinishThis(); }
  void SayAloud(const engine::Ref<engine::AudioClip>& clip, float delay = 0);
  void ShowTilt(float far);
  engine::Routine MoveToGoalPos();
  engine::Routine WoundRemove();
  engine::Ref<engine::SceneObject> MoveToTransform, FinishTransform, wound;
  engine::Ref<SpriteAnimsHelper> LiquidSpriteAnim, DropSpriteAnim;
  engine::Ref<engine::Mesh> CorrectMesh;
  engine::Ref<engine::MeshRenderer> MyMF;
  engine::Ref<engine::AudioClip> CorrectAudioClip;
  float correctDelay = 0.5f;
  bool turnAnim_ = false;     // the liquid shows the tilt
  float saveRotAnimPos_ = 1;  // how far away it was last
};

}  // namespace Critterdoc
