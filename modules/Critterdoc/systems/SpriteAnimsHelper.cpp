/*
 * Plays animations as counted frames, although the poses come from the clips of an Animation.
 * OnCreate turns the clips and moods into named frame ranges; Play finds one through SetAnimation
 * and Load, and OnFrame steps through it with Advance. Show sets the clip's time from the current
 * frame, and PlayFrameSounds starts the sounds bound to that frame. The ranges must be collected
 * before anything is played, since names are looked up there.
 */
#include "modules/Critterdoc/systems/SpriteAnimsHelper.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/systems/Game_Controller.h"
#include "modules/Critterdoc/systems/ScopedAsset.h"

using namespace engine;

namespace Critterdoc {

void SpriteAnimsHelper::AudioEvent::Fields(FieldVisitor& f) {
  f("AnimationName", AnimationName), f("SoundClips", SoundClips), f("TriggerFrame", TriggerFrame),
      f("CustomVolume", CustomVolume), f("CustomPitch", CustomPitch),
      f("CustomAudioSource", CustomAudioSource);
}
void SpriteAnimsHelper::Fields(FieldVisitor& f) {
  f("moods", moods), f("only", only), f("restMood", restMood), f("AnimFPS", AnimFPS),
      f("AudioEvents", AudioEvents), f("playRandomAnimations", playRandomAnimations),
      f("randomAnimTimings", randomAnimTimings), f("PlayAutomaticAnim", PlayAutomaticAnim),
      f("LoadMaterialName", LoadMaterialName), f("makePixelPerfect", makePixelPerfect);
  pixel_.Fields(f);
}

void SpriteAnimsHelper::OnCreate() {
  Ref<Renderer> picture = GetBelow<Renderer>(Inactive::kInclude);
  if (picture && !LoadMaterialName.empty()) picture->SetSharedMaterial(LoadForScreen(LoadMaterialName));
  if (makePixelPerfect) Owner().SetLocalScale(pixel_.Scale());
  MyAnim = Owner().GetOrAdd<Animation>();
  // The clips must not run by themselves, as Show sets their time.
  MyAnim->SetPlayAutomatically(false);
  CollectRanges();
  // Events without a source of their own use the one on this object; if that is missing too,
  // PlayFrameSounds skips them.
  for (AudioEvent& event : AudioEvents)
    if (!event.CustomAudioSource) event.CustomAudioSource = Get<AudioSource>();
  // Random animations go before PlayAutomaticAnim. With neither, the first range is shown standing
  // still.
  if (playRandomAnimations)
    StartRoutine(RandomAnims(), "RandomAnims");
  else if (!PlayAutomaticAnim.empty())
    Play(PlayAutomaticAnim);
  else
    SetAnimation({});
}

void SpriteAnimsHelper::CollectRanges() {
  // The object's own clips come first, so they win over moods of the same name.
  for (const Ref<AnimationState>& state : MyAnim->States())
    AddRange(*state, state->Clip()->Wrap() == ClipWrap::kLoop, AnimFPS);
  for (const Ref<Moods>& book : moods) AddMoods(*book);
}

void SpriteAnimsHelper::AddMoods(const Moods& book) {
  for (const Mood& mood : book.moods) {
    // Of the rest moods only the one named restMood is taken; of the others, those whose name
    // isn't found yet.
    if (mood.rest ? mood.name != restMood : FindAnimation(mood.name)) continue;
    MyAnim->AddClip(mood.clip, mood.name);
    Ref<AnimationState> state = MyAnim->State(mood.name);
    if (!mood.rest) {
      AddRange(*state, mood.loop, mood.fps > 0 ? mood.fps : AnimFPS);
      continue;
    }
    // The rest mood gets a layer of its own and no range, so Play can't find it by name.
    state->layer = -1;
    state->enabled = true;
  }
}

void SpriteAnimsHelper::AddRange(AnimationState& state, bool loops, float fps) {
  // Looping is left to the frame counter in Advance, so the clip itself just holds its end.
  state.wrap = ClipWrap::kClampForever;
  // A clip of 1.5 seconds at 12 frames a second gets the range 0 to 18, both ends included.
  AtlasAnimations.push_back({state.Name(), 0, RoundToInt(state.Length() * fps), loops, fps});
}

int SpriteAnimsHelper::Find(const std::string& animName) const {
  for (size_t i = 0; i < AtlasAnimations.size(); ++i)
    if (AtlasAnimations[i].AnimationName == animName) return static_cast<int>(i);
  return -1;
}

bool SpriteAnimsHelper::Play(const std::string& animName, int startFromFrame, bool reverse) {
  // An earlier unknown name may have switched the object off. If this one is unknown too,
  // SetAnimation switches it off again and Play returns false.
  Owner().SetActive(true);
  if (startFromFrame >= 0) currentFrame_ = startFromFrame;
  SetAnimation(animName, reverse, startFromFrame >= 0);
  isPlaying_ = Owner().IsActive();
  nextTimeToAdvance_ = Time::Now() + 1 / fps;
  return isPlaying_;
}

void SpriteAnimsHelper::SetAnimation(const std::string& animName, bool reverse, bool overrideStartFrame) {
  isPlaying_ = false;
  reversed_ = reverse;
  if (!AtlasAnimations.empty()) {
    // An empty name means the current animation from its beginning.
    int found = animName.empty() ? currentAnimIndex_ : Find(animName);
    if (found < 0) return Owner().SetActive(false);
    // Load goes to the first frame, so a start frame set by Play has to be kept across it.
    int before = currentFrame_;
    Load(found);
    if (overrideStartFrame) currentFrame_ = before;
  }
  Show();
  PlayFrameSounds();
}

void SpriteAnimsHelper::Load(int index) {
  const AnimationFrameRange& range = AtlasAnimations[index];
  currentAnimIndex_ = index;
  // Backwards the ends change places: 0 to 18 becomes 18 to 0.
  startFrame_ = reversed_ ? range.AnimEndFrame : range.AnimStartFrame;
  endFrame_ = reversed_ ? range.AnimStartFrame : range.AnimEndFrame;
  currentFrame_ = startFrame_;
  loop = range.AnimLoop;
  fps = range.AnimFPS;
}

void SpriteAnimsHelper::SetFrame(int setFrame) {
  // A playing animation goes on from here; the frame's sounds are left out.
  currentFrame_ = setFrame;
  Show();
}

bool SpriteAnimsHelper::ShowFramePercent(float percent, bool floorIt) {
  float frame =
      static_cast<float>(startFrame_) + Clamp01(percent) * static_cast<float>(endFrame_ - startFrame_);
  // Fractions are dropped: in a range of 0 to 18 a percent of 0.5 shows frame 9, and 0.99 shows
  // 17, which isn't the end yet.
  currentFrame_ = static_cast<int>(floorIt ? std::floor(frame) : frame);
  Show();
  PlayFrameSounds();
  return currentFrame_ == endFrame_;
}

float SpriteAnimsHelper::GetLengthSeconds(const std::string& animName) const {
  if (animName.empty()) return std::abs(static_cast<float>(endFrame_ - startFrame_) / fps);
  int found = Find(animName);
  // An unknown name lasts 0 seconds here, while GetLengthFrames answers with the length of the
  // current animation.
  if (found < 0) return 0;
  const AnimationFrameRange& range = AtlasAnimations[found];
  return std::abs(static_cast<float>(range.AnimEndFrame - range.AnimStartFrame) / range.AnimFPS);
}

int SpriteAnimsHelper::GetLengthFrames(const std::string& animName) const {
  int found = animName.empty() ? -1 : Find(animName);
  if (found < 0) return std::abs(endFrame_ - startFrame_);
  return std::abs(AtlasAnimations[found].AnimEndFrame - AtlasAnimations[found].AnimStartFrame);
}

bool SpriteAnimsHelper::Advance() {
  // Tests for the very end frame, so currentFrame_ must lie on the way to it. With an end of 2 a
  // loop runs 0, 1, 2, 0; without looping it stays at 2 and true reports the finish.
  if (currentFrame_ != endFrame_) {
    currentFrame_ += reversed_ ? -1 : 1;
    return false;
  }
  if (loop) currentFrame_ = startFrame_;
  return !loop;
}

void SpriteAnimsHelper::AdvanceAnimation(int steps) {
  // Step by step, so that the sounds of frames in between aren't lost.
  for (int i = 0; i < steps; ++i) {
    Advance();
    Show();
    PlayFrameSounds();
  }
}

void SpriteAnimsHelper::OnFrame() {
  if (!isPlaying_) return;
  // A slow frame catches up: 0.25 seconds behind at 10 frames a second makes three steps. Adding
  // to the planned time instead of the present one keeps the pace.
  while (isPlaying_ && nextTimeToAdvance_ < Time::Now()) {
    nextTimeToAdvance_ += 1 / fps;
    PlayFrameSounds();
    if (Advance()) isPlaying_ = false;
  }
  // Faces move between their frames, too.
  bool isLast = currentFrame_ == endFrame_;
  // With 0.03 seconds left at 10 frames a second the pose is 0.7 of the way to the next. The last
  // frame has no next one to move to.
  Show(isPlaying_ && !isLast ? 1 - static_cast<float>(nextTimeToAdvance_ - Time::Now()) * fps : 0);
}

// One pose melts into the next.
void SpriteAnimsHelper::Show(float shareOfNext) {
  constexpr float kBlend = 0.1f;
  if (AtlasAnimations.empty()) return;
  Ref<AnimationState> state = MyAnim->State(AtlasAnimations[currentAnimIndex_].AnimationName);
  if (state != shown_) {
    // The very first pose has nothing to melt from and appears at once.
    MyAnim->CrossFade(state->Name(), shown_ ? kBlend : 0);
    shown_ = state;
    // The clip stands still; its time changes only by the line below.
    state->speed = 0;
  }
  float frame = static_cast<float>(currentFrame_) + (reversed_ ? -shareOfNext : shareOfNext);
  // Frame 6 with a share of 0.5 at 10 frames a second is 0.65 seconds into the clip.
  state->SetTime(frame / fps);
}

void SpriteAnimsHelper::PlayFrameSounds() const {
  // Faces fall silent once a character is chosen and while a scene loads.
  if (AtlasAnimations.empty() || Game_Controller::characterWasSelected || Game_Controller::isLoading) return;
  for (const AudioEvent& event : AudioEvents) {
    if (event.TriggerFrame != currentFrame_ || !event.CustomAudioSource ||
        event.AnimationName != AtlasAnimations[currentAnimIndex_].AnimationName)
      continue;
    // SayLike reads volume and pitch from the source, so both must be set before it.
    event.CustomAudioSource->SetVolume(event.CustomVolume);
    event.CustomAudioSource->SetPitch(event.CustomPitch);
    SayLike(event.CustomAudioSource, OneOf(event.SoundClips));
  }
}

Routine SpriteAnimsHelper::RandomAnims() {
  // Shows a first pose without playing, until the first pause is over.
  SetAnimation(only.empty() ? std::string() : only[0]);
  for (;;) {
    co_await Seconds(Random::Range(randomAnimTimings.x, randomAnimTimings.y));
    if (only.empty())
      Play(AtlasAnimations[Random::Range(0, static_cast<int>(AtlasAnimations.size()))].AnimationName);
    else
      Play(only[Random::Range(0, static_cast<int>(only.size()))]);
    // Play has just loaded the animation, so this is its length; the next pause begins after its
    // end.
    co_await Seconds(GetLengthSeconds());
  }
}

}  // namespace Critterdoc
