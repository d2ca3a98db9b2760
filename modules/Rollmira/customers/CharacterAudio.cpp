/*
 * Gives a customer its voice, noises and loops, and keeps them as loud and as far to one side as
 * the customer is. The calls for the stages of a visit load groups of clips ahead of their use and
 * unload groups that are done with. Tick first works out one volume and one pan, then hands them
 * to the last voice, the last noise and the walking loop.
 */
#include "modules/Rollmira/customers/CharacterAudio.h"

#include <cmath>

#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

void CharacterAudioPack::Fields(FieldVisitor& f) {
  f("locomotion", locomotion), f("idle", idle), f("entrance", entrance), f("plateServing", plateServing);
  f("tasting", tasting), f("exiting", exiting), f("handImpacts", handImpacts);
}

// Searches the groups in this order, so a name found in two of them gives the sound of the earlier
// group. The pointer leads into the pack's own vectors.
const CharacterAudioPack::Sound* CharacterAudioPack::Find(std::string_view name) const {
  for (const Group* group : {&locomotion, &idle, &entrance, &plateServing, &tasting, &exiting, &handImpacts})
    for (const Sound& sound : *group)
      if (sound.name == name) return &sound;
  return nullptr;
}

// The three differ in type, so they are cast to the base that holds the clips; unset ones are
// skipped. The cast to void gives both arms of the choice the same type.
void CharacterAudioPack::Sound::Load(bool load) const {
  for (const Toolkit::SABase* base :
       {static_cast<Toolkit::SABase*>(voice.Get()), static_cast<Toolkit::SABase*>(fx.Get()),
        static_cast<Toolkit::SABase*>(loop.Get())})
    if (base)
      for (const Ref<AudioClip>& clip : base->Clips)
        load ? static_cast<void>(clip->LoadData()) : clip->UnloadData();
}

void CharacterAudioPack::Load(const Group& group, bool load) {
  for (const Sound& sound : group) sound.Load(load);
}

void CharacterAudio::Fields(FieldVisitor& f) { f("audioPack", audioPack), f("voicePitch", voicePitch); }

// --- Loading

void CharacterAudio::Activte() {
  // Locomotion stays loaded until OnCharacterDeactivate, as it walks at both ends of the visit;
  // the entrance goes once it sits.
  CharacterAudioPack::Load(audioPack->locomotion, true);
  CharacterAudioPack::Load(audioPack->entrance, true);
}
void CharacterAudio::MovingToServing() {
  for (const CharacterAudioPack::Group* group :
       {&audioPack->plateServing, &audioPack->tasting, &audioPack->idle, &audioPack->handImpacts})
    CharacterAudioPack::Load(*group, true);
}
void CharacterAudio::SitDownCompleted() { CharacterAudioPack::Load(audioPack->entrance, false); }
void CharacterAudio::StandUp() { CharacterAudioPack::Load(audioPack->tasting, false); }
void CharacterAudio::StandUpCompleted() {
  CharacterAudioPack::Load(audioPack->plateServing, false);
  CharacterAudioPack::Load(audioPack->handImpacts, false);
  CharacterAudioPack::Load(audioPack->exiting, true);
}
void CharacterAudio::ExetingComplete() { CharacterAudioPack::Load(audioPack->exiting, false); }
void CharacterAudio::OnCharacterDeactivate() { CharacterAudioPack::Load(audioPack->locomotion, false); }

// --- One after the other

bool CharacterAudio::Last::IsPlaying() const {
  // The source may have gone on to another play, so the id has to match too; otherwise FadeOut and
  // Follow would change a sound that isn't this one.
  return soundSource && soundSource->PlayID == playID && !soundSource->IsDone();
}
void CharacterAudio::Last::FadeOut() {
  constexpr float kFadeOut = 0.2f;
  if (IsPlaying()) soundSource->FadeOut(kFadeOut);
}
void CharacterAudio::Last::Follow(float volume, float pan) const {
  if (!IsPlaying()) return;
  // Replaces the volume set by Play, so the effect's own volume goes in again: 0.5 heard at 0.6
  // gives 0.3.
  soundSource->Source->SetVolume(effect->GetVolume() * volume);
  soundSource->Source->SetPan(pan);
}

