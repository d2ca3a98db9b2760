/*
 * Plays effects on a fixed ring of sources and hands loops out of a list of free ones. An effect
 * takes its source from GetSrc, is made ready by Begin and then Configure, and starts at once,
 * after a delay or as a sequence. A loop has to be asked for again with the source returned
 * before; KeepLoop then stamps the time on it, and ReturnLoopSource puts it back on the free list.
 * Both kinds draw their PlayID from one counter, and effects are found by it later.
 */
#include "toolkit/sound/VezaraVeved.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace Toolkit {

void VezaraVeved::Fields(FieldVisitor& f) {
  f("mixerGroup", mixerGroup), f("EffectSrcCount", EffectSrcCount), f("LoopSrcCount", LoopSrcCount),
      f("mainCamera", mainCamera);
}

void VezaraVeved::OnCreate() {
  for (int i = 0; i < EffectSrcCount; ++i) effectSrcPool.push_back(MakeSource("Effect Source"));
  for (int i = 0; i < LoopSrcCount; ++i) loopSrcPool.push_back(MakeSource("Loop Source"));
}

void VezaraVeved::OnStart() {
  if (!mainCamera) mainCamera = Camera::Main();
}

VezaraVeved::Source VezaraVeved::MakeSource(const char* name) {
  Ref<SceneObject> object = SceneObject::Create(name, &Owner());
  Source source = object->Add<SASource>();
  source->Source = object->Add<AudioSource>();
  source->Source->SetPlayOnStart(false);
  source->player_ = this;
  return source;
}

// Runs from 1 to 99999, then on to 0 and 1 again, so an id kept very long may come to mean another
// sound.
int VezaraVeved::getPlayID() { return playIDCount = (playIDCount + 1) % 100000; }

// The next in turn whose sound may be cut off; when there is none, simply the next.
SASource* VezaraVeved::GetSrc() {
  size_t count = effectSrcPool.size();
  if (count == 0) return nullptr;
  // The index moves on before it is used: of 10 sources the first effect gets number 1, and number
  // 0 comes after 9.
  auto next = [&] { return effectSrcPool[effectSrcPoolI = (effectSrcPoolI + 1) % count].Get(); };
  for (size_t i = 0; i < count; ++i)
    if (SASource* source = next(); !source->DontOverride || source->IsDone()) return source;
  // A full round has led back to where it began, so this cuts off the source after the one used
  // last.
  return next();
}

// --- Effects

void VezaraVeved::Begin(SASource& source, const SAEffect& effect) {
  source.StopAllRoutines();
  source.panTrackingTransform = nullptr;
  source.KeepPlaying = false;
  source.DontOverride = effect.DontOverride;
  // The new id also ends a Sequence still running for this source: that routine belongs to the
  // player, so StopAllRoutines on the source doesn't reach it.
  source.PlayID = getPlayID();
}

VezaraVeved::Source VezaraVeved::PlayEffect(const Effect& effect, float volume, float pitch, float delay) {
  SASource* source = effect ? GetSrc() : nullptr;
  if (!source) return nullptr;
  Begin(*source, *effect);
  Configure(*source, *effect, effect->GetRandomClip(), false, volume, pitch);
  // Only exactly 0 stands for the effect's own delay; a negative one skips it and plays at once.
  if (delay == 0) delay = effect->Delay;
  if (delay > 0)
    source->PlayDelayed(delay);
  else
    source->Play();
  return source;
}

VezaraVeved::Source VezaraVeved::PlayEffectSetPan(const Effect& effect, float volume, float pan, float pitch,
                                                  float delay) {
  Source source = PlayEffect(effect, volume, pitch, delay);
  if (source) source->Source->SetPan(pan);
  return source;
}

VezaraVeved::Source VezaraVeved::PlayEffectSetTrackingTransform(const Effect& effect, const Place& place,
                                                                float volume, float pitch, float delay) {
  // The place and mainCamera are read before the effect is looked at, so both must exist even when
  // there is no effect.
  Source source = PlayEffectSetPan(effect, volume, GetPan(place->Position(), *mainCamera), pitch, delay);
  if (source) source->panTrackingTransform = place;
  return source;
}

