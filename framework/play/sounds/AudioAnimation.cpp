/*
 * Names the saved fields of a flip-book's sounds and finds those that belong to a given frame. The
 * search compares each element's own frame number, so the elements may be stored in any order.
 */
#include "framework/play/sounds/AudioAnimation.h"

#include <algorithm>
#include <iterator>

#include "engine/audio/AudioClip.h"

using namespace engine;

namespace MirelAudio {

void AudioAnimationElement::Fields(FieldVisitor& f) {
  f("AudioClip", AudioClip);
  f("FrameIndex", FrameIndex);
  f("IsLoop", IsLoop);
  f("Pitch", Pitch);
  f("Volume", Volume);
}

void AudioAnimation::Fields(FieldVisitor& f) {
  f("Elements", Elements);
  f("FrameCount", m_FrameCount);
  f("FramesPerSecond", m_FramesPerSecond);
}

std::vector<AudioAnimationElement> AudioAnimation::ElementsAt(int frameIndex) const {
  std::vector<AudioAnimationElement> found;
  // A frame at or past the count yields nothing: with a count of 3, frame 3 stays silent even if
  // an element carries it.
  if (frameIndex < m_FrameCount)
    std::copy_if(
        Elements.begin(), Elements.end(), std::back_inserter(found),
        [frameIndex](const AudioAnimationElement& element) { return element.FrameIndex == frameIndex; });
  return found;
}

}  // namespace MirelAudio
