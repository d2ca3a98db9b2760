/*
 * Declares the spider's container: its settings, the components it finds on itself and below, and
 * the state between two room changes. The bus and the touch parser drive it through private
 * handlers, while OnFrame redraws the thread and OnStep works the scale.
 */
#pragma once
// Now and then it comes down from the ceiling on its thread; a touch lets it fall.
#include <memory>

#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/movement/MoveSmooth.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace engine {
class LineRenderer;
class Rigidbody2D;
class SpringJoint2D;
}  // namespace engine

namespace Hushwick {

class CRoom;

class SpiderContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnCreate() override;
  void OnFrame() override;
  void OnStep() override;

 private:
  // The room is ignored and is there to fit the event; OnCreate passes null.
  void Reset(CRoom* room);
  void DyanimcEntry();
  engine::Routine Fall();
  void SetMaxScale(VTouch* touch, bool inside);
  engine::Routine SetHoldScaleDelayed();
  void Release(VTouch*, bool) { CutTheRope(); }
  void CutTheRope();
  void StopFall();
  // Nothing in this class clears the flag again. It bars new entries but leaves a fall that has
  // begun alone.
  void Disable() { disabled_ = true; }
  void Show(bool shown);
  float entryChance = 0.1f, entryTimeMin = 3, entryTimeMax = 10, scaleOnTouchSpeed = 10,
        scaleBounceTime = 0.2f;
  engine::Ref<engine::SceneObject> webBase;
  engine::Vector3 touchScale{1.4f, 1.4f, 1}, holdScale{1.2f, 1.2f, 1}, defaultScale_, defaultPosition_;
  engine::Ref<MeshAnimationAsset> idleAnimation, pressAnimation;
  engine::Ref<MeshAnimator> animator_;
  engine::Ref<TouchInputParser> touchInputparser_;
  engine::Ref<engine::LineRenderer> lineRenderer_;
  engine::Ref<engine::SpringJoint2D> springJoint_;
  engine::Ref<engine::Rigidbody2D> body_;
  std::unique_ptr<ScaleOnTouch> scaleOnTouch_;
  // updateScale_ is true from the start of a fall until the next Reset, and only then does OnStep
  // work the scale.
  bool disabled_ = false, updateScale_ = false;
};

}  // namespace Hushwick
