#pragma once
// The toy's name over a meadow, and the button that leads to the greenhouse.
#include "engine/render/Camera.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/title/Logo.h"
#include "toolkit/buttons/UiAnimationCurveButton.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace engine {
class AudioSource;
}

namespace Greenvat {

class TitleController
    : public Toolkit::SingleBehaviour<TitleController, Toolkit::SinglePolicy::kHolderClears>,
      public ITouchReceiver {
 public:
  enum class State { FadingIn, Idle, HidingGUI, FadingOut, LoadingScene };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override { TouchSystem::RemoveTouchReceiver(*this); }
  void OnFrame() override;
  void OnPause(bool paused) override;
  const SceneAudioHub& Sounds() const { return *sounds; }

  // The button. Other fingers are watched by all plants.
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 7; }

 private:
  void Enter(State state);
  void FollowButton();
  void MoveCamera();
  void WatchFingers() const;
  void GoHome();

  engine::Ref<SceneAudioHub> sounds;
  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::AudioSource> music;
  engine::Ref<Toolkit::UiAnimationCurveButton> playButton;
  engine::Ref<engine::SceneObject> leavesLeft, leavesRight;
  engine::Ref<Logo> logo;
  float introDuration = 2;

  HeldTouch touch_;
  State state_ = State::FadingIn;
  engine::Vector3 rest_, left_, right_;
  float timeInState_ = 0, time_ = 0;
};

// Before the title: makes the drawing ready.
class IntroController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("variantsCollection", variantsCollection); }
  void OnCreate() override;

 private:
  engine::Routine Warmup();
  std::vector<std::string> variantsCollection;  // shaders by name
};

// A moment of white between the title and the room.
class LoaderController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("nextScene", nextScene); }
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  std::string nextScene = "Lab";
};

}  // namespace Greenvat
