/*
 * Lays clips end to end on one line of frame numbers and shows any frame by finding its range and
 * setting the clip's time. Add has to come before a frame can be shown.
 */
#include "modules/Critterdoc/faces/PoseFrames.h"

#include <algorithm>

using namespace engine;

namespace Critterdoc {

int PoseFrames::Add(const Ref<AnimationState>& state, int length, float fps) {
  state->wrap = ClipWrap::kClampForever;
  ranges_.push_back({state, end_, fps});
  // The end frame belongs to the range, too: a length of 8 from 0 takes frames 0 to 8, and the
  // next range starts at 9.
  end_ += length + 1;
  return ranges_.back().start;
}

void PoseFrames::ShowBetween(int frame, float shareOfNext) {
  constexpr float kBlend = 0.1f;
  CurrentFrame = frame;
  auto next = std::ranges::upper_bound(ranges_, frame, {}, &Range::start);
  // No range starts at or before this frame, so the pose stays.
  if (next == ranges_.begin()) return;
  const Range& range = *std::prev(next);
  if (range.state != shown_) {
    Get<Animation>()->CrossFade(range.state->Name(), shown_ ? kBlend : 0);
    shown_ = range.state;
    // The clip must not run by itself; its time is set below.
    shown_->speed = 0;
  }
  shown_->SetTime((static_cast<float>(frame - range.start) + shareOfNext) / range.fps);
}

}  // namespace Critterdoc
