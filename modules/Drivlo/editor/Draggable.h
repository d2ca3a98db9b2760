#pragma once
// An object of the world that the child can move. While the world is built it is one light box that nothing
// tips over. A finger carries it on a handle and pushes others aside with it; let go, it comes down onto what
// lies below. What stands in each other moves apart. Otherwise it only takes care that it stays in the world.
#include <map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Joints3D.h"
#include "modules/Drivlo/touch/VirtualTouch.h"

namespace Drivlo {

class QVGUIController;
class QVHoming;
class QVMainCamera;
class QVShelfItem;

class QVIDraggable : public engine::Component {
 public:
  engine::Ref<QVShelfItem> MyShelfItem;  // where it came from
  // False when the finger has lost it.
  virtual bool OnDrag(const VirtualTouch&) { return false; }
  virtual void DestroyClean(bool /*refreshlists*/, bool /*showExplosion*/) {}
};

class QVDraggable final : public QVIDraggable, public engine::IContact3DHandler {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnContactStay(const engine::Contact3D& contact) override;
  void OnContactEnd(const engine::Contact3D& contact) override;

  bool OnDrag(const VirtualTouch& touch) override;
  void DestroyClean(bool refreshlists, bool showExplosion) override;  // back into its slot
  void DragBegin(const VirtualTouch& touch);
  void DragInProgress(const VirtualTouch& touch);
  void DragEnd(const VirtualTouch& touch);
  void SetUpForDraggingFromShelf(VirtualTouch touch);
  void FinishDraggingFromShelf();
  void Turn(float degrees);

  bool ShouldSnapToFinger();    // it would vanish under a finger, and is carried above it
  void UpdateRendererOffset();  // how large it is now
  const engine::Bounds& RendererBounds() const { return RendererBounds_; }
  bool IsDragging() const { return isDragging_; }

  void SetDeleteShake(bool shake);
  void DropDownToFloor();
  void ComeToRest();  // all the way down, at once
  void TakeHome();    // where it will rest, wherever it is just now
  float DropTest() const;

  void HomingAnimationFinished();
  void RemoveShadow();  // on weak devices

  // As its home says.
  bool useOriginalColliderInEditor = false, DropToLowest = false, isLivingObject = false;
  float SnapScale = 1;

 private:
  void SetUp();
  void SetColliderBounds();
  engine::Vector3 Corner(int side) const;  // -1: the lowest one, 1: the highest one; in the world
  bool IsOver(const QVDraggable& other, engine::Vector3 point) const;
  float Gap(const QVDraggable& other) const;
  engine::Vector3 HandleFor(engine::Vector3 hit) const;

  void OnEditorModeChanged(bool active);
  void MakeSureWeHaveRigidbody();
  void GetRidOfTemporaryRigidbody();
  void TakePartsTogether();
  void GiveBackParts();
  void UseEditorBox(bool use);
  void StayInWorld(engine::Rigidbody3D& body);
  void MoveApart(engine::Rigidbody3D& body, QVDraggable& other, engine::Rigidbody3D& otherBody);
  void EaseTo(const engine::Vector3& place);

  void Plop();
  void Ease();
  void Shake();
  engine::Routine ShakeOnceItHasABody(bool shake);
  void ApplyShake(engine::Rigidbody3D& body, bool shake);

  engine::Listening heard_;
  bool isDragging_ = false, bShouldSnapToFinger_ = false, isDraggingFromShelf_ = false,
       shouldRestoreKinematic_ = false;
  engine::Ref<engine::SceneObject> dragHandle_;
  engine::Ref<engine::FixedJoint3D> dragSpring_;
  engine::Plane editPlane_;
  engine::Vector3 dragPosOffset_, lastScreenDragPoint_;

  engine::Bounds RendererBounds_, ColliderBounds;
  float offsetSize_ = 1, plopScale_ = 1, sizeMod_ = 1, screenSizeMultiplier_ = 0;
  float MaxSizeForSnap = 26.5f, BaseFingerOffset = 32.5f;
  float lerpPos_ = 1, lerpScale_ = 1, curScale_ = 1;
  engine::Vector3 lerpToPos_, currentScale_{1, 1, 1};

  bool deleteShaking_ = false;
  float lerpShake_ = 1;
  engine::Vector3 shakePos_, prevShakePos_, savePos_, saveScale_;
  engine::Quaternion shakeRot_, prevShakeRot_, saveRot_;

  std::vector<engine::Ref<QVHoming>> homings_;
  std::vector<engine::Ref<engine::Collider3D>> saveColliders_;
  engine::Ref<engine::BoxCollider3D> OptionalBC;
  int saveConstraints_ = 0;
  bool hasTemporaryRigidbody_ = false, acquireRigidbodyAfterHomingAnimation_ = false, isInEditMode_ = false;
  double collisionPrevTime_ = 0;
  std::map<engine::SceneObject*, int> layers_;  // while it is drawn over everything

  engine::Ref<QVGUIController> controller;
  engine::Ref<QVMainCamera> mainCam_;
};

}  // namespace Drivlo
