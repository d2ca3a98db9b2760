/*
 * Runs named ranges of frames on a FrameShow, with sounds at chosen frames. SetAnimation finds the
 * range, _SetTheStuff copies its limits and rate into the fields, and Play then starts the clock
 * that OnFrame compares with the time. Playing, stepping by hand and showing by percent share
 * currentFrame, startFrame and endFrame, so each of them goes on from where another left off.
 * OnCreate has to run first, since it finds MyAnim and gives the sounds their source.
 */
#include "toolkit/pictures/flipbooks/SpriteAnimsHelper.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Display.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Toolkit {

void SpriteAnimsHelper::AudioEvent::Fields(FieldVisitor& f) {
  f("SoundClips", SoundClips), f("TriggerFrame", TriggerFrame), f("CustomVolume", CustomVolume);
  f("CustomPitch", CustomPitch), f("CustomAudioSource", CustomAudioSource);
}

void SpriteAnimsHelper::AnimationFrameRange::Fields(FieldVisitor& f) {
  f("AnimationName", AnimationName), f("AnimStartFrame", AnimStartFrame), f("AnimEndFrame", AnimEndFrame);
  f("AnimLoop", AnimLoop), f("AnimFPS", AnimFPS), f("AudioEvents", AudioEvents);
}

void SpriteAnimsHelper::Fields(FieldVisitor& f) {
  f("baseOrthoSize", baseOrthoSize), f("baseTargetScreenHeight", baseTargetScreenHeight);
  f("customScale", customScale), f("makePixelPerfect", makePixelPerfect),
      f("AtlasAnimations", AtlasAnimations);
  f("playRandomAnimations", playRandomAnimations), f("randomAnimTimings", randomAnimTimings), f("only", only);
  f("PlayAutomaticAnim", PlayAutomaticAnim), f("PlayAutomaticAnimBool", PlayAutomaticAnimBool);
  f("LoadMaterial", loadMaterial_), f("LoadMaterialName", LoadMaterialName);
  // Play has more parameters than the name, so the operation goes through PlayNamed.
  f.Operation("Play", this, &SpriteAnimsHelper::PlayNamed);
  f.Operation("Stop", this, &SpriteAnimsHelper::Stop);
}

// --- Creation

void SpriteAnimsHelper::OnCreate() {
  if (loadMaterial_) LoadMaterial();
  MyAnim = FrameShow::Of(Owner());
  if (!MyAnim) Log::Error("No sprite animation component!", this);
  if (!AtlasAnimations.empty()) currentAnimName = AtlasAnimations[0].AnimationName;
  Ref<AudioSource> own = Get<AudioSource>();
  // Sounds without a source take the one on this object. If there is none either, PlaySound stays
  // silent.
  for (AnimationFrameRange& animation : AtlasAnimations)
    for (AudioEvent& event : animation.AudioEvents)
      if (!event.CustomAudioSource) event.CustomAudioSource = own;
  if (makePixelPerfect) ScaleToPixels();
  if (playRandomAnimations)
    StartRoutine(RandomAnims(), "RandomAnims");
  else if (PlayAutomaticAnimBool && !PlayAutomaticAnim.empty())
    Play(PlayAutomaticAnim);
  else
    SetAnimation(currentAnimName, false, true);
}

void SpriteAnimsHelper::LoadMaterial() {
  Ref<Renderer> renderer = GetBelow<Renderer>();
  if (!renderer) return;
  constexpr float kFineScreen = 1024;
  // A screen 1136 high takes the "_HD" material, one of 1024 doesn't.
  if (Display::Size().y > kFineScreen) LoadMaterialName += "_HD";
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(LoadMaterialName + ".mat");
  Ref<Material> material;
  if (reference)
    material = MirelCore::ResourceReferenceLoader::Load<Material>(reference.Get())->Asset<Material>();
  renderer->SetSharedMaterial(material);
}

void SpriteAnimsHelper::ScaleToPixels() {
  // With the default numbers this is 5 * 2 / 1136, about 0.0088: one of 1136 equal parts of a
  // height of 10.
  Owner().SetLocalScale(customScale * (baseOrthoSize * 2 / baseTargetScreenHeight));
}

// --- Playing

