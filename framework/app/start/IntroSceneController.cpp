/*
 * Plays the intro's animation and leaves for the next scene by one of two ways, a touch or the
 * animation's stop. OnStart hooks the observer's delegates and then starts the animator: play and
 * jump look for the frame of the brand sound, stop starts a routine that keeps asking for the next
 * scene. The touch binding follows the component's enabling, its settings and its destruction.
 */
#include "framework/app/start/IntroSceneController.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"
#include "framework/play/sounds/AudioManager.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;
using MirelMesh::MeshAnimator;
using MirelTouch::TouchDispatcher;

namespace VornaletApp {

void IntroSceneController::Fields(FieldVisitor& f) {
  // The base's fields come along, so the next scene, loader and transition can be set on an intro
  // as well.
  SimpleFlowSceneController::Fields(f);
  f("m_BrandAudio", m_BrandAudio);
  f("m_BrandAudioFrame", m_BrandAudioFrame);
  f("m_IntroAnimator", m_IntroAnimator);
  f("m_ReceiveTouches", m_ReceiveTouches);
  f("m_PassTouchesThrough", m_PassTouchesThrough);
  f("m_TouchPriority", m_TouchPriority);
}

void IntroSceneController::OnReset() {
  SimpleFlowSceneController::OnReset();
  m_ReceiveTouches = true;
  m_IntroAnimator = GetBelow<MeshAnimator>(Inactive::kInclude);
}

void IntroSceneController::SetBrandAudioFrame(int frame) {
  // With a last index of 40, frame 55 becomes 40 and -3 becomes 0. Without an animator the result
  // is 0, so the animator has to be set first.
  m_BrandAudioFrame = m_IntroAnimator ? std::clamp(frame, 0, m_IntroAnimator->LastIndex()) : 0;
}

// --- Touches

void IntroSceneController::SyncTouchBinding() {
  Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance();
  if (!dispatcher) return;
  if (m_ReceiveTouches)
    dispatcher->Add(this, m_TouchPriority, !m_PassTouchesThrough);
  else
    dispatcher->Remove(this);
}
void IntroSceneController::RemoveTouchBinding() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance()) dispatcher->Remove(this);
}
void IntroSceneController::OnEnable() {
  if (m_ReceiveTouches) SyncTouchBinding();
}
void IntroSceneController::OnDisable() {
  // With touches switched off there is nothing to undo, as the setter has already removed the
  // binding.
  if (m_ReceiveTouches) RemoveTouchBinding();
}
void IntroSceneController::OnWillBeDestroyed() {
  RemoveTouchBinding();
  SimpleFlowSceneController::OnWillBeDestroyed();
}

bool IntroSceneController::OnTouchBegan(MirelTouch::Touch&) {
  // The binding goes only once navigation has been accepted, so a touch that comes too early can
  // be followed by another.
  if (NavigateToNextScene()) RemoveTouchBinding();
  return false;
}

// --- The animation

void IntroSceneController::OnStart() {
  SimpleFlowSceneController::OnStart();
  // Without an animator no stop arrives, which leaves a touch as the only way on.
  if (!m_IntroAnimator) return;
  Ref<MirelMesh::MeshAnimatorObserver> observer =
      m_IntroAnimator->Owner().Add<MirelMesh::MeshAnimatorObserver>();
  observer->PlayDelegate.Add(this, &IntroSceneController::PlayBrandAudio);
  observer->JumpDelegate.Add(this, &IntroSceneController::PlayBrandAudio);
  observer->StopDelegate.Add(this, &IntroSceneController::IntroStopped);
  // Started after the delegates are hooked, or a sound set to the first frame could be missed.
  m_IntroAnimator->Play();
}

void IntroSceneController::PlayBrandAudio(MeshAnimator& animator) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  // The player doubles as the mark that the sound has started, so meeting the same frame again
  // does not play it over itself.
  if (!m_BrandAudio || animator.CurrentIndex() != m_BrandAudioFrame || m_BrandAudioPlayer || !audio) return;
  m_BrandAudioPlayer = audio->Play(m_BrandAudio, SceneObject::Create("BrandAudio", &Owner()).Get());
}

// A routine, because a single attempt could be refused and the scene would then stay on the
// finished animation.
void IntroSceneController::IntroStopped(MeshAnimator&) { StartRoutine(MoveOn()); }

// The navigator may still be busy with bringing this scene in.
Routine IntroSceneController::MoveOn() {
  while (!NavigateToNextScene()) co_await NextFrame();
}

}  // namespace VornaletApp
