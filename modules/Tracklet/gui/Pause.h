#pragma once
// Stops the ride's clock, and shows a panel meanwhile. The same message starts it again.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace VornaletApp {
class ContentInfo;
}

namespace Tracklet {

class PauseButton final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f.Operation("OnButtonPressed", this, &PauseButton::OnButtonPressed);
  }
  void OnButtonPressed();
};

class PauseController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_PauseGUI", pauseGUI), f("m_ShowTime", showTime), f("m_HideTime", hideTime);
  }
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void PauseGame();
  void Pause();
  void Resume();
  void Slide(bool in);
  void DeactivatePauseGUI() { pauseGUI->SetActive(false); }
  void Leave(const engine::Ref<VornaletApp::ContentInfo>&);  // the way home takes time, too
  engine::Ref<engine::SceneObject> pauseGUI;
  float showTime = 1, hideTime = 0.8f;
  bool isPaused_ = false;
};

}  // namespace Tracklet