bool SpriteAnimsHelper::Play(const std::string& animName, int startFromFrame, bool reverse) {
  // An unknown name may have hidden the object earlier, so it is shown again before the new name
  // is tried.
  Owner().SetActive(true);
  isPlaying = false;
  if (startFromFrame >= 0) {
    startFrame = currentFrame = startFromFrame;
    // SetAnimation reads the frame to keep from MyAnim, so the wanted start must be there before
    // the call.
    if (MyAnim) MyAnim->CurrentFrame = startFromFrame;
  }
  SetAnimation(animName, reverse, startFromFrame >= 0);
  // Not active here means that SetAnimation didn't find the name, or that something above the
  // object is off.
  if (!Owner().IsActive()) return false;
  isPlaying = true;
  // SetAnimation has shown the first frame, which now stays for one frame's time.
  nextTimeToAdvance = Time::Now() + inverseFPS;
  return true;
}

void SpriteAnimsHelper::SetAnimation(const std::string& animName, bool reverse, bool overrideStartFrame) {
  isPlaying = false;
  if (!animName.empty()) currentAnimName = animName;
  reversed = reverse;
  // Remembered because _SetTheStuff puts currentFrame back to the start of the range.
  int before = MyAnim ? MyAnim->CurrentFrame : currentFrame;
  if (!AtlasAnimations.empty()) {
    auto named = [&](const AnimationFrameRange& one) { return one.AnimationName == currentAnimName; };
    // The animation in use is tried first, so that among several of one name it stays the chosen
    // one. Otherwise the first of that name is taken. The index is held within the list in case
    // that has become shorter.
    auto current = AtlasAnimations.begin() +
                   std::min<long>(currentAnimIndex, AtlasAnimations.end() - AtlasAnimations.begin() - 1);
    if (!named(*current)) current = std::find_if(AtlasAnimations.begin(), AtlasAnimations.end(), named);
    if (current == AtlasAnimations.end()) return Owner().SetActive(false);
    _SetTheStuff(static_cast<int>(current - AtlasAnimations.begin()));
    if (overrideStartFrame) currentFrame = before;
  }
  _SetFrameWithAnimEvent(true);
}

void SpriteAnimsHelper::_SetTheStuff(int index) {
  const AnimationFrameRange& animation = AtlasAnimations[static_cast<size_t>(index)];
  // In reverse the ends change places: 24 to 40 starts at 40 and ends at 24. A loop therefore
  // returns to this end of the range, even when Play was told to begin in the middle.
  startFrame = currentFrame = reversed ? animation.AnimEndFrame : animation.AnimStartFrame;
  endFrame = reversed ? animation.AnimStartFrame : animation.AnimEndFrame;
  loop = animation.AnimLoop;
  currentAnimIndex = index;
  fps = static_cast<float>(animation.AnimFPS);
  inverseFPS = 1 / fps;
}

// Looping over 0 to 23, frame 23 is followed by 0. Without a loop it stays on 23 and returns true.
bool SpriteAnimsHelper::_AdvanceAnimation() {
  if (currentFrame != endFrame) {
    currentFrame += reversed ? -1 : 1;
    return false;
  }
  if (!loop) return true;
  currentFrame = startFrame;
  return false;
}

void SpriteAnimsHelper::OnFrame() {
  if (!isPlaying || Time::Now() <= nextTimeToAdvance) return;
  // If a frame was due at 1.0 and it is now 1.15, at 16 frames a second this runs three times and
  // leaves the next one due at 1.1875. The sounds of each frame passed are played, but only the
  // frame reached at last is drawn.
  do {  // catches up, each frame with its sounds
    nextTimeToAdvance += inverseFPS;
    _SetFrameWithAnimEvent(false);
    if (_AdvanceAnimation()) isPlaying = false;
  } while (isPlaying && nextTimeToAdvance < Time::Now());
  if (MyAnim) MyAnim->ShowFrame(currentFrame);
}

// Steps by hand and leaves the clock alone. Unlike OnFrame it shows each frame on the way.
void SpriteAnimsHelper::AdvanceAnimation(int steps) {
  for (int i = 0; i < steps; ++i) {
    _AdvanceAnimation();
    _SetFrameWithAnimEvent(true);
  }
}

void SpriteAnimsHelper::SetFrame(int setFrame) {
  currentFrame = setFrame;
  if (MyAnim) MyAnim->ShowFrame(currentFrame);
}

bool SpriteAnimsHelper::ShowFramePercent(float percent, bool floorIt) {
  // From 24 to 40, a percent of 0.5 gives 32. In reverse the ends are already swapped, so 0 is the
  // last frame of the range. Percents outside 0 to 1 are clamped.
  float frame = static_cast<float>(startFrame) + Clamp01(percent) * static_cast<float>(endFrame - startFrame);
  // The cast cuts towards zero, so the two ways differ only below zero: 11.5 gives 11 in both.
  currentFrame = static_cast<int>(floorIt ? std::floor(frame) : frame);
  _SetFrameWithAnimEvent(true);
  return currentFrame == endFrame;
}

