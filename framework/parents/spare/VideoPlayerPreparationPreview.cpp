/*
 * Hides a preview object once its video player is prepared, whether that is already so on enabling
 * or is reported later by OnPrepared; without a player the preview is shown.
 */
#include "framework/parents/spare/VideoPlayerPreparationPreview.h"

using namespace engine;

namespace MirelProductPromo {

void VideoPlayerPreparationPreview::OnEnable() {
  if (!m_VideoPlayer) {
    if (m_Preview) m_Preview->SetActive(true);
  } else if (m_VideoPlayer->IsPrepared()) {
    StartRoutine(DeactivatePlaceholderDelayedImpl());
  } else {
    heard_.To(m_VideoPlayer->OnPrepared, this, &VideoPlayerPreparationPreview::OnVideoPlayerPrepareCompleted);
  }
}

void VideoPlayerPreparationPreview::OnDisable() { heard_.End(); }

void VideoPlayerPreparationPreview::OnVideoPlayerPrepareCompleted(VideoPlayer*) {
  StartRoutine(DeactivatePlaceholderDelayedImpl());
}

Routine VideoPlayerPreparationPreview::DeactivatePlaceholderDelayedImpl() {
  // Keeps the preview up until this frame has been drawn.
  co_await EndOfFrame();
  if (m_Preview) m_Preview->SetActive(false);
}

}  // namespace MirelProductPromo
