#pragma once
// A sound: Ogg Vorbis or WAV, decoded when it is first played.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Asset.h"

namespace engine {

class AudioClip : public Asset {
 public:
  enum class LoadState { kUnloaded, kLoading, kLoaded, kFailed };

  AudioClip() = default;
  // Throws std::runtime_error when the bytes are no such sound.
  static Ref<AudioClip> FromBytes(std::string bytes);
  // Interleaved samples, -1..1.
  static Ref<AudioClip> FromSamples(std::vector<float> samples, int channels, int rate);

  float Length() const;       // seconds
  int Samples() const;        // a channel
  int Channels() const;
  int Rate() const;
  LoadState State() const;
  bool LoadData();            // ahead of playing
  void UnloadData();          // given up until it is played again

  struct Data;                // for the mixer; shared, so that a clip may go while it still sounds
  const std::shared_ptr<Data>& GetData() const { return data_; }

 private:
  std::shared_ptr<Data> data_;
};

}  // namespace engine
