#pragma once
// Shows a soft figure as a sprite animation shows frames: each range of frames is a clip of its moves, or a
// shape of its face that comes and goes. Between two frames the figure glides on, so that few frames a second
// look smooth.
//
//   LivingBody: {moves: CatMoves.asset}
//   BodyFrames: {clips: [0 to 23 = Idle, 24 to 40 = Eat, 41 to 46 = shape Happy]}
//   SpriteAnimsHelper: {makePixelPerfect: false, AtlasAnimations: [...]}
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/pictures/flipbooks/FrameShow.h"

namespace Toolkit {

class BodyFrames final : public FrameShow {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Clips", m_Clips); }
  void ShowFrame(int frame) override;
  void OnFrame() override;

 private:
  struct Range {
    int from = 0, to = 0;
    std::string clip;
    bool isShape = false;
    void Fields(engine::FieldVisitor& f) {
      f("from", from), f("to", to), f("clip", clip), f("isShape", isShape);
    }
    void ReadText(std::string_view text);
    bool Holds(int frame) const { return frame >= from && frame <= to; }
    float ShareOf(int frame) const;
  };
  void ShowClip(const Range& range, int frame);
  void SetShape(const std::string& shape, float weight);

  std::vector<Range> m_Clips;
  engine::Ref<engine::AnimationState> state_;
  const Range* shape_ = nullptr;
  float goal_ = 0, shapeGoal_ = 0, shapeNow_ = 0;  // laps; up to 100
};

}  // namespace Toolkit
