#pragma once
// The front door: plants look out of the leaves and follow the finger with their eyes, and a button leads to
// the room.
#include "modules/Greenvat/flat/shell/Logo.h"
#include "modules/Greenvat/flat/shell/SceneController.h"
#include "modules/Greenvat/flat/view/PlantView.h"

namespace Pictures {
class Popup;
}

namespace Greenvat::Flat {

class TitleController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void TransitionBack() override { NavigateToProject(); }
  void Play();

 private:
  enum class State { FadingIn, Idle, HidingGUI };
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger&, bool) override { logo_.Release(); }
  void Live(float seconds);
  void FlyIn();
  void Paint();
  engine::Ref<engine::MeshRenderer> m_Plants, m_Logo;
  engine::Ref<Pictures::Popup> m_PlayButton;
  engine::Ref<engine::SceneObject> m_LeavesLeft, m_LeavesRight;
  std::vector<std::unique_ptr<PlantView>> plants_;
  Logo logo_{{0, 2.75f}, 1.25f};
  State state_ = State::FadingIn;
  float time_ = 0, inState_ = 0, nextReaction_ = 3;
};

}  // namespace Greenvat::Flat
