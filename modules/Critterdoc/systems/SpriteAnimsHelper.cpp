#include "modules/Critterdoc/systems/SpriteAnimsHelper.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Critterdoc/systems/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

void SpriteAnimsHelper::AudioEvent::Fields(FieldVisitor& f) {
  f("SoundClips", SoundClips), f("TriggerFrame", TriggerFrame), f("CustomVolume", CustomVolume),
      f("CustomPitch", CustomPitch), f("CustomAudioSource", CustomAudioSource);
}
void SpriteAnimsHelper::AnimationFrameRange::Fields(FieldVisitor& f) {
  f("AnimationName", AnimationName), f("AnimStartFrame", AnimStartFrame), f("AnimEndFrame", AnimEndFrame),
      f("AnimLoop", AnimLoop), f("AnimFPS", AnimFPS), f("AudioEvents", AudioEvents);
}
void SpriteAnimsHelper::Fields(FieldVisitor& f) {
  f("AtlasAnimations", AtlasAnimations), f("playRandomAnimations", playRandomAnimations),
      f("randomAnimTimings", randomAnimTimings), f("PlayAutomaticAnim", PlayAutomaticAnim);
}

void SpriteAnimsHelper::OnCreate() {
  MyAnim = Get<Animation>();
  if (playRandomAnimations)
    StartRoutine(RandomAnims());
  else if (!PlayAutomaticAnim.empty())
    Play(PlayAutomaticAnim);
  else
    SetAnimation({});
}

int SpriteAnimsHelper::Find(const std::string& animName) const {
  for (size_t i = 0; i < AtlasAnimations.size(); ++i)
    if (AtlasAnimations[i].AnimationName == animName) return static_cast<int>(i);
  return -1;
}

bool SpriteAnimsHelper::Play(const std::string& animName, int startFromFrame, bool reverse) {
  Owner().SetActive(true);
  if (startFromFrame >= 0) currentFrame = startFromFrame;
  SetAnimation(animName, reverse, startFromFrame >= 0);
  isPlaying = Owner().IsActive();
  nextTimeToAdvance = Time::Now() + 1 / fps;
  return isPlaying;
}

void SpriteAnimsHelper::SetAnimation(const std::string& animName, bool reverse, bool overrideStartFrame) {
  isPlaying = false;
  reversed = reverse;
  if (!AtlasAnimations.empty()) {
    int found = animName.empty() ? currentAnimIndex : Find(animName);
    if (found < 0) return Owner().SetActive(false);
    int before = currentFrame;
    Load(found);
    if (overrideStartFrame) currentFrame = before;
  }
  Show();
  PlayFrameSounds();
}

void SpriteAnimsHelper::Load(int index) {
  const AnimationFrameRange& range = AtlasAnimations[index];
  currentAnimIndex = index;
  startFrame = reversed ? range.AnimEndFrame : range.AnimStartFrame;
  endFrame = reversed ? range.AnimStartFrame : range.AnimEndFrame;
  currentFrame = startFrame;
  loop = range.AnimLoop;
  fps = static_cast<float>(range.AnimFPS);
}

void SpriteAnimsHelper::SetFrame(int setFrame) {
  currentFrame = setFrame;
  Show();
}

bool SpriteAnimsHelper::ShowFramePercent(float percent, bool floorIt) {
  float frame = static_cast<float>(startFrame) + Clamp01(percent) * static_cast<float>(endFrame - startFrame);
  currentFrame = static_cast<int>(floorIt ? std::floor(frame) : frame);
  Show();
  PlayFrameSounds();
  return currentFrame == endFrame;
}

float SpriteAnimsHelper::GetLengthSeconds(const std::string& animName) const {
  if (animName.empty()) return std::abs(static_cast<float>(endFrame - startFrame) / fps);
  int found = Find(animName);
  if (found < 0) return 0;
  const AnimationFrameRange& range = AtlasAnimations[found];
  return std::abs(static_cast<float>(range.AnimEndFrame - range.AnimStartFrame) /
                  static_cast<float>(range.AnimFPS));
}

int SpriteAnimsHelper::GetLengthFrames(const std::string& animName) const {
  int found = animName.empty() ? -1 : Find(animName);
  if (found < 0) return std::abs(endFrame - startFrame);
  return std::abs(AtlasAnimations[found].AnimEndFrame - AtlasAnimations[found].AnimStartFrame);
}

bool SpriteAnimsHelper::Advance() {
  if (currentFrame != endFrame) {
    currentFrame += reversed ? -1 : 1;
    return false;
  }
  if (loop) currentFrame = startFrame;
  return !loop;
}

void SpriteAnimsHelper::AdvanceAnimation(int steps) {
  for (int i = 0; i < steps; ++i) {
    Advance();
    Show();
    PlayFrameSounds();
  }
}

void SpriteAnimsHelper::OnFrame() {
  if (!isPlaying || Time::Now() <= nextTimeToAdvance) return;
  while (isPlaying && nextTimeToAdvance < Time::Now()) {
    nextTimeToAdvance += 1 / fps;
    PlayFrameSounds();
    if (Advance()) isPlaying = false;
  }
  Show();
}

void SpriteAnimsHelper::Show() {
  if (!MyAnim || !MyAnim->Clip()) return;
  Ref<AnimationState> state = MyAnim->State(MyAnim->Clip()->Name());
  state->enabled = true;
  state->speed = 0;
  state->SetTime(static_cast<float>(currentFrame) / kFramesPerSecond);
}

void SpriteAnimsHelper::PlayFrameSounds() const {
  if (AtlasAnimations.empty() || Game_Controller::characterWasSelected || Game_Controller::isLoading) return;
  for (const AudioEvent& event : AtlasAnimations[currentAnimIndex].AudioEvents)
    if (event.TriggerFrame == currentFrame) SayLike(event.CustomAudioSource, OneOf(event.SoundClips));
}

Routine SpriteAnimsHelper::RandomAnims() {
  SetAnimation({});
  for (;;) {
    co_await Seconds(Random::Range(randomAnimTimings.x, randomAnimTimings.y));
    Play(AtlasAnimations[Random::Range(0, static_cast<int>(AtlasAnimations.size()))].AnimationName);
    co_await Seconds(GetLengthSeconds());
  }
}

}  // namespace Critterdoc
