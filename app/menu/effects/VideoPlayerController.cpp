/*
 * Plays a video into a texture that a raw image shows. Being enabled, it either plays what the
 * player has or loads a clip by its id and prepares it. OnPrepared then takes over the clip's
 * size, fades the still image out and starts the picture. While it plays, the frame step replaces
 * the texture whenever the size of the raw image changes.
 */
#include "app/menu/effects/VideoPlayerController.h"

#include "engine/core/Time.h"
#include "engine/ui/RectTransform.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

using namespace engine;
using MirelCore::ResourceReference;
using MirelCore::ResourceReferenceLoader;

namespace VornaletBundle {

static constexpr float kFadeSeconds = 0.25f;

void VideoPlayerController::Fields(FieldVisitor& f) {
  f("m_VideoImage", m_VideoImage);
  f("m_StillImage", m_StillImage);
  f("m_VideoResourceGuid", m_VideoResourceGuid);
  f("m_VideoWidth", m_VideoWidth);
  f("m_VideoHeight", m_VideoHeight);
}

void VideoPlayerController::OnCreate() {
  m_VideoPlayer = Get<VideoPlayer>();
  if (!m_VideoImage) m_VideoImage = GetBelow<RawImage>();
}

void VideoPlayerController::OnDestroy() {
  // The player and the image let go of the texture before the reference here is dropped.
  if (m_VideoPlayer) m_VideoPlayer->SetTarget(nullptr);
  if (m_VideoImage) m_VideoImage->SetTexture(nullptr);
  m_VideoRenderTexture = nullptr;
}

bool VideoPlayerController::IsVideoLoadingRequired() const {
  return m_VideoPlayer && m_VideoPlayer->File().empty() && !m_VideoPlayer->Clip();
}

void VideoPlayerController::Init() {
  if (!m_VideoPlayer) return ShowStillImage(true);
  // It may be enabled again during a load, so the older load and, below, the older listener end
  // before new ones begin.
  m_Loading.Stop();
  ShowStillImage(!m_VideoPlayer->IsPrepared());
  heard_.End();
  if (!m_VideoPlayer->IsPrepared())
    heard_.To(m_VideoPlayer->OnPrepared, this, &VideoPlayerController::OnPrepared);
  if (IsVideoLoadingRequired() && HasVideoToLoad())
    m_Loading = StartRoutine(LoadVideo());
  else
    m_VideoPlayer->Play();
}

// Whatever isn't a video leaves the still image in its place.
Routine VideoPlayerController::LoadVideo() {
  auto reference = MakeAsset<ResourceReference>(m_VideoResourceGuid);
  auto request = ResourceReferenceLoader::LoadAsync<VideoClip>(reference.Get());
  co_await request;
  Ref<VideoClip> clip = request->Asset<VideoClip>();
  // The player is checked again because it may have gone during the wait.
  if (!clip || !m_VideoPlayer) co_return;
  m_VideoPlayer->SetClip(clip);
  m_VideoPlayer->Prepare();
}

void VideoPlayerController::OnPrepared(VideoPlayer* player) {
  heard_.End();
  // The size comes first because UpdateVideo takes the aspect ratio from it. Play comes before
  // UpdateVideo, which returns at once while nothing plays.
  m_VideoWidth = player->Width();
  m_VideoHeight = player->Height();
  FadeStillImage();
  player->Play();
  UpdateVideo();
}

// --- The picture

void VideoPlayerController::UpdateVideo() {
  if (!m_VideoImage || !m_VideoPlayer || !m_VideoPlayer->IsPlaying()) return;
  Vector2 size = m_VideoImage->GetRectTransform().GetRect().Size();
  if (!UpdateRenderTexture(static_cast<int>(size.x), static_cast<int>(size.y))) return;
  m_VideoImage->SetTexture(m_VideoRenderTexture);
  // The video covers the image and the rest sticks out. At 1950 x 720 the ratio is about 2.71: an
  // image of 1000 x 500 is narrower than 1354, so the height is fitted, while one of 1500 x 500
  // takes the width.
  m_VideoPlayer->SetFit(size.x <= size.y * VideoAspectRatio() ? VideoFit::kHeight : VideoFit::kWidth);
  m_VideoPlayer->SetTarget(m_VideoRenderTexture);
}

// Whether there is another one now.
bool VideoPlayerController::UpdateRenderTexture(int width, int height) {
  const Ref<RenderTexture>& old = m_VideoRenderTexture;
  // With a texture, the same size means no change; without one, an empty size does. Going from 640
  // x 360 to 0 x 0 thus drops the texture and returns true, so that UpdateVideo takes it from the
  // image and the player, too.
  if (old ? old->Width() == width && old->Height() == height : width <= 0 || height <= 0) return false;
  m_VideoRenderTexture = width > 0 && height > 0 ? MakeAsset<RenderTexture>(width, height, false) : nullptr;
  return true;
}

void VideoPlayerController::SetIsMuted(bool muted) {
  if (m_VideoPlayer) m_VideoPlayer->SetMute(muted);
}

// --- The still image

void VideoPlayerController::SetStillAlpha(float alpha) {
  if (m_StillImage) m_StillImage->SetColor({1, 1, 1, alpha});
}

void VideoPlayerController::ShowStillImage(bool show) { SetStillAlpha(show ? 1 : 0); }

void VideoPlayerController::FadeStillImage() { StartRoutine(FadeOut()); }

Routine VideoPlayerController::FadeOut() {
  // Unscaled time keeps the fade at its length when the game's time is slowed or halted. After 0.1
  // seconds alpha is 1 - 0.1 / 0.25 = 0.6.
  for (float elapsed = 0; elapsed < kFadeSeconds; elapsed += Time::UnscaledDeltaTime()) {
    SetStillAlpha(1 - elapsed / kFadeSeconds);
    co_await NextFrame();
  }
  // The loop ends before it has set 0 itself.
  SetStillAlpha(0);
}

}  // namespace VornaletBundle
