#pragma once
// An object of the world that the child can move. It has a home, to which it flies back whatever has happened
// to it. While the world is edited it stands still until a finger takes it; let go, it comes down onto what
// lies below, and what stands in each other moves apart.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/editor/WorldSaveContainer.h"

namespace Drivlo {

class QVShelfItem;

class QVDraggable final : public engine::Component {
 public:
  void OnCreate() override { Settle(); }
  void OnFrame() override;

  void Settle();  // at home here, and as large as it is now
  void SetHome();
  void StartHoming();
  void FlyHome(float share);
  void SetEditing(bool editing);

  engine::Bounds Seen() const;  // everything of it that is drawn
  void DragBegin(const engine::Vector3& finger);
  void DragTo(const engine::Vector3& finger);
  void DragEnd();
  void DropDownToFloor();  // when what it stood on is gone
  void Turn(float degrees);
  void SetDeleteShake(bool shake);
  void DestroyClean(bool showExplosion);  // back onto its shelf slot

  QVItemConfig Stored() const;  // with its home as its place
  engine::Ref<QVShelfItem> MyShelfItem;
  QVItemConfig itemConfig;  // none of an object that the scene itself holds

 private:
  void HoldStill(bool still);
  float FloorBelow() const;
  float DropTest() const;
  float AboveFinger() const;
  void MakeRoom();
  bool Overlaps(const QVDraggable& other) const;
  bool CanMakeRoom() const { return editing_ && !isDragging && !deleteShaking && lerpPos >= 1; }
  void Shake();

  engine::Vector3 homePosition, startPosition, lerpToPos, dragOffset_, scale_;
  engine::Quaternion homeRotation, startRotation;
  float lerpScale = 1, lerpPos = 1, restless_ = 0;  // seconds for which it still looks whom it stands in
  bool isKinematic_ = false, editing_ = false, isDragging = false, deleteShaking = false;
};

}  // namespace Drivlo
