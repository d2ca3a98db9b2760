/*
 * Plays named sounds on players that each element keeps for itself. AudioSet finds the object by
 * name and forwards to its collection, or to the element when there is none; a collection picks
 * one element for each play. The element works out clip, loop and volume, then reuses a free
 * player or has the manager start a new one. The players stay with the element through DontPool,
 * in the order in which they were started.
 */
#include "framework/play/sounds/AudioSet.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace MirelAudio {

// --- AudioSetElement

void AudioSetElement::Fields(FieldVisitor& f) {
  f("AudioClip", AudioClip);
  f("AudioSource", AudioSource);
  f("Loop", Loop);
  f("MaxChannels", MaxChannels);
  f("Type", Type);
  f("UseSourceClip", UseSourceClip);
  f("UseSourceLoop", UseSourceLoop);
  f("UseSourceVolume", UseSourceVolume);
  f("Volume", Volume);
  f.Operation("Play", this, &AudioSetElement::Play);
  f.Operation("Stop", this, &AudioSetElement::Stop);
}

void AudioSetElement::OnCreate() {
  // Two or more elements on one object need a collection to choose among them; GetOrAdd keeps it
  // to one however many elements are created.
  if (Owner().GetAll<AudioSetElement>().size() > 1) Owner().GetOrAdd<AudioSetElementCollection>();
}

Ref<engine::AudioClip> AudioSetElement::PlaybackClip() const {
  // With UseSourceClip but no template there is no clip, so Play does nothing, even if AudioClip
  // is set.
  if (Type == AudioSetElementType::AudioSource && UseSourceClip) return Source() ? Source()->Clip() : nullptr;
  return AudioClip;
}
bool AudioSetElement::PlaybackLoops() const {
  if (Type == AudioSetElementType::AudioSource && UseSourceLoop) return Source() && Source()->Loop();
  return Loop;
}
float AudioSetElement::PlaybackVolume() const {
  if (Type == AudioSetElementType::AudioSource && UseSourceVolume) return Source() ? Source()->Volume() : 1;
  return Volume;
}

Ref<AudioPlayer> AudioSetElement::TakeFreePlayer() {
  // Players destroyed elsewhere leave empty references, which the search below would dereference.
  std::erase_if(m_AudioPlayers, [](const Ref<AudioPlayer>& p) { return !p; });
  auto free = std::find_if(m_AudioPlayers.begin(), m_AudioPlayers.end(),
                           [](const auto& p) { return !p->IsPlaying(); });
  // With MaxChannels 2 and two sounds playing, the first in the list is cut off and reused. With
  // one playing, the result is none and Play makes a second. A limit of 0 counts as 1.
  if (free == m_AudioPlayers.end() && static_cast<int>(m_AudioPlayers.size()) >= std::max(MaxChannels, 1)) {
    free = m_AudioPlayers.begin();
    Log::Warning(
        Format("Exceeding MaxChannels for AudioSetElement: {0}. Max Channels: {1}. AudioPlayers: {2}",
               OwnerName(), MaxChannels, m_AudioPlayers.size() + 1));
  }
  if (free == m_AudioPlayers.end()) return {};
  Ref<AudioPlayer> player = *free;
  // Taken out here and put back at the end by Play, which keeps the oldest in front.
  m_AudioPlayers.erase(free);
  player->Stop(false);
  return player;
}

Ref<AudioPlayer> AudioSetElement::Play() {
  Ref<AudioManager> manager = AudioManager::Instance();
  Ref<engine::AudioClip> clip = PlaybackClip();
  // Checked before a player is taken, so a play without a clip cuts nothing off.
  if (!manager || !clip) return {};
  auto prepare = [&](engine::AudioSource& source) {
    source.SetClip(clip);
    source.SetLoop(PlaybackLoops());
    source.SetVolume(PlaybackVolume());
  };
  Ref<AudioPlayer> player = TakeFreePlayer();
  if (player) {
    prepare(player->Source());
    player->Play();
  } else {
    Ref<engine::AudioSource> source =
        Source() ? Instantiate(AudioSource)
                 : SceneObject::Create(OwnerName(), &Owner())->Add<engine::AudioSource>();
    // A template may be set to play on start, which would bypass AudioPlayer::Play.
    source->SetPlayOnStart(false);
    prepare(*source);
    player = manager->Play(source, &Owner());
  }
  player->DontPool = true;
  m_AudioPlayers.push_back(player);
  // Last, so that listeners find the player already started and in the list.
  DidPlay(player.Get());
  return player;
}

Ref<AudioPlayer> AudioSetElement::FadeIn(float duration) {
  Ref<AudioPlayer> player = Play();
  // After Play, because that stops a running fade.
  if (player) player->FadeVolume(0, Volume, duration);
  return player;
}

