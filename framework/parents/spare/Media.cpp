/*
 * Plays a clip at a set volume on request, and sizes a video to cover its box or the screen's
 * width. The sound goes through the shared AudioManager and is skipped without a manager or clip.
 * The video is sized at each repaint of its view; until the first one, enabling or starting does
 * it instead.
 */
#include "framework/parents/spare/Media.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/screens/views/ViewListener.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using MirelAudio::AudioManager;

namespace MirelStore {

void TriggerableAudioComponent::Fields(FieldVisitor& f) {
  f("m_AudioClip", m_AudioClip), f("m_Volume", m_Volume);
  f.Operation("OnPlayAudioClip", this, &TriggerableAudioComponent::OnPlayAudioClip);
}

void TriggerableAudioComponent::OnPlayAudioClip() {
  Ref<AudioManager> manager = AudioManager::Instance();
  if (!manager || !m_AudioClip) return;
  if (Ref<MirelAudio::AudioPlayer> player = manager->Play(m_AudioClip)) player->SetVolume(m_Volume);
}

void VideoResizerComponent::Fields(FieldVisitor& f) {
  f("m_VideoRectTransform", m_VideoRectTransform);
  f("m_VideoComponent", m_VideoComponent);
  f("m_VideoBoundingBox", m_VideoBoundingBox);
}

void VideoResizerComponent::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) {
                                               OnViewRepaint();
                                               m_DidCallOnViewRepaint = true;
                                             }};
}

void VideoResizerComponent::OnEnable() {
  if (!m_DidCallOnViewRepaint) OnViewRepaint();
}

// The larger of two heights wins, so that both directions are covered. In a box 300 by 200 a ratio
// of 2 needs 200 for the height and 150 for the width, which gives 400 by 200. Without a box, a
// screen 1000 wide at scale 2 and a distance of -100 give the larger of 100 and 250, so 500 by
// 250.
Vector2 VideoResizerComponent::SizeFor(float ratio, float screenWidth, float scale, float distance,
                                       const RectTransform* box) {
  float least = box ? box->Height() : std::abs(distance);
  float height = std::max(least, box ? box->Width() / ratio : screenWidth / ratio / (scale == 0 ? 1 : scale));
  float width = ratio * height;
  // The height already allows for the box's width, so with a positive ratio this mends only what
  // rounding took off.
  return box && width < box->Width() ? Vector2(box->Width(), box->Width() / ratio) : Vector2(width, height);
}

void VideoResizerComponent::OnViewRepaint() {
  Canvas* canvas = Canvas::Of(Owner());
  if (!canvas) return Log::Info("[VideoResizerComponent] No canvas found for resizer to scale");
  if (!m_VideoRectTransform || !m_VideoComponent) return;
  m_VideoRectTransform->SetSizeDelta(
      SizeFor(m_VideoComponent->VideoSizeRatio(), Screen::Width(), canvas->ScaleFactor(),
              m_VideoRectTransform->AnchoredPosition().y, m_VideoBoundingBox.Get()));
}

}  // namespace MirelStore
