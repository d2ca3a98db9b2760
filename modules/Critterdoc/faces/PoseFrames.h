#pragma once
// Shows a soft figure, or what clips move, frame by frame: every clip is a range of frames, one range behind
// the other. One pose melts into the next.
#include "engine/animation/Animation.h"
#include "toolkit/pictures/flipbooks/FrameShow.h"

namespace Critterdoc {

class PoseFrames final : public Toolkit::FrameShow {
 public:
  // Where the range begins; it is so many frames long.
  int Add(const engine::Ref<engine::AnimationState>& state, int length, float fps);
  void ShowFrame(int frame) override { ShowBetween(frame, 0); }
  void ShowBetween(int frame, float shareOfNext);  // below 0: of the one before

 private:
  struct Range {
    engine::Ref<engine::AnimationState> state;
    int start = 0;
    float fps = 16;
  };
  std::vector<Range> ranges_;
  int end_ = 0;
  engine::Ref<engine::AnimationState> shown_;
};

}  // namespace Critterdoc