bool VezaraVeved::TooFar(const SABase& sound, const Vector3& position) const {
  return listener && (listener->Position() - position).Length() > sound.Distance.y;
}

void VezaraVeved::PlayEffect(const Effect& effect, const Vector3& position) {
  if (!effect || TooFar(*effect, position)) return;
  if (effect->Delay > 0)
    StartRoutine(PlayAfter(effect, position));
  else
    PlayAt(effect, position);
}

// Takes copies, since the caller's references may be gone when the wait is over. A source is
// chosen only then, so none is held meanwhile.
Routine VezaraVeved::PlayAfter(Effect effect, Vector3 position) {
  co_await Seconds(effect->Delay);
  PlayAt(effect, position);
}

void VezaraVeved::PlayAt(const Effect& effect, const Vector3& position) {
  SASource* source = GetSrc();
  if (!source) return;
  Begin(*source, *effect);
  Configure(*source, *effect, effect->GetRandomClip(), false, 1, kOwnPitch);
  source->Owner().SetPosition(position);
  source->Play();
}

void VezaraVeved::Configure(SASource& source, const SABase& sound, const Ref<AudioClip>& clip, bool loop,
                            float volume, float pitch) const {
  sound.Configure(*source.Source, clip, loop, volume, pitch);
  if (!sound.mixerGroup) source.Source->SetGroup(mixerGroup);
}

VezaraVeved::Source VezaraVeved::PlaySequence(const Effect& effect, float volume, float pitch) {
  SASource* source = effect ? GetSrc() : nullptr;
  if (!source) return nullptr;
  Begin(*source, *effect);
  StartRoutine(Sequence(source, effect, volume, pitch));
  return source;
}

Routine VezaraVeved::Sequence(Source source, Effect effect, float volume, float pitch) {
  int id = source->PlayID;
  // When another sound takes over the source, its PlayID changes and the remaining clips are
  // dropped.
  for (size_t i = 0; i < effect->Clips.size() && source->PlayID == id; ++i) {
    Ref<AudioClip> clip = effect->Clips[i];
    Configure(*source, *effect, clip, false, volume, pitch);
    source->Play();
    co_await Seconds(clip ? clip->Length() : 0);
  }
}

template <class F>
void VezaraVeved::EachEffect(int PlayID, const F& f) const {
  for (const Source& source : effectSrcPool)
    if (source->PlayID == PlayID) f(*source);
}

void VezaraVeved::StopEffectByPlayId(int PlayID) {
  EachEffect(PlayID, [](SASource& source) { source.Stop(); });
}
void VezaraVeved::FadeOutEffectByPlayId(int PlayID, float duration) {
  EachEffect(PlayID, [&](SASource& source) { source.FadeOut(duration); });
}
void VezaraVeved::SetVolumeByPlayId(int PlayID, float volume) {
  EachEffect(PlayID, [&](SASource& source) { source.Source->SetVolume(volume); });
}
float VezaraVeved::TimeForEffect(int PlayID) const {
  float time = -1;
  // The first playing source counts; if none plays, -1 stays, which IsEffectPlaying takes as no.
  EachEffect(PlayID, [&](SASource& source) {
    if (time < 0 && source.Source->IsPlaying()) time = source.Source->Time();
  });
  return time;
}

// Begin clears KeepPlaying, so whoever wants an effect spared here has to set it after starting
// the effect.
void VezaraVeved::StopAllEffects() {
  for (const Source& source : effectSrcPool)
    if (!source->KeepPlaying) source->Stop();
}

void VezaraVeved::StopSource(const Source& source) {
  if (source) source->Source->Stop();
}

// --- Loops