// --- Sounds

void SpriteAnimsHelper::_SetFrameWithAnimEvent(bool show) {
  // OnFrame passes false, to play the sounds of frames that it skips without drawing them.
  if (show && MyAnim) MyAnim->ShowFrame(currentFrame);
  if (AtlasAnimations.empty() || IsSilent()) return;
  for (const AudioEvent& event : AtlasAnimations[static_cast<size_t>(currentAnimIndex)].AudioEvents)
    if (event.TriggerFrame == currentFrame) PlaySound(event);
}

// The manager's player makes the sound, yet a source is needed as well: without one nothing is
// played. Both get the volume and pitch of the event.
void SpriteAnimsHelper::PlaySound(const AudioEvent& event) const {
  const Ref<AudioSource>& source = event.CustomAudioSource;
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (!source || event.SoundClips.empty() || !manager) return;
  source->SetClip(
      event.SoundClips[static_cast<size_t>(Random::Range(0, static_cast<int>(event.SoundClips.size())))]);
  source->SetVolume(event.CustomVolume);
  source->SetPitch(event.CustomPitch);
  Ref<MirelAudio::AudioPlayer> player = manager->Play(source->Clip());
  if (!player) return;
  player->Source().SetVolume(event.CustomVolume);
  player->Source().SetPitch(event.CustomPitch);
}

// --- Lengths

const SpriteAnimsHelper::AnimationFrameRange* SpriteAnimsHelper::LastNamed(
    const std::string& animName) const {
  // Searches from the back, so of several with one name the last counts.
  auto last = std::find_if(AtlasAnimations.rbegin(), AtlasAnimations.rend(),
                           [&](const AnimationFrameRange& one) { return one.AnimationName == animName; });
  return last == AtlasAnimations.rend() ? nullptr : &*last;
}

bool SpriteAnimsHelper::FindAnimation(const std::string& animName) const {
  return LastNamed(animName) != nullptr;
}

float SpriteAnimsHelper::GetLengthSeconds(const std::string& animName) const {
  // Without a name, the range set by _SetTheStuff counts. This is the time from the first frame to
  // the last: 0 to 23 at 16 a second is 23 / 16, about 1.44 seconds. In reverse the difference is
  // negative, hence the abs.
  if (animName.empty()) return std::abs(static_cast<float>(endFrame - startFrame) / fps);
  const AnimationFrameRange* animation = LastNamed(animName);
  if (!animation) return 0;
  return std::abs(static_cast<float>(animation->AnimEndFrame - animation->AnimStartFrame) /
                  static_cast<float>(animation->AnimFPS));
}

int SpriteAnimsHelper::GetLengthFrames(const std::string& animName) const {
  const AnimationFrameRange* animation = LastNamed(animName);
  // An unknown name, like an empty one, gives the length of the range in use, whereas
  // GetLengthSeconds gives 0 for an unknown name.
  if (!animation) return std::abs(endFrame - startFrame);
  return std::abs(animation->AnimEndFrame - animation->AnimStartFrame);
}

// Shows the first animation standing still, then by turns waits a random time, plays one and waits
// for its length. With nothing to choose from, the routine ends at once.
Routine SpriteAnimsHelper::RandomAnims() {
  std::vector<std::string> names = only;
  if (only.empty())
    for (const AnimationFrameRange& one : AtlasAnimations) names.push_back(one.AnimationName);
  SetAnimation(only.empty() ? "" : only[0]);
  while (!names.empty()) {
    co_await Seconds(Random::Range(randomAnimTimings.x, randomAnimTimings.y));
    Play(names[static_cast<size_t>(Random::Range(0, static_cast<int>(names.size())))]);
    // Called without a name, it measures the animation that Play has just set.
    co_await Seconds(GetLengthSeconds());
  }
}

// --- Events of clips

void PlaySoundAnimEvent::Fields(FieldVisitor& f) {
  f("ClipToPlay", ClipToPlay);
  f.Operation("PlayAudioClip", this, &PlaySoundAnimEvent::PlayAudioClip);
}

// The source on this object is needed even though the manager plays the clip, because its pitch
// and volume are copied to the player.
void PlaySoundAnimEvent::PlayAudioClip() {
  Ref<AudioSource> source = Get<AudioSource>();
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (!source || !manager) return;
  source->SetClip(ClipToPlay);
  Ref<MirelAudio::AudioPlayer> player = manager->Play(ClipToPlay);
  if (!player) return;
  player->Source().SetPitch(source->Pitch());
  player->Source().SetVolume(source->Volume());
}

}  // namespace Toolkit
