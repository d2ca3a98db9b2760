#pragma once
// A character as a thing of the scene: its figure, its voice, and the finger that leads it.
#include "modules/Jiggum/characters/CharacterAnimationPlayer.h"
#include "modules/Jiggum/characters/CharacterSounds.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/touch/Gestures.h"

namespace Jiggum {

class JCharacterView : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(AnimationPlayer_); }
  void Tick() override;
  void LateTick() override;

  void SetController(JCharacterController& controller);
  void SetSelected();
  void SayHello() { shouldGreet_ = true; }  // as soon as it is seen
  void MakeCameraFollowThis();

  // --- Told by the clips of its figure
  void Ask(FigureSound sound) { sounds_.Ask(sound); }
  void OnSkipWalk(bool landed) { controller_->SetSkipWalkLanded(landed && AnimationPlayer_.IsSkipWalk()); }
  void OnStickySplash() { JelliesParticleHub::Fire("StuckSplat", controller_->Position()); }
  void OnSwimStrokeBubbles() { JelliesParticleHub::Fire("SwimStrokeBubbles", Middle()); }

 private:
  bool IsTouchedBy(const TiTouch& touch);
  static engine::Vector2 PointOf(const TiTouch& touch);
  engine::Vector2 Middle() { return controller_->Bounds().Center(); }
  void UpdateDragControls();
  void OnEvent(const JCharacterController& character, CharacterEvent event);
  void OnNewClip() { OnSkipWalk(true); }
  void Face();

  CharacterAnimationPlayer AnimationPlayer_;
  CharacterSounds sounds_;
  engine::Ref<engine::SceneObject> m_Figure, m_Trail;
  float FaceAngle = 52;  // out of the profile

  JCharacterController* controller_ = nullptr;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::shared_ptr<PanTapGesture> panTap_;
  bool shouldGreet_ = false, startsStroke_ = false;
  float turned_ = 0;
};

// On the figure, where clips call it by name.
class CharacterAnimationEvents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  JCharacterView& View() const { return *GetAbove<JCharacterView>(); }
  void OnFootstep() { View().Ask(FigureSound::Footstep); }
  void OnLanded() {}  // the ground says it, too
  void OnHandGrab() { View().Ask(FigureSound::HandGrab); }
  void OnClimbFoot() { View().Ask(FigureSound::ClimbFoot); }
  void OnClimbHand() { View().Ask(FigureSound::ClimbHand); }
  void OnArmFlap() { View().Ask(FigureSound::ArmFlap); }
  void OnGreet() { View().Ask(FigureSound::Greeting); }
  void OnOpenMouth() { View().Ask(FigureSound::OpenMouth); }
  void OnSkipWalkJump() { View().OnSkipWalk(false); }
  void OnSkipWalkLand() { View().OnSkipWalk(true); }
  void OnStickySplash() { View().OnStickySplash(); }
  void OnSwimStrokeBubbles() { View().OnSwimStrokeBubbles(); }
};

}  // namespace Jiggum
