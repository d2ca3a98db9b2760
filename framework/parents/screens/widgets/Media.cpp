/*
 * Plays a screen's video and its sound. VideoComponent draws the video into a texture, prepares it
 * behind a still picture and starts it once the player reports that it is ready.
 * ViewAudioComponent hooks into the screen's ViewListener, starts its clip when the screen appears
 * and fades it out when the screen leaves.
 */
#include "framework/parents/screens/widgets/Media.h"

#include "framework/parents/screens/views/ViewListener.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using MirelAudio::AudioManager;

namespace MirelStore {

// --- VideoComponent

void VideoComponent::Fields(FieldVisitor& f) {
  f("m_VideoImage", m_VideoImage), f("m_PreviewImage", m_PreviewImage);
  f("m_VideoWidth", m_VideoWidth), f("m_VideoHeight", m_VideoHeight);
  f("m_StartingFrame", m_StartingFrame);
  f("m_VideoPlayer", m_VideoPlayer);
}

Ref<VideoPlayer> VideoComponent::VideoPlayer() {
  if (!m_VideoPlayer) m_VideoPlayer = Get<engine::VideoPlayer>();
  return m_VideoPlayer;
}
float VideoComponent::VideoSizeRatio() const {
  // An unset height gives 1 instead of a division by zero; 1920 by 1080 gives about 1.78.
  return m_VideoHeight == 0 ? 1 : static_cast<float>(m_VideoWidth) / static_cast<float>(m_VideoHeight);
}

void VideoComponent::Repaint() {
  if (!VideoPlayer()) return;
  if (m_PreviewImage) m_PreviewImage->Owner().SetActive(false);
  if (m_VideoImage && m_VideoWidth > 0 && m_VideoHeight > 0) {
    // Made once and used again, since Repaint runs with each OnEnable.
    if (!m_VideoRenderTexture)
      m_VideoRenderTexture = Ref<RenderTexture>(new RenderTexture(m_VideoWidth, m_VideoHeight, false));
    m_VideoImage->SetTexture(m_VideoRenderTexture);
    m_VideoPlayer->SetTarget(m_VideoRenderTexture);
  }
  // A player that is ready needs no preview, which was hidden above; otherwise it comes back until
  // the video plays.
  if (m_VideoPlayer->IsPrepared()) return;
  if (m_PreviewImage) m_PreviewImage->Owner().SetActive(true);
  m_VideoPlayer->SetFrame(m_StartingFrame);
  // Repaint can come again before the player is ready; without this the handler would be
  // subscribed twice.
  heard_.End();
  heard_.To(m_VideoPlayer->OnPrepared, this, &VideoComponent::OnVideoPlayerPrepared);
  m_VideoPlayer->Prepare();
}

void VideoComponent::OnVideoPlayerPrepared(engine::VideoPlayer* player) {
  player->Pause();
  StartRoutine(PlayThenHidePreview());
}
// The preview stays until the end of a frame after Play, which gives the video time to draw. The
// references can be gone after a wait, hence the checks.
Routine VideoComponent::PlayThenHidePreview() {
  co_await EndOfFrame();
  if (m_VideoPlayer) m_VideoPlayer->Play();
  co_await EndOfFrame();
  if (m_PreviewImage) m_PreviewImage->Owner().SetActive(false);
}

void VideoComponent::OnFocus(bool focused) {
  if (!m_VideoPlayer) return;
  if (!focused) {
    // -1 marks a video that wasn't playing, so that getting the focus back doesn't start it.
    m_ResumeFrame = m_VideoPlayer->IsPlaying() ? m_VideoPlayer->Frame() : -1;
    if (m_ResumeFrame >= 0) m_VideoPlayer->Pause();
  } else if (m_ResumeFrame >= 0 && Owner().IsActive()) {
    StartRoutine(Resume(m_ResumeFrame));
  }
}
Routine VideoComponent::Resume(int64_t frame) {
  m_VideoPlayer->SetFrame(frame);
  m_VideoPlayer->Prepare();
  co_await EndOfFrame();
  if (m_VideoPlayer) m_VideoPlayer->Play();
}

// --- Sounds

void ViewAudioComponent::Fields(FieldVisitor& f) {
  f("m_AudioClip", m_AudioClip);
  f("m_Loop", m_Loop), f("m_FadeIn", m_FadeIn);
  f("m_FadeDuration", m_FadeDuration), f("m_Volume", m_Volume);
  f("m_AudioStartType", m_AudioStartType);
}

void ViewAudioComponent::OnCreate() {
  // Each callback has room for one, so another component on this object that sets the same ones
  // would replace these.
  ViewListener& listener = ViewListener::Of(*this);
  listener.ViewWillAppearImpl = {this, [this](View&, bool) {
                                   if (m_AudioStartType == StartType::WillViewAppear) PlayAudio();
                                 }};
  listener.ViewDidAppearImpl = {this, [this](View&, bool) {
                                  if (m_AudioStartType == StartType::DidViewAppear) PlayAudio();
                                }};
  listener.ViewWillDisappearImpl = {this, [this](View&, bool) { FadeOut(); }};
}

void ViewAudioComponent::PlayAudio() {
  Ref<AudioManager> manager = AudioManager::Instance();
  if (!manager || !m_AudioClip) return;
  if (!m_AudioPlayer) {
    m_AudioPlayer = manager->Play(m_AudioClip);
    if (!m_AudioPlayer) return;
    m_AudioPlayer->Source().SetLoop(m_Loop);
  }
  m_FadeIn ? m_AudioPlayer->FadeVolume(0, m_Volume, m_FadeDuration) : m_AudioPlayer->SetVolume(m_Volume);
}

void ViewAudioComponent::FadeOut() {
  static constexpr float kSeconds = 0.5f;
  // The player is let go only when the fade has ended; with the reference cleared, the next
  // PlayAudio begins a new one.
  if (m_AudioPlayer)
    m_AudioPlayer->FadeVolume(-1, 0, kSeconds, {this, [this](MirelAudio::AudioPlayer* player) {
                                                  player->Stop(false);
                                                  m_AudioPlayer = nullptr;
                                                }});
}
void ViewAudioComponent::OnDestroy() {
  if (m_AudioPlayer && m_AudioPlayer->IsPlaying()) m_AudioPlayer->Stop(false);
}

}  // namespace MirelStore
