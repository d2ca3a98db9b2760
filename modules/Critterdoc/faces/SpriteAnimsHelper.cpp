/*
 * Makes a figure's clips and moods playable as frame ranges. OnCreate gives each a range in
 * PoseFrames and an entry with the same numbers in AtlasAnimations, then lets the base class
 * start. From then on the base counts the frames, and OnFrame adds the poses in between.
 */
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"

#include "engine/core/Time.h"
#include "modules/Critterdoc/game/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

constexpr int kUsualRate = 16;

void SpriteAnimsHelper::Fields(FieldVisitor& f) {
  Toolkit::SpriteAnimsHelper::Fields(f);
  f("moods", moods), f("restMood", restMood), f("AudioEvents", AudioEvents);
}
void SpriteAnimsHelper::NamedSound::Fields(FieldVisitor& f) {
  f("AnimationName", AnimationName);
  AudioEvent::Fields(f);
}

void SpriteAnimsHelper::OnCreate() {
  Ref<Animation> clips = Owner().GetOrAdd<Animation>();
  clips->SetPlayAutomatically(false);
  poses_ = Owner().GetOrAdd<PoseFrames>();
  AtlasAnimations.clear();  // a copy finds its own
  for (const Ref<AnimationState>& state : clips->States())
    AddRange(state, state->Clip()->Wrap() == ClipWrap::kLoop, kUsualRate);
  for (const Ref<Moods>& book : moods) AddMoods(*book);
  // Sounds look for their animation among the ranges, so those must be complete by now.
  for (const NamedSound& sound : AudioEvents) AddSound(sound);
  Toolkit::SpriteAnimsHelper::OnCreate();
}

void SpriteAnimsHelper::AddMoods(const Moods& book) {
  Ref<Animation> clips = Get<Animation>();
  for (const Mood& mood : book.moods) {
    // Of the rest moods only the one called restMood is used. Others are skipped if the name is
    // taken, so the figure's own clips win over the books.
    if (mood.rest ? mood.name != restMood : FindAnimation(mood.name)) continue;
    clips->AddClip(mood.clip, mood.name);
    Ref<AnimationState> state = clips->State(mood.name);
    if (!mood.rest) {
      AddRange(state, mood.loop, mood.fps > 0 ? mood.fps : kUsualRate);
      continue;
    }
    // The rest mood gets no range of frames; it stays enabled on a lower layer and shows where the
    // playing clip moves nothing.
    state->layer = -1;
    state->enabled = true;
  }
}

void SpriteAnimsHelper::AddRange(const Ref<AnimationState>& state, bool loops, int fps) {
  // Rounded to whole frames: 0.4 seconds at 16 a second are 6.4, so 6.
  int length = RoundToInt(state->Length() * static_cast<float>(fps));
  int start = poses_->Add(state, length, static_cast<float>(fps));
  AtlasAnimations.push_back({state->Name(), start, start + length, loops, fps, {}});
}

void SpriteAnimsHelper::AddSound(NamedSound sound) {
  for (AnimationFrameRange& range : AtlasAnimations) {
    if (range.AnimationName != sound.AnimationName) continue;
    // Content counts from the animation's start, the ranges from the first of all: frame 3 of a
    // range that starts at 9 becomes 12. The sound is a copy, so AudioEvents keeps its own number.
    sound.TriggerFrame += range.AnimStartFrame;
    return range.AudioEvents.push_back(sound);
  }
}

bool SpriteAnimsHelper::IsSilent() const {
  return Game_Controller::characterWasSelected || Game_Controller::isLoading;
}

// Faces move between their frames, too.
void SpriteAnimsHelper::OnFrame() {
  Toolkit::SpriteAnimsHelper::OnFrame();
  if (!isPlaying || currentFrame == endFrame) return;
  // With 0.025 seconds left at 16 frames a second the share is 1 - 0.4 = 0.6. Playing backward it
  // is negative and leads to the frame before.
  float share = 1 - static_cast<float>(nextTimeToAdvance - Time::Now()) * fps;
  poses_->ShowBetween(currentFrame, reversed ? -share : share);
}

}  // namespace Critterdoc
