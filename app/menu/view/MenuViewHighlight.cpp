/*
 * Carries one preview through its entrance and its exit, and answers the child in between. Both
 * ways meet in Begin, which puts the objects on a layer, picks the blocker mesh, restarts the
 * effects and starts Run. Run moves the meshes on once a frame and takes them away at the end. All
 * of them share m_Transition, so a new transition replaces the one under way, and OnEnable can
 * pick up one that was left unfinished.
 */
#include "app/menu/view/MenuViewHighlight.h"

#include "app/menu/effects/Fader.h"
#include "app/menu/effects/PositionableAnimator.h"
#include "app/menu/effects/VideoPlayerController.h"
#include "app/menu/view/MenuHighlightHelpers.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Image.h"
#include "framework/base/curves/Easing.h"

using namespace engine;

namespace VornaletBundle {

static constexpr int kCirclePoints = 90;
static constexpr float kDarkest = 0.5f;

void MenuViewHighlight::Fields(FieldVisitor& f) {
  f("m_HighlightCamera", m_HighlightCamera);
  f("m_BlockerMeshRenderer", m_BlockerMeshRenderer);
  f("m_IconBackgroundPanel", m_IconBackgroundPanel);
  f("m_FadePanel", m_FadePanel);
  f("m_PlayButtonController", m_PlayButtonController);
  f("m_PlayButtonBouncer", m_PlayButtonBouncer);
  f("m_LogoBouncer", m_LogoBouncer);
  f("m_MusicAudioSetElement", m_MusicAudioSetElement);
  f("m_PlayAudioSetElementCollection", m_PlayAudioSetElementCollection);
  f("m_VideoPlayerController", m_VideoPlayerController);
}

void MenuViewHighlight::Initialize(const Color& color, Ref<AudioClip> music,
                                   MirelContentDownloader::DownloadItem* download) {
  if (m_IconBackgroundPanel) m_IconBackgroundPanel->SetColor(color);
  if (m_PlayButtonController) {
    // Ends the earlier listening first, or a second Initialize would make one press call OnPlay
    // twice.
    heard_.End();
    heard_.To(m_PlayButtonController->PlayAction, this, &MenuViewHighlight::OnPlay);
    m_PlayButtonController->SetIconColor(color);
    m_PlayButtonController->Enable(download);
  }
  if (m_MusicAudioSetElement) m_MusicAudioSetElement->AudioClip = std::move(music);
}

// Built on first use and then kept. The distance is the blocker's depth in the camera's own space,
// measured just that once, so moving either of them later doesn't change it. Both references must
// be set.
CircularBlockerMeshGenerator& MenuViewHighlight::Blocker() {
  if (!m_BlockerMeshGenerator) {
    float distance =
        m_HighlightCamera->Owner().InverseTransformPoint(m_BlockerMeshRenderer->Owner().Position()).z;
    m_BlockerMeshGenerator =
        std::make_unique<CircularBlockerMeshGenerator>(m_HighlightCamera, distance, kCirclePoints);
  }
  return *m_BlockerMeshGenerator;
}

// --- Coming and going

void MenuViewHighlight::TransitionIn(float duration, Vector2 focus, int layer, float drawOrder) {
  if (m_MusicAudioSetElement) m_MusicAudioSetElement->FadeIn(duration);
  // Must come before Begin, which starts the faders; the other way round this would overwrite what
  // they have set.
  if (m_PlayButtonController) m_PlayButtonController->SetAlpha(0);  // a fader shows it
  Begin(duration, focus, layer, drawOrder, false);
  // Who comes back while it still goes isn't enabled anew.
  for (const auto& late : GetAllBelow<MenuHighlightDelayedActivator>())
    late->ForceTriggerHostOnEnableDisable(true);
}

void MenuViewHighlight::TransitionOut(float duration, Vector2 focus, int layer, float drawOrder) {
  // The play button is switched off before anything moves, so a preview on its way out can't be
  // pressed.
  Shutdown();
  // The music is gone halfway through: with a duration of 0.6 seconds it fades within 0.3.
  if (m_MusicAudioSetElement) m_MusicAudioSetElement->FadeOut(duration / 2);
  Begin(duration, focus, layer, drawOrder, true);
}

void MenuViewHighlight::Begin(float duration, Vector2 focus, int layer, float drawOrder, bool out) {
  Owner().SetLayerBelow(layer);
  // One bit a layer: layer 8 gives a mask of 256, and the camera draws that layer alone.
  m_HighlightCamera->cullingMask = 1u << layer;
  m_HighlightCamera->depth = drawOrder;
  m_BlockerMeshRenderer->SetSharedMesh(out ? Blocker().InnerMesh() : Blocker().OuterMesh());
  Blocker().SetFocus(focus);
  RestartEffects();
  // Two runs at once would write different progress to the same meshes.
  m_Transition.Stop();
  m_GoesOut = out;
  m_Transition = StartRoutine(Run(duration, out));
}

void MenuViewHighlight::ShowProgress(float progress, bool out) {
  Blocker().UpdateMeshes(progress);
  // Going out, the panel's alpha rises with the circle: 0.25 at half progress, 0.5 at the end.
  // Coming in it is held at 0, which also clears the darkness left by an earlier exit.
  if (m_FadePanel) m_FadePanel->SetColor(m_FadePanel->GetColor().WithAlpha(out ? progress * kDarkest : 0));
}

Routine MenuViewHighlight::Run(float duration, bool out) {
  // A duration of 0 skips the loop, so nothing is divided by it, and the preview goes straight to
  // its final look.
  for (float elapsed = 0; elapsed < duration; elapsed += Time::DeltaTime()) {
    ShowProgress(MirelEasing::Quartic::EaseInOut(0.0f, 1.0f, elapsed / duration), out);
    co_await NextFrame();
  }
  // The loop ends before the share reaches 1, so the last step is set by hand. It stays for one
  // frame before the mesh goes.
  ShowProgress(1, out);
  co_await NextFrame();
  // Emptied before the object is switched off, so that OnEnable finds nothing to go on with when
  // it is shown again.
  m_Transition = {};
  m_BlockerMeshRenderer->SetSharedMesh(nullptr);
  if (out) Owner().SetActive(false);
}

void MenuViewHighlight::RestartEffects() {
  for (const auto& animator : GetAllBelow<PositionableAnimator>()) {
    animator->ForceStop();
    animator->StartAnimation();
  }
  for (const auto& fader : GetAllBelow<Fader>()) {
    fader->ForceStop();
    fader->StartAnimation();
  }
}

// Hidden and shown again with the menu: the transition goes on.
void MenuViewHighlight::OnEnable() {
  if (!m_Transition || m_Transition.Done()) return;
  // Only on the way in; on the way out TransitionOut has already sent the music away.
  if (!m_GoesOut && m_MusicAudioSetElement) m_MusicAudioSetElement->FadeIn(0.5f);
  StartRoutine(m_Transition);
}

// Also the first step of TransitionOut, so listeners of OnShutdown hear it again if that follows a
// direct call.
void MenuViewHighlight::Shutdown() {
  if (m_PlayButtonController) m_PlayButtonController->Disable();
  OnShutdown();
}

void MenuViewHighlight::OnMenuVisibilityChanged(bool isVisible) {
  // Switches the camera's object and not its own.
  m_HighlightCamera->Owner().SetActive(isVisible);
  for (const auto& late : GetAllBelow<MenuHighlightDelayedActivator>())
    late->ForceTriggerHostOnEnableDisable(isVisible);
  if (m_VideoPlayerController) m_VideoPlayerController->SetIsMuted(!isVisible);
  if (!m_MusicAudioSetElement) return;
  if (isVisible)
    m_MusicAudioSetElement->FadeIn(0);
  else
    m_MusicAudioSetElement->Stop();
}

// --- Answers to the child

void MenuViewHighlight::DoReselect() {
  for (const auto& bouncer : {m_LogoBouncer, m_PlayButtonBouncer})
    if (bouncer) bouncer->Bounce();
}

// Reached through the controller's PlayAction, which is raised only while the widget shows its
// play icon.
void MenuViewHighlight::OnPlay() {
  if (m_PlayAudioSetElementCollection) m_PlayAudioSetElementCollection->Play();
  DoReselect();
}

}  // namespace VornaletBundle
