#pragma once
// A plaster, an ice bag: whatever is dragged over the animal and dropped on one spot.
#include "engine/animation/Animation.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

namespace Critterdoc {

class DragDropObject : public SlidingTool {
 public:
  DragDropObject() : SlidingTool(1.5f) {}
  engine::Event<float> CorrectCallback;  // it has settled; how long to wait
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  float FinishThis() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void MoveObj();
  bool IsOnGoal() const;
  bool Show(const std::string& spriteAnim, const engine::Ref<engine::Mesh>& mesh);
  engine::Routine MoveToGoalPos();

  engine::Ref<engine::SceneObject> MoveToTransform, FinishTransform;
  engine::Ref<engine::Mesh> PickMesh, CorrectMesh, StartMesh;
  std::string IdleSpriteAnim, PickSpriteAnim, CorrectSpriteAnim;
  engine::Ref<engine::AudioClip> CorrectAudioClip;
  std::string StartAnimClip, FinishAnimClip;
  float distToHitGoal = 0.75f, correctDelay = 0.5f;
  bool shouldSnap = false, shouldHangInAir = false;
  engine::Ref<engine::BoxCollider3D> dropSurface;  // only marks the area that counts as the goal
  engine::Ref<engine::SceneObject> dropSurfaceTransform_;
  engine::Vector3 dropSurfaceSize_;
  bool hasBeenPicked_ = false;
  engine::Ref<engine::Animation> MyAnim;
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
  engine::Ref<engine::MeshRenderer> MyMF;
  engine::Vector2 saveTouchPos_;
};

}  // namespace Critterdoc
