/*
 * Plays one sound into its group or the master, block by block, from a position with 32 bits after
 * the point. Mix settles how long to wait, how fast to go and how many samples remain; Render gets
 * the frames through Fetch, reads between them and filters; Advance moves on. Gains, standing_ and
 * over_ last into the next block, so that changes fade and an ended voice stays ended.
 */
#include "engine/audio/Voice.h"

#include <cmath>

#include "engine/audio/Bus.h"

namespace engine {

static constexpr int64_t kOneFrame = 1LL << 32;

Voice::Voice(std::shared_ptr<SampleSource> samples, int64_t frame, int64_t start)
    : samples_(std::move(samples)),
      start_(start),
      last_{frame},
      passedReport_{frame},
      position_(frame * kOneFrame) {}

void Voice::Mix(int64_t now, int count, Workspace& work, MixBuffer& master) {
  // With start_ at 1000 and now at 800, a block of 400 begins with 200 samples of waiting. Once
  // begun, a voice doesn't look at start_ again.
  int wait = begun_ ? 0 : static_cast<int>(std::clamp<int64_t>(start_ - now, 0, count));
  bool quiet = now_.held || now_.stopped;
  // A playing voice that falls quiet gets one more block, in which its gains run to 0. Only after
  // that does it stand still.
  if (over_ || wait == count || (quiet && (standing_ || !begun_))) {
    over_ |= now_.stopped;
    return;
  }
  bool fromTheStart = Begin();
  int64_t step = Step();
  float left = quiet || step == 0 ? 0 : now_.left, right = quiet || step == 0 ? 0 : now_.right;
  if (fromTheStart) {
    left_ = left;
    right_ = right;
  }

  count -= wait;
  int run = SamplesLeft(step, count);
  // A voice that is silent before and after isn't rendered, but Advance still moves it on.
  if (run > 0 && (left != 0 || right != 0 || left_ != 0 || right_ != 0)) {
    Render(run, step, work);
    MixBuffer& to = now_.bus ? now_.bus->Join() : master;
    AddSamples(work.out.left, run, left_, left, to.left + wait);
    AddSamples(samples_->channels == 2 ? work.out.right : work.out.left, run, right_, right, to.right + wait);
  }
  left_ = left;
  right_ = right;
  Advance(run, step);
  standing_ = quiet;
  over_ = now_.stopped || SamplesLeft(step, 1) == 0;
}

// True for the first block of a sound that is heard from its start. Others are faded in.
bool Voice::Begin() {
  if (begun_) return false;
  begun_ = true;
  return position_ == (now_.pitch < 0 ? (samples_->frames - 1) * kOneFrame : 0);
}

int64_t Voice::Step() const {
  // At pitch 1, a sound of 44100 Hz moves on by 0.91875 frames a sample. The limit below bounds
  // how many frames a block can fetch into the workspace.
  double frames = static_cast<double>(now_.pitch) * samples_->rate / kMixRate;
  if (now_.bus) frames *= now_.bus->Pitch();
  constexpr double kFastest = Workspace::kFastest;
  return std::llround(std::clamp(frames, -kFastest, kFastest) * kOneFrame);
}

int Voice::SamplesLeft(int64_t step, int most) const {
  if (now_.loop || step == 0) return most;
  // Counts the places still inside the sound, the current one included. With 10 frames and
  // position 7, step 2 reaches 7 and 9, and step -2 reaches 7, 5, 3 and 1.
  int64_t way = step > 0 ? samples_->frames * kOneFrame - position_ + step - 1 : position_ - step;
  return static_cast<int>(std::clamp<int64_t>(way / std::abs(step), 0, most));
}

void Voice::Advance(int count, int64_t step) {
  position_ += step * count;
  int64_t length = samples_->frames * kOneFrame;
  // % keeps the sign, so the length is added for loops that run backwards past 0: in 100 frames,
  // -1 becomes 99.
  if (now_.loop) position_ = (position_ % length + length) % length;
  samples_->Expect(std::clamp<int64_t>(position_ / kOneFrame, 0, samples_->frames - 1), step < 0, now_.loop);
}

void Voice::Render(int count, int64_t step, Workspace& work) {
  int64_t last = position_ + step * (count - 1);
  // The curves need one frame before the lowest place and two after the highest: places 10.5 to 12
  // take the six frames 9 to 14. Backwards, the last place is the lowest.
  int64_t first = (std::min(position_, last) >> 32) - 1;
  Fetch(first, static_cast<int>((std::max(position_, last) >> 32) + 3 - first), work);
  int64_t offset = position_ - first * kOneFrame;
  ReadBetween(work.left, offset, step, count, work.out.left);
  if (samples_->channels == 2) ReadBetween(work.right, offset, step, count, work.out.right);
  // Clearing the unused filter means that it later starts with neither old sound nor a glide from
  // an old frequency.
  if (now_.lowPass > 0)
    filter_.Process(Filter::Kind::kLowPass, now_.lowPass, work.out.left,
                    samples_->channels == 2 ? work.out.right : nullptr, count);
  else
    filter_.Clear();
}

// Frames before and after a sound are silent; a loop goes on with its other end.
void Voice::Fetch(int64_t first, int count, Workspace& work) {
  float* left = work.left;
  float* right = samples_->channels == 2 ? work.right : nullptr;
  int64_t frames = samples_->frames;
  while (count > 0) {
    int64_t frame = now_.loop ? (first % frames + frames) % frames : first;
    bool inside = frame >= 0 && frame < frames;
    // Each run stops at an end of the sound, since Read may only be asked for frames inside it.
    // Six frames from -1 without a loop are one silent frame and then five from frame 0.
    int run = static_cast<int>(std::min<int64_t>(count, inside      ? frames - frame
                                                        : frame < 0 ? -frame
                                                                    : count));
    if (inside) {
      samples_->Read(frame, run, left, right);
    } else {
      std::fill_n(left, run, 0.0f);
      if (right) std::fill_n(right, run, 0.0f);
    }
    first += run;
    count -= run;
    left += run;
    if (right) right += run;
  }
}

}  // namespace engine
