#pragma once
// A sign over a door in which somebody stands: a tap takes them through.
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/objects/JellyObject.h"

namespace Jiggum {

class DoorPopup : public SingleMasterBehaviour<DoorPopup> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Outline", m_Outline), f("m_Active", m_Active); }
  void Setup() override;
  void LateTick() override;

 private:
  bool IsTouchedBy(const TiTouch& touch);
  static const JellyObject* DoorWithSomebody();
  engine::Ref<engine::SceneObject> m_Outline, m_Active;  // at rest, and below a finger
  Sphere sphere_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<ButtonGesture> button_;
  Cell door_;          // where it is
  float stands_ = -1;  // for so long somebody has been in it; below 0: nobody
};

}  // namespace Jiggum