void AudioSetElement::FadeOut(float duration) {
  // Each player stops once its fade is done and stays in the list; the next Play sets its volume
  // anew.
  for (const Ref<AudioPlayer>& player : m_AudioPlayers)
    if (player && player->IsPlaying())
      player->FadeVolume(-1, 0, duration, [](AudioPlayer* p) { p->Stop(false); });
}

void AudioSetElement::Stop() {
  for (const Ref<AudioPlayer>& player : m_AudioPlayers)
    if (player) player->Stop(false);
}

bool AudioSetElement::IsPlaying() const {
  return std::any_of(m_AudioPlayers.begin(), m_AudioPlayers.end(),
                     [](const auto& p) { return p && p->IsPlaying(); });
}

// --- AudioSetElementCollection

void AudioSetElementCollection::Fields(FieldVisitor& f) {
  f("Mode", Mode);
  f.Operation("PlayCallback", this, &AudioSetElementCollection::PlayCallback);
  f.Operation("FadeInCallback", this, &AudioSetElementCollection::FadeInCallback);
}

int AudioSetElementCollection::RandomElementIndex() const {
  return Random::Range(0, static_cast<int>(Owner().GetAll<AudioSetElement>().size()));
}

Ref<AudioSetElement> AudioSetElementCollection::CurrentElement() const {
  auto elements = Owner().GetAll<AudioSetElement>();
  // An element may have been removed since the index was set, or there may be none at all.
  return ElementIndex < static_cast<int>(elements.size()) ? elements[ElementIndex] : Ref<AudioSetElement>();
}

Ref<AudioSetElement> AudioSetElementCollection::ElementToPlay() {
  int count = static_cast<int>(Owner().GetAll<AudioSetElement>().size());
  if (Mode == Modes::RandomOnPlay) ElementIndex = RandomElementIndex();
  // Steps on before playing: of three elements, index 2 goes to 0. RandomOnEnable changes nothing
  // here and keeps the index from OnEnable.
  if (Mode == Modes::Cycle && count > 0) ElementIndex = (ElementIndex + 1) % count;
  return CurrentElement();
}

Ref<AudioPlayer> AudioSetElementCollection::Play() {
  Ref<AudioSetElement> element = ElementToPlay();
  return element ? element->Play() : Ref<AudioPlayer>();
}
Ref<AudioPlayer> AudioSetElementCollection::FadeIn(float duration) {
  Ref<AudioSetElement> element = ElementToPlay();
  return element ? element->FadeIn(duration) : Ref<AudioPlayer>();
}
void AudioSetElementCollection::FadeOut(float duration) {
  if (Ref<AudioSetElement> element = CurrentElement()) element->FadeOut(duration);
}
void AudioSetElementCollection::Stop() {
  for (const auto& element : Owner().GetAll<AudioSetElement>()) element->Stop();
}
bool AudioSetElementCollection::IsPlaying() const {
  for (const auto& element : Owner().GetAll<AudioSetElement>())
    if (element->IsPlaying()) return true;
  return false;
}

// --- AudioSet: a collection of that name first, then an element

template <class R, class C, class E>
static R Choose(AudioSet& set, const std::string& name, const C& withCollection, const E& withElement) {
  // The collection goes first, since ElementByName would find just one of its elements.
  if (Ref<AudioSetElementCollection> collection = set.CollectionByName(name))
    return withCollection(*collection);
  if (Ref<AudioSetElement> element = set.ElementByName(name)) return withElement(*element);
  // Gives none or false for an unknown name, and is valid for void as well.
  return R();
}

Ref<AudioPlayer> AudioSet::Play(const std::string& name) {
  auto play = [](auto& e) { return e.Play(); };
  return Choose<Ref<AudioPlayer>>(*this, name, play, play);
}
Ref<AudioPlayer> AudioSet::FadeIn(const std::string& name, float duration) {
  auto fade = [duration](auto& e) { return e.FadeIn(duration); };
  return Choose<Ref<AudioPlayer>>(*this, name, fade, fade);
}
void AudioSet::FadeOut(const std::string& name, float duration) {
  auto fade = [duration](auto& e) { e.FadeOut(duration); };
  Choose<void>(*this, name, fade, fade);
}
void AudioSet::Stop(const std::string& name) {
  auto stop = [](auto& e) { e.Stop(); };
  Choose<void>(*this, name, stop, stop);
}
bool AudioSet::IsPlaying(const std::string& name) {
  auto playing = [](auto& e) { return e.IsPlaying(); };
  return Choose<bool>(*this, name, playing, playing);
}

}  // namespace MirelAudio