void CharacterAudio::Play(const Ref<Toolkit::SAEffect>& effect, Last& last) {
  constexpr float kSilent = 0.001f;  // no volume at all would mean its own
  // Leaves before the fade, so a sound without a noise of its own lets the earlier noise ring out.
  if (!effect) return;
  last.FadeOut();
  last.effect = effect;
  last.soundSource = AudioManager::PlayEffect(
      effect, currentAudioPan_, std::max(effect->GetVolume() * currentAudioVolume_, kSilent), voicePitch);
  last.playID = last.soundSource ? last.soundSource->PlayID : -1;
}

void CharacterAudio::PlayCharacterEffect(std::string_view name) {
  const CharacterAudioPack::Sound* sound = audioPack->Find(name);
  if (!sound) return;
  Play(sound->voice, lastSound_);
  Play(sound->fx, lastSFX_);
}

// Kept apart from lastSFX_: it cuts no noise off, and Tick doesn't adjust its level later. At a
// volume of 0.4 or less it isn't played.
void CharacterAudio::PlayPhone(const char* name) {
  constexpr float kNear = 0.4f;
  const CharacterAudioPack::Sound* sound = audioPack->Find(name);
  if (sound && currentAudioVolume_ > kNear)
    AudioManager::PlayEffect(sound->fx, currentAudioPan_, currentAudioVolume_);
}

void CharacterAudio::KeepLoop(const char* name, Source& source) {
  if (const CharacterAudioPack::Sound* sound = audioPack->Find(name))
    source = AudioManager::PlayLoop(sound->loop, source, currentAudioPan_, currentAudioVolume_);
}

void CharacterAudio::StopAllAudio() {
  walkLoop_ = false;
  lastSound_.FadeOut();
  lastSFX_.FadeOut();
}

// --- How loud it is

float CharacterAudio::VolumeAt(const Vector3& listener) const {
  return (*Curves().characterAudio)["audioVolumeFromDistance"].x(
      Distance(listener, TheCharacter().Owner().Position()));
}

// At the small stations the camera is far away: it is heard as from the counter.
void CharacterAudio::TickLevel() {
  constexpr float kLevelSpeed = 5, kPanSpeed = 10, kRoom = 18;
  const Ref<Station>& station = TheGame().stationManager->station;
  if (!station) return;
  Vector3 place = TheCharacter().Owner().Position();
  float volume, pan;
  if (station->setupType == StationSetupType::SubStation) {
    Ref<Station> counter = TheGame().stationManager->GetStation(StationType::FoodPreparation);
    volume = VolumeAt(counter->cameraSetup->Position());
    // An x of 0 gives -0.5, 9 gives 0 and 18 gives 0.5; the sign of x makes no difference.
    pan = std::abs(place.x) / kRoom - 0.5f;
  } else {
    const Camera& camera = *TheGame().cameraManager->mainCamera;
    volume = VolumeAt(camera.Owner().Position());
    pan = Toolkit::VezaraVeved::GetPan(camera.WorldToScreen(place).x);
  }
  // Both glide, so a change of station makes no jump: volume takes 0.2 seconds from 0 to 1, pan as
  // long from -1 to 1.
  currentAudioVolume_ = MoveTowards(currentAudioVolume_, volume, kLevelSpeed * Game::deltaTime);
  currentAudioPan_ = MoveTowards(currentAudioPan_, pan, kPanSpeed * Game::deltaTime);
}

void CharacterAudio::Tick() {
  TickLevel();
  lastSound_.Follow(currentAudioVolume_, currentAudioPan_);
  lastSFX_.Follow(currentAudioVolume_, currentAudioPan_);
  // The idle and chewing loops are renewed by the ticks of CharacterBehavior instead.
  if (walkLoop_) KeepLoop("walkingLoop", walkingLoopSource_);
}

}  // namespace Rollmira
