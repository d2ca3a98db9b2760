#pragma once
// The button that leads back, one in each scene. It acts once. Now and then it turns over, to be noticed.
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Pictures {
class Popup;
}

namespace Greenvat {

class GUIController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void AppearGUI();
  void DisappearGUI();
  void PressBackButton();
  void Flip();  // unless it does already

 private:
  engine::Ref<Pictures::Popup> backButton;
  engine::Ref<engine::SceneObject> face;
  bool isGUIShowing_ = false, hasPressedBack_ = false;
  float flipTime_ = -1;
};

}  // namespace Greenvat
