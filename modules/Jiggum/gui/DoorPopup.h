#pragma once
// A sign over each door in which somebody stands: a tap takes them through.
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/objects/JellyObject.h"

namespace Jiggum {

class DoorPopup : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Outline", m_Outline), f("m_Active", m_Active); }
  void Setup() override;
  void LateTick() override;
  void Unsetup() override;

  void Show(const JellyObject& door);
  bool IsOver(const JellyObject& door) const { return isInUse_ && door_ == door.GridPosition; }
  bool IsFree() const { return !isInUse_; }

 private:
  bool IsTouchedBy(const TiTouch& touch);
  JellyObject* Door() const;                             // none when it needs no sign any more
  engine::Ref<engine::SceneObject> m_Outline, m_Active;  // at rest, and below a finger
  Sphere sphere_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<ButtonGesture> button_;
  Cell door_;
  float stands_ = 0;  // for so long somebody has been in it
  bool isInUse_ = false, isShown_ = false;
};

class DoorPopups : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Template", m_Template); }
  void LateTick() override;

 private:
  DoorPopup& FreePopup();
  engine::Ref<engine::SceneObject> m_Template;
  std::vector<engine::Ref<DoorPopup>> popups_;
};

}  // namespace Jiggum
