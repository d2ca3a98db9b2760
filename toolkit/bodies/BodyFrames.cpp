/*
 * Turns a frame number into a place in a clip or a weight of a blend shape. ShowFrame finds the
 * ranges that hold the frame and only sets goals; OnFrame then moves the pose and the face towards
 * them. The clips themselves stand still at speed 0, so the time set here is what moves them.
 */
#include "toolkit/bodies/BodyFrames.h"

#include <cmath>

#include "engine/core/Time.h"
#include "toolkit/utils/Words.h"

using namespace engine;

namespace Toolkit {

static constexpr float kFollow = 22;  // how fast it glides to the frame, a second

void BodyFrames::Range::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  // A single number is a range of one frame, unless "to" follows.
  from = to = words.Whole();
  while (words.More()) {
    std::string word = words.Next();
    if (word == "to")
      to = words.Whole();
    else if (word == "shape")
      isShape = true;
    else if (word != "=")
      clip = word;
  }
  if (clip.empty() || to < from) throw std::invalid_argument("frames are written as \"0 to 23 = Idle\"");
}

float BodyFrames::Range::ShareOf(int frame) const {
  // In 0 to 23, frame 0 gives 0 and frame 23 gives 1. A single frame counts as fully reached,
  // which also avoids dividing by zero.
  return to > from ? static_cast<float>(frame - from) / static_cast<float>(to - from) : 1;
}

void BodyFrames::ShowFrame(int frame) {
  CurrentFrame = frame;
  const Range* shape = nullptr;
  for (const Range& range : m_Clips) {
    if (!range.Holds(frame)) continue;
    if (range.isShape)
      shape = &range;
    else
      ShowClip(range, frame);
  }
  // The old shape is cleared at once, as OnFrame only looks after the current one.
  if (shape != shape_ && shape_) SetShape(shape_->clip, 0);
  if (shape != shape_) shapeNow_ = 0;
  // Points into m_Clips, so that list must not change while a shape is shown.
  shape_ = shape;
  shapeGoal_ = shape ? 100 * shape->ShareOf(frame) : 0;
}

void BodyFrames::ShowClip(const Range& range, int frame) {
  Ref<Animation> player = Get<Animation>();
  Ref<AnimationState> state = player ? player->State(range.clip) : nullptr;
  if (!state) return;
  goal_ = range.ShareOf(frame);
  // Already playing: the new goal is enough, and another fade would start it over.
  if (state == state_ && player->IsPlaying(range.clip)) return;
  state_ = state;
  state->SetNormalizedTime(goal_);
  player->CrossFade(range.clip, 0.15f);
  state->speed = 0;
}

void BodyFrames::OnFrame() {
  // The share grows with the time passed, so the glide takes equally long at any frame rate. At 60
  // frames a second it is about 0.31.
  float share = 1 - std::exp(-kFollow * Time::DeltaTime());
  if (state_) {
    // In a loop, going from 0.95 to 0 is a way of -0.95; rounding takes off -1 and leaves 0.05
    // forwards. A way above 0.4 is jumped instead.
    float now = state_->NormalizedTime(), way = goal_ - now;
    // From the last frame to the first it goes on, not back.
    if (state_->Clip()->Wrap() == ClipWrap::kLoop) way -= std::round(way);
    state_->SetNormalizedTime(std::abs(way) > 0.4f ? goal_ : now + way * share);
  }
  if (!shape_) return;
  shapeNow_ += (shapeGoal_ - shapeNow_) * share;
  SetShape(shape_->clip, shapeNow_);
}

void BodyFrames::SetShape(const std::string& shape, float weight) {
  Ref<SkinnedMeshRenderer> skin = Get<SkinnedMeshRenderer>();
  if (!skin || !skin->SharedMesh()) return;
  const std::vector<BlendShape>& shapes = skin->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i)
    if (shapes[i].name == shape) skin->SetBlendShapeWeight(static_cast<int>(i), weight);
}

}  // namespace Toolkit
