#pragma once
// The doll's box: it opens while the doll greets, and closes behind it.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"

namespace Facelet {

class CharacterAnimation;
class InputManager;

enum class BoxAnimationState { SlidingIn, SlidingOut, OnScreen, OffScreen };

class AnimateBox : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void SlideIn();
  void SlideOut(bool shouldSlideInAgain);  // again: another doll comes out
  float AnimationLength() const;           // of what it does now
  void SetBoxOutsideColor(const engine::Color& color);

  engine::Event<bool> HideAllButtons;  // the controls go and come with the doll
  engine::Event<> ShowWayHome;
  engine::Event<> IsOut;  // all of the doll can be seen
  engine::Event<> Clear;  // while nobody sees it

 private:
  void Play();
  void ShowOutsideOfBox(bool show);
  engine::Ref<CharacterAnimation> charAnim;
  engine::Ref<InputManager> inputManager;
  std::vector<engine::Ref<engine::SceneObject>> doors;
  engine::Ref<engine::AudioClip> sound;
  engine::Ref<engine::Animation> clips_;
  std::string currAnim_ = "Box_Intro_WaveFinger";
  bool buttonsAreHidden_ = true, shouldSlideIn_ = false;
  BoxAnimationState animState_ = BoxAnimationState::OffScreen;
};

}  // namespace Facelet
