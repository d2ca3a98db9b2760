#pragma once
// The five stages of the reveal, one after the other. Each begins when the reveal sets its state.
#include "app/treasurereveal/StateBehaviour.h"
#include "engine/animation/Curve.h"

namespace engine {
class AudioSource;
class Button;
class Camera;
class Image;
}  // namespace engine

namespace VornaletBundle::TreasureReveal {

class SplineExplosionController;
class TreasureAnimator;
class TreasureChest;

// Under the object of the source's owner; silent without an audio manager.
void PlaySound(engine::Component& owner, const engine::Ref<engine::AudioSource>& source);

enum class IntroState { None, Idle, FadeIn, Complete };
class IntroStateController : public AbstractStateBehaviour<IntroState> {
 public:
  using State = TreasureReveal::IntroState;
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override { m_FadeInDuration = 1; }
  void IntroState(State state) override;
  void UpdateState(State state) override;
  float CurrentAnimationTime = 0;

 private:
  void SetAlpha(float alpha);
  engine::Ref<engine::SceneObject> m_FadeInObject;  // covers the whole screen
  engine::Ref<engine::Image> m_FadeInImage;
  float m_FadeInDuration = 0;
  engine::Curve m_FadeInCurve;
};

// A tap while the chest still moves is remembered.
enum class WaitingForInputState { None, WaitingForInput, Complete };
class WaitingForInputStateController : public AbstractStateBehaviour<WaitingForInputState> {
 public:
  using State = WaitingForInputState;
  void Fields(engine::FieldVisitor& f) override;
  void IntroState(State state) override;
  void UpdateState(State state) override;
  void OnClick() { HasClicked = true; }
  bool HasClicked = false;

 private:
  engine::Ref<engine::SceneObject> m_UserInputObject;
  engine::Ref<engine::Button> m_UserInputButton;
  engine::Ref<TreasureAnimator> m_TreasureAnimator;
  engine::Ref<TreasureChest> m_Chest;
};

// The chest's clip ends this stage and the next one.
enum class LockBreakingState { None, Idle, Animating, Complete };
class LockBreakingStateController : public AbstractStateBehaviour<LockBreakingState> {
 public:
  using State = LockBreakingState;
  void Fields(engine::FieldVisitor& f) override;
  void IntroState(State state) override;
  void OnLockBreaking() { PlaySound(*this, m_ChestLockBreakingAudioSource); }

 private:
  engine::Ref<TreasureAnimator> m_TreasureAnimator;
  engine::Ref<TreasureChest> m_TreasureChest;
  engine::Ref<engine::AudioSource> m_ChestLockBreakingAudioSource;
};

enum class ChestExplodingState { None, Idle, Animating, Complete };
class ChestExplodingStateController : public AbstractStateBehaviour<ChestExplodingState> {
 public:
  using State = ChestExplodingState;
  void Fields(engine::FieldVisitor& f) override;
  void IntroState(State state) override;
  void UpdateState(State state) override;
  engine::Ref<TreasureReveal::SplineExplosionController> SplineExplosionController;  // comes with the skin

 private:
  engine::Ref<engine::SceneObject> m_ChestPieceLeftTransform, m_ChestPieceRightTransform;
  engine::Ref<engine::AudioSource> m_ChestExplodeAudioSource;
};

enum class ChestZoomingState { None, Idle, Animating, TransitionalWait, Complete };
class ChestZoomingStateController : public AbstractStateBehaviour<ChestZoomingState> {
 public:
  using State = ChestZoomingState;
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override { m_AnimationDuration = m_TransitionalWaitDuration = 2; }
  void IntroState(State state) override;
  void UpdateState(State state) override;
  float CurrentAnimationTime = 0;

 private:
  void Frame(float size, float height);  // shares of the way from start to end
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::SceneObject> m_CameraTransform;
  engine::Ref<engine::AudioSource> m_ChestZoomAudioSource;
  float m_AnimationDuration = 0, m_TransitionalWaitDuration = 0;
  engine::Curve m_AnimationCurve, m_CameraTransformAnimationCurve;
  engine::Vector2 m_CameraSize, m_CameraYPosition;  // at the start, at the end
};

}  // namespace VornaletBundle::TreasureReveal