VezaraVeved::Source VezaraVeved::KeepLoop(const Loop& loop, const Source& currentSource) {
  if (!loop) return nullptr;
  Source source = currentSource;
  // A source is kept only while it still has this very loop. ReturnLoopSource empties CurrentLoop,
  // so an old handle leads to a source from the free list.
  if (!source || source->CurrentLoop != loop) {
    if (loopSrcPool.empty()) return nullptr;
    source = loopSrcPool.back();
    loopSrcPool.pop_back();
    Configure(*source, *loop, loop->GetRandomClip(), true, 1, kOwnPitch);
    source->PlayID = getPlayID();
    source->StartLoop(loop);
  }
  source->LastLoopTime = Time::Now();
  return source;
}

// To be called once for each source taken: listed twice, it would be handed to two callers.
void VezaraVeved::ReturnLoopSource(SASource& source) {
  source.Source->Stop();
  source.CurrentLoop = nullptr;
  source.panTrackingTransform = nullptr;
  loopSrcPool.push_back(&source);
}

VezaraVeved::Source VezaraVeved::PlayLoop(const Loop& loop, const Source& currentSource) {
  return KeepLoop(loop, currentSource);
}

VezaraVeved::Source VezaraVeved::PlayLoop(const Loop& loop, const Source& currentSource,
                                          const Vector3& position) {
  // Out of range no time is stamped and the caller gets none; if he passes that on, coming near
  // again starts the loop on a source from the free list.
  if (!loop || TooFar(*loop, position)) return nullptr;
  Source source = KeepLoop(loop, currentSource);
  if (source) source->Owner().SetPosition(position);
  return source;
}

// KeepLoop sets volume and pitch just once, when the loop starts; here they are renewed on each
// call.
VezaraVeved::Source VezaraVeved::PlayLoop(const Loop& loop, const Source& currentSource,
                                          float volumeMultiplier, float pitch) {
  Source source = KeepLoop(loop, currentSource);
  if (!source) return nullptr;
  source->VolumeMultiplier = volumeMultiplier;
  source->Source->SetPitch(pitch);
  source->UseFallOff = !loopsFollowVolume_;
  if (loopsFollowVolume_) source->Source->SetVolume(volumeMultiplier);
  return source;
}

VezaraVeved::Source VezaraVeved::PlayLoop(const Loop& loop, const Source& currentSource,
                                          const Vector3& position, float volumeMultiplier, float pitch) {
  Source source = PlayLoop(loop, currentSource, volumeMultiplier, pitch);
  if (source) source->Owner().SetPosition(position);
  return source;
}

VezaraVeved::Source VezaraVeved::PlayLoop(const Loop& loop, const Source& currentSource, const Place& place,
                                          float volumeMultiplier, float pitch) {
  Source source = PlayLoop(loop, currentSource, volumeMultiplier, pitch);
  if (!source) return nullptr;
  source->panTrackingTransform = place;
  source->Source->SetPan(GetPan(place->Position(), *mainCamera));
  return source;
}

// --- The screen

float VezaraVeved::GetPan(float screenX) {
  // At 750 on a screen 1000 wide: (0.75 - 0.5) * 0.8 = 0.2. Beyond the edges the result goes past
  // 0.4.
  return (screenX / static_cast<float>(Screen::Width()) - 0.5f) * 0.8f;
}

float VezaraVeved::GetPan(const Vector3& position, const Camera& camera) {
  Vector3 screen = camera.WorldToScreen(position);
  return GetPan(screen.z < 0 ? -screen.x : screen.x);  // what is behind the camera comes out mirrored
}

float VezaraVeved::GetVolume(const Vector3& position, const Camera& camera) {
  float x = camera.WorldToScreen(position).x / static_cast<float>(Screen::Width());
  // Only the sideways place counts. Half a screen past the right edge x is 1.5, so (2 - 1) * 0.5 =
  // 0.5 is taken off.
  return 1 - std::clamp((std::abs(x - 0.5f) * 2 - 1) * 0.5f, 0.0f, 1.0f);
}

}  // namespace Toolkit
