#pragma once
// A sound: Ogg Vorbis or WAV. Short ones are decoded when they are first played and then kept; longer ones
// are decoded while they play.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Asset.h"

namespace engine {

class SampleSource;

class AudioClip : public Asset {
 public:
  enum class LoadState { kUnloaded, kLoading, kLoaded, kFailed };

  AudioClip() = default;
  // Throws std::runtime_error when the bytes are no such sound.
  static Ref<AudioClip> FromBytes(std::string bytes);
  // Interleaved samples, -1..1.
  static Ref<AudioClip> FromSamples(const std::vector<float>& samples, int channels, int rate);

  float Length() const;  // seconds
  int Samples() const;   // a channel
  int Channels() const;
  int Rate() const;
  LoadState State() const;
  bool LoadData();    // ahead of playing, without stopping the frame; false when it can't be decoded
  void UnloadData();  // given up until it is played again

  // For a voice, which may outlive the clip. None when the clip is empty or can't be decoded.
  std::shared_ptr<SampleSource> Open() const;

  struct Data;

 private:
  std::shared_ptr<Data> data_;
};

}  // namespace engine
