/*
 * Makes clips from file bytes or raw samples and opens them for playing. A clip points to a shared
 * Data, which holds samples, a Vorbis file to decode on demand, or both. WAV is converted at once,
 * while Vorbis is only measured at first. Open then shares the decoded samples of a short clip or
 * starts a stream for a long one. Whole and Forget take the same lock, so decoding and dropping
 * never overlap.
 */
#include "engine/audio/AudioClip.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/audio/ClipData.h"
#include "engine/audio/SoundLoader.h"
#include "engine/audio/StreamedSamples.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

void CheckForm(int channels, int rate, int64_t frames) {
  if (channels < 1 || channels > 2)
    throw std::runtime_error("Sounds have one or two channels, not " + std::to_string(channels) + ".");
  if (rate < 1000 || rate > 200000)
    throw std::runtime_error("No sound has " + std::to_string(rate) + " samples a second.");
  if (frames > 1 << 30) throw std::runtime_error("This sound is too long.");
}

std::shared_ptr<WholeSamples> ReadWav(const SharedBytes& bytes) {
  SDL_AudioSpec form;
  Uint8* samples = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, &form, &samples,
                      &size))
    throw std::runtime_error(SDL_GetError());
  // From here on the buffer is freed on every way out, the throws below included.
  std::unique_ptr<Uint8, void (*)(Uint8*)> owner(samples, &SDL_FreeWAV);
  CheckForm(form.channels, form.freq, 0);
  SDL_AudioCVT conversion;
  // Channels and rate stay the same on both sides; only the sample format changes, to float.
  if (SDL_BuildAudioCVT(&conversion, form.format, form.channels, form.freq, AUDIO_F32SYS, form.channels,
                        form.freq) < 0)
    throw std::runtime_error(SDL_GetError());
  // SDL converts in place, so the buffer needs room for the grown result: 1000 bytes with a
  // len_mult of 2 take 500 floats. The extra one makes up for the division rounding down.
  std::vector<float> floats(static_cast<size_t>(size) * conversion.len_mult / sizeof(float) + 1);
  std::copy(samples, samples + size, reinterpret_cast<Uint8*>(floats.data()));
  conversion.buf = reinterpret_cast<Uint8*>(floats.data());
  // len_cvt is set by hand so that the frame count below also holds when no conversion is needed.
  conversion.len = conversion.len_cvt = static_cast<int>(size);
  if (conversion.needed) SDL_ConvertAudio(&conversion);
  int64_t frames = conversion.len_cvt / static_cast<int64_t>(sizeof(float)) / form.channels;
  return std::make_shared<WholeSamples>(floats.data(), frames, form.channels, form.freq);
}

}  // namespace

// Keeps the lock while it decodes, so a second caller waits and gets the same samples. Clips
// without a file have whole_ from the start and never reach the decoder.
std::shared_ptr<WholeSamples> AudioClip::Data::Whole() {
  std::lock_guard lock(decoding_);
  if (whole_) return whole_;
  VorbisDecoder decoder(file);
  auto samples = std::make_shared<WholeSamples>(frames, channels, rate);
  float** run;
  int64_t done = 0;
  // Reads at most 4096 frames a turn: 10000 frames are asked for as 4096, 4096 and 1808 if each
  // read is full. A read of 0 ends the loop early.
  while (int count = done < frames
                         ? decoder.Read(static_cast<int>(std::min<int64_t>(frames - done, 4096)), run)
                         : 0) {
    samples->Write(done, count, run);
    done += count;
  }
  state = LoadState::kLoaded;
  return whole_ = samples;
}

void AudioClip::Data::Forget() {
  std::lock_guard lock(decoding_);
  // Without a file the samples could not be decoded again, so they stay. Otherwise only this
  // reference goes, and whoever still holds the samples keeps them.
  if (file.empty()) return;
  whole_ = nullptr;
  state = LoadState::kUnloaded;
}

Ref<AudioClip> AudioClip::FromBytes(std::string bytes) { return Data::Read(std::move(bytes)); }

Ref<AudioClip> AudioClip::Data::Read(SharedBytes bytes) {
  auto data = std::make_shared<Data>();
  if (bytes.View().starts_with("RIFF")) {
    data->whole_ = ReadWav(bytes);
    data->channels = data->whole_->channels;
    data->rate = data->whole_->rate;
    data->frames = data->whole_->frames;
    data->state = LoadState::kLoaded;
  } else {
    data->file = std::move(bytes);
    VorbisDecoder decoder(data->file);
    CheckForm(decoder.Channels(), decoder.Rate(), decoder.Frames());
    data->channels = decoder.Channels();
    data->rate = decoder.Rate();
    data->frames = decoder.Frames();
  }
  Ref<AudioClip> clip = MakeAsset<AudioClip>();
  clip->data_ = std::move(data);
  return clip;
}

Ref<AudioClip> AudioClip::FromSamples(const std::vector<float>& samples, int channels, int rate) {
  // Comes before the division by channels below, which a count of 0 would break.
  CheckForm(channels, rate, static_cast<int64_t>(samples.size()));
  auto data = std::make_shared<Data>();
  data->channels = channels;
  data->rate = rate;
  data->frames = static_cast<int64_t>(samples.size()) / channels;
  data->whole_ = std::make_shared<WholeSamples>(samples.data(), data->frames, channels, rate);
  data->state = LoadState::kLoaded;
  Ref<AudioClip> clip = MakeAsset<AudioClip>();
  clip->data_ = std::move(data);
  return clip;
}

float AudioClip::Length() const {
  // Divides as double, since a float can't hold every frame count above 2^24 exactly.
  return data_ ? static_cast<float>(static_cast<double>(data_->frames) / data_->rate) : 0;
}
int AudioClip::Samples() const { return data_ ? static_cast<int>(data_->frames) : 0; }
int AudioClip::Channels() const { return data_ ? data_->channels : 0; }
int AudioClip::Rate() const { return data_ ? data_->rate : 0; }
AudioClip::LoadState AudioClip::State() const { return data_ ? data_->state.load() : LoadState::kFailed; }

// Starts only from kUnloaded and marks kLoading before handing over, so a second call doesn't
// queue the clip again. True means that it hasn't failed, not that it is ready. Without data the
// state is kFailed, so data_ is never touched.
bool AudioClip::LoadData() {
  if (State() == LoadState::kUnloaded) {
    data_->state = LoadState::kLoading;
    SoundLoader::Load(data_);
  }
  return State() != LoadState::kFailed;
}

void AudioClip::UnloadData() {
  if (data_) data_->Forget();
}

// Gives null for an empty clip or when decoding fails, which is logged and kept as the state. A
// short clip may be decoded right here, in the caller's time.
std::shared_ptr<SampleSource> AudioClip::Open() const {
  if (!data_ || data_->frames == 0) return nullptr;
  try {
    if (!data_->Long()) return data_->Whole();
    // Each call gets its own decoder, so one long clip can play at several positions at once.
    auto music = std::make_shared<StreamedSamples>(std::make_unique<VorbisDecoder>(data_->file));
    data_->state = LoadState::kLoaded;
    return music;
  } catch (const std::exception& error) {
    data_->state = LoadState::kFailed;
    Log::Error(error.what(), this);
    return nullptr;
  }
}

}  // namespace engine
