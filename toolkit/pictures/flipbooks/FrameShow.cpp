/*
 * Shows a frame by its number, either as a sprite from a list or as a jump in a flip-book. Callers
 * use FrameShow::Of and needn't know which it is.
 */
#include "toolkit/pictures/flipbooks/FrameShow.h"

#include <algorithm>

using namespace engine;

namespace Toolkit {

Ref<FrameShow> FrameShow::Of(SceneObject& object) {
  if (Ref<FrameShow> known = object.Get<FrameShow>()) return known;
  return object.Get<MirelEngine::MeshAnimator>() ? object.Add<FlipBookFrames>() : nullptr;
}

void PictureFrames::ShowFrame(int frame) {
  // Kept as asked, even when nothing can be drawn or the picture is clamped: of 4 pictures, frame
  // 7 shows the last.
  CurrentFrame = frame;
  Ref<SpriteRenderer> renderer = Get<SpriteRenderer>();
  if (!renderer || !m_Frames || m_Frames->FramesValues.empty()) return;
  int last = static_cast<int>(m_Frames->FramesValues.size()) - 1;
  renderer->SetSprite(m_Frames->FramesValues[static_cast<size_t>(Clamp(frame, 0, last))]);
}

void FlipBookFrames::ShowFrame(int frame) {
  CurrentFrame = frame;
  if (Ref<MirelEngine::MeshAnimator> book = Get<MirelEngine::MeshAnimator>()) book->Jump(frame);
}

}  // namespace Toolkit
