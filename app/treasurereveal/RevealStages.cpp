/*
 * Runs the stages of the treasure reveal as small state machines: a fade-in, the wait for a tap,
 * the lock, the explosion and the camera's approach. IntroState does what is due once on entering
 * a state, and UpdateState moves clocks and pieces on in each frame. The fade, the tap and the
 * zoom set themselves to Complete, while the lock and the explosion leave their end to others.
 */
#include "app/treasurereveal/RevealStages.h"

#include "app/treasurereveal/SplineExplosionController.h"
#include "app/treasurereveal/TreasureChest.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace VornaletBundle::TreasureReveal {

// An unset source is silent too, so a stage can go without its sound.
void PlaySound(Component& owner, const Ref<AudioSource>& source) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (audio && source) audio->Play(source, &owner.Owner());
}

// --- Fading in

void IntroStateController::Fields(FieldVisitor& f) {
  f("m_FadeInObject", m_FadeInObject), f("m_FadeInImage", m_FadeInImage);
  f("m_FadeInDuration", m_FadeInDuration), f("m_FadeInCurve", m_FadeInCurve);
}

void IntroStateController::SetAlpha(float alpha) {
  // Only the alpha changes and the image keeps its tint. The clamp catches a curve that swings
  // past 0 or 1.
  m_FadeInImage->SetColor(m_FadeInImage->GetColor().WithAlpha(Clamp01(alpha)));
}

void IntroStateController::IntroState(State state) {
  // The start enters None, which moves straight on to Idle. That nested call shows the cover, and
  // the outer call then matches no further line because its own state is still None.
  if (state == State::None) SetState(State::Idle);
  if (state == State::Idle) m_FadeInObject->SetActive(true);
  if (state == State::FadeIn) {
    CurrentAnimationTime = 0;
    SetAlpha(1);
  }
  if (state == State::Complete) SetAlpha(0);
}

void IntroStateController::UpdateState(State state) {
  if (state != State::FadeIn) return;
  CurrentAnimationTime += Time::DeltaTime();
  // The curve is asked for the share that is left: with a duration of 1 second, after 0.25 seconds
  // it gets 0.75. A duration of zero never gets as far as the division.
  if (CurrentAnimationTime < m_FadeInDuration)
    return SetAlpha(m_FadeInCurve(1 - CurrentAnimationTime / m_FadeInDuration));
  m_FadeInObject->SetActive(false);
  SetState(State::Complete);
}

// --- Waiting for the tap

void WaitingForInputStateController::Fields(FieldVisitor& f) {
  f("m_UserInputObject", m_UserInputObject), f("m_UserInputButton", m_UserInputButton);
  f("m_TreasureAnimator", m_TreasureAnimator), f("m_Chest", m_Chest);
}

void WaitingForInputStateController::IntroState(State state) {
  // This also runs for None at the start, so the input object stays hidden until the stage really
  // waits.
  m_UserInputObject->SetActive(state == State::WaitingForInput);
  if (state == State::WaitingForInput) {
    // Clearing first keeps a second entry from adding the handler twice, but it also removes
    // listeners added elsewhere.
    m_UserInputButton->OnClick.Clear();
    m_UserInputButton->OnClick.Add(this, &WaitingForInputStateController::OnClick);
    m_TreasureAnimator->SetTrigger("IsWaitingForInput");
    // A tap from before this entry must not end the new wait.
    HasClicked = false;
  }
  if (state == State::Complete) m_TreasureAnimator->SetTrigger("Idle");
}

void WaitingForInputStateController::UpdateState(State state) {
  if (state == State::WaitingForInput && HasClicked && !m_Chest->IsChestMoving) SetState(State::Complete);
}

// --- Breaking the lock

void LockBreakingStateController::Fields(FieldVisitor& f) {
  f("m_TreasureAnimator", m_TreasureAnimator), f("m_TreasureChest", m_TreasureChest);
  f("m_ChestLockBreakingAudioSource", m_ChestLockBreakingAudioSource);
}

