#pragma once
// The sounds of one screen by name. Each named child of the set carries one or more elements; one with
// several is a collection that picks one of them a play.
#include <string>
#include <vector>

#include "framework/play/sounds/AudioPlayer.h"

namespace MirelAudio {

enum class AudioSetElementType { AudioClip, AudioSource };

class AudioSetElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override {
    MaxChannels = 1;
    Volume = 1;
  }
  void OnCreate() override;

  engine::Ref<engine::AudioClip> AudioClip;
  engine::Ref<engine::AudioSource> AudioSource;  // a template, for elements of that type
  bool Loop = false;
  int MaxChannels = 0;  // the oldest sound is cut off when there are more
  AudioSetElementType Type = AudioSetElementType::AudioClip;
  bool UseSourceClip = false, UseSourceLoop = false, UseSourceVolume = false;
  float Volume = 0;
  engine::Event<AudioPlayer*> DidPlay;

  engine::Ref<engine::AudioClip> PlaybackClip() const;
  bool PlaybackLoops() const;
  float PlaybackVolume() const;

  engine::Ref<AudioPlayer> Play();  // none without a clip
  engine::Ref<AudioPlayer> FadeIn(float duration);
  void FadeOut(float duration);
  void Stop();
  bool IsPlaying() const;

 private:
  const engine::AudioSource* Source() const {
    return Type == AudioSetElementType::AudioSource ? AudioSource.Get() : nullptr;
  }
  engine::Ref<AudioPlayer> TakeFreePlayer();
  std::vector<engine::Ref<AudioPlayer>> m_AudioPlayers;  // the one started longest ago first
};

class AudioSetElementCollection : public engine::Component {
 public:
  enum class Modes { Cycle, RandomOnEnable, RandomOnPlay };
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { ElementIndex = RandomElementIndex(); }

  Modes Mode = Modes::Cycle;
  int ElementIndex = 0;

  engine::Ref<AudioSetElement> ElementToPlay();
  engine::Ref<AudioPlayer> Play();
  engine::Ref<AudioPlayer> FadeIn(float duration);
  void FadeOut(float duration);
  void Stop();
  bool IsPlaying() const;
  // For clips and controls, by name.
  void PlayCallback() { Play(); }
  void FadeInCallback(float duration) { FadeIn(duration); }

 private:
  int RandomElementIndex() const;
  engine::Ref<AudioSetElement> CurrentElement() const;
};

class AudioSet : public engine::Component {
 public:
  engine::Ref<AudioPlayer> Play(const std::string& name);
  engine::Ref<AudioPlayer> FadeIn(const std::string& name, float duration);
  void FadeOut(const std::string& name, float duration);
  void Stop(const std::string& name);
  bool IsPlaying(const std::string& name);
  engine::Ref<AudioSetElementCollection> CollectionByName(const std::string& name) {
    return Find<AudioSetElementCollection>(name);
  }
  engine::Ref<AudioSetElement> ElementByName(const std::string& name) { return Find<AudioSetElement>(name); }

 private:
  // The first object of that name that carries an element.
  template <class T>
  engine::Ref<T> Find(const std::string& name) {
    for (const auto& element : GetAllBelow<AudioSetElement>())
      if (element->OwnerName() == name) return element->template Get<T>();
    return {};
  }
};

}  // namespace MirelAudio