void LockBreakingStateController::IntroState(State state) {
  if (state == State::None) SetState(State::Idle);
  // This only starts the clip. The sound comes later, through OnLockBreaking.
  if (state == State::Animating) m_TreasureAnimator->SetTrigger("IsUnlocking");
  if (state == State::Complete) m_TreasureAnimator->SetTrigger("Idle");
}

// --- Everything flies

void ChestExplodingStateController::Fields(FieldVisitor& f) {
  f("m_ChestPieceLeftTransform", m_ChestPieceLeftTransform),
      f("m_ChestPieceRightTransform", m_ChestPieceRightTransform);
  f("m_ChestExplodeAudioSource", m_ChestExplodeAudioSource);
}

void ChestExplodingStateController::IntroState(State state) {
  if (state == State::None) SetState(State::Idle);
  if (state != State::Animating) return;
  // The controller must have been handed over by now; the reveal does that when it starts.
  // Spawning also sets the main pieces' clock back to zero, so it has to come before the first
  // update.
  SplineExplosionController->SpawnExtraPieces();
  PlaySound(*this, m_ChestExplodeAudioSource);
}

void ChestExplodingStateController::UpdateState(State state) {
  // Goes on in each frame until the state is changed from outside, even when all the pieces have
  // landed.
  if (state == State::Animating)
    SplineExplosionController->UpdateAllPieces(*m_ChestPieceLeftTransform, *m_ChestPieceRightTransform);
}

// --- Going nearer

void ChestZoomingStateController::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_CameraTransform", m_CameraTransform),
      f("m_ChestZoomAudioSource", m_ChestZoomAudioSource);
  f("m_AnimationDuration", m_AnimationDuration), f("m_AnimationCurve", m_AnimationCurve),
      f("m_CameraSize", m_CameraSize);
  f("m_CameraTransformAnimationCurve", m_CameraTransformAnimationCurve),
      f("m_CameraYPosition", m_CameraYPosition);
  f("m_TransitionalWaitDuration", m_TransitionalWaitDuration);
}

// In both ranges x is the start and y the end: a size range of 5 to 3 gives 4 at a share of 0.5.
// Only the camera's height is changed, its other coordinates stay.
void ChestZoomingStateController::Frame(float size, float height) {
  m_Camera->orthographicSize = Lerp(m_CameraSize.x, m_CameraSize.y, Clamp01(size));
  Vector3 position = m_CameraTransform->LocalPosition();
  position.y = Lerp(m_CameraYPosition.x, m_CameraYPosition.y, Clamp01(height));
  m_CameraTransform->SetLocalPosition(position);
}

void ChestZoomingStateController::IntroState(State state) {
  if (state == State::None) SetState(State::Idle);
  if (state != State::Animating && state != State::TransitionalWait) return;
  // Both timed states use the same clock, so it starts again from zero for the wait.
  CurrentAnimationTime = 0;
  // The wait begins with a share of 1, which puts the camera exactly at its end, since the last
  // animated frame usually falls a little short of it.
  float share = state == State::Animating ? 0 : 1;
  Frame(share, share);
  if (state == State::Animating) PlaySound(*this, m_ChestZoomAudioSource);
}

void ChestZoomingStateController::UpdateState(State state) {
  if (state != State::Animating && state != State::TransitionalWait) return;
  CurrentAnimationTime += Time::DeltaTime();
  if (state == State::TransitionalWait) {
    if (CurrentAnimationTime >= m_TransitionalWaitDuration) SetState(State::Complete);
  } else if (CurrentAnimationTime >= m_AnimationDuration) {
    SetState(State::TransitionalWait);
  } else {
    // The duration is above zero here and the share below 1, because the branch before has caught
    // the rest. Size and height follow curves of their own.
    float share = CurrentAnimationTime / m_AnimationDuration;
    Frame(m_AnimationCurve(share), m_CameraTransformAnimationCurve(share));
  }
}

}  // namespace VornaletBundle::TreasureReveal
