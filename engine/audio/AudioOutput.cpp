/*
 * Drives the mix and delivers it in one of two ways. When the device asks, its own thread calls
 * Answer; otherwise Present mixes as many samples as the frame's time is worth, then writes them
 * to the WAV file and queues them on the device, where there is one. StartAudio chooses the way,
 * and the search for a lost or late device restores it.
 */
#include "engine/audio/AudioOutput.h"

#include <SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <memory>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundLoader.h"
#include "engine/audio/SoundMix.h"
#include "engine/audio/WavWriter.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

std::unique_ptr<SoundMix> mix;
std::unique_ptr<WavWriter> file;
SDL_AudioDeviceID device = 0;
bool deviceAsks = false;  // the device's thread mixes; otherwise the frames do
bool wantsDevice = false, wantsDeviceToAsk = false;
double owed = 0;  // samples

// A stereo sample is two floats, so a request for 4096 bytes mixes 512 of them.
void Answer(void*, Uint8* out, int bytes) {
  mix->Mix(reinterpret_cast<float*>(out), bytes / static_cast<int>(2 * sizeof(float)));
}

// A library below writes a dozen lines of its own to the terminal when there is no device.
class SilentErrors {
 public:
  // before_ is set by its initializer, which runs ahead of this body, so it still holds the real
  // stderr for the destructor to put back.
  SilentErrors() {
    std::fflush(stderr);
    int nowhere = ::open("/dev/null", O_WRONLY | O_CLOEXEC);
    ::dup2(nowhere, STDERR_FILENO);
    ::close(nowhere);
  }
  ~SilentErrors() {
    ::dup2(before_, STDERR_FILENO);
    ::close(before_);
  }
  SilentErrors(const SilentErrors&) = delete;

 private:
  int before_ = ::fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 3);
};

bool OpenDevice(bool asks) {
  SilentErrors silent;
  SDL_AudioSpec form{};
  form.freq = kMixRate;
  form.format = AUDIO_F32SYS;
  form.channels = 2;
  form.samples = 512;
  // Without a callback the device plays what MixFrame queues.
  form.callback = asks ? &Answer : nullptr;
  if (SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
    device = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
  if (device) SDL_PauseAudioDevice(device, 0);
  return device != 0;
}

// The sound server may end and come back, or come after the app. Until then the frames mix, for nobody.
void OpenAgain() {
  if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
  if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  deviceAsks = OpenDevice(wantsDeviceToAsk) && wantsDeviceToAsk;
  if (deviceAsks) SoundLoader::Start();
}

void LookForDevice() {
  constexpr Uint32 kMilliseconds = 5000;
  static Uint32 last = 0;
  // The unsigned difference stays right when the tick count wraps round. As last begins at 0, no
  // search happens in the first five seconds of ticks.
  if (device || !wantsDevice || SDL_GetTicks() - last < kMilliseconds) return;
  last = SDL_GetTicks();
  OpenAgain();
}

int SamplesOfFrame() {
  owed += static_cast<double>(Time::UnscaledDeltaTime()) * kMixRate;
  double whole = std::floor(owed + 0.01);  // a frame of a sixtieth has exactly 800
  // A sum of 799.995 counts as 800 and would leave -0.005, which is cut to 0; 800.4 leaves 0.4 for
  // the next frame.
  owed = std::max(0.0, owed - whole);
  return static_cast<int>(whole);
}

void MixFrame() {
  std::vector<float> block(2 * kMixBlock);
  for (int left = SamplesOfFrame(); left > 0; left -= kMixBlock) {
    int count = std::min(left, kMixBlock);
    SoundLoader::FillNow();
    mix->Mix(block.data(), count);
    if (file) file->Write(block.data(), count);
    if (device) SDL_QueueAudio(device, block.data(), static_cast<Uint32>(2 * sizeof(float)) * count);
  }
}

void Present() {
  LookForDevice();
  // Sources come first, so that voices begun in this frame are there when the mix passes its news
  // on.
  AudioSource::UpdateAll();
  mix->Pass();
  if (!deviceAsks) MixFrame();
  mix->Take();
}

void TakeNews() { mix->Take(); }

}  // namespace

// The frame hooks are added just once, since the mix is kept until the program ends.
SoundMix& TheMix() {
  if (!mix) {
    mix = std::make_unique<SoundMix>();
    Frame::Add(Phase::kInput, &TakeNews);
    Frame::Add(Phase::kPresent, &Present);
  }
  return *mix;
}

void StartAudio(const AudioOptions& options) {
  // Being static, this registers once. The handler runs before the statics above are destroyed, so
  // the device is closed while the mix that Answer uses still exists.
  static const int registered = std::atexit(&StopAudio);
  (void)registered;
  StopAudio();
  TheMix();
  owed = 0;
  mix->level = options.level;
  if (!options.file.empty()) file = std::make_unique<WavWriter>(options.file, kMixRate);
  // With a file the frames mix even if there is a device, because the file is written in MixFrame.
  deviceAsks = options.device && !file;
  wantsDevice = options.device;
  wantsDeviceToAsk = deviceAsks;
  if (options.device && !OpenDevice(deviceAsks))
    Log::Warning(std::string("There is no sound device: ") + SDL_GetError());
  deviceAsks &= device != 0;
  if (deviceAsks) SoundLoader::Start();
}

void StopAudio() {
  // Keeps LookForDevice from opening the device again on the next frame.
  wantsDevice = false;
  if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
  SoundLoader::Stop();
  deviceAsks = false;
  file = nullptr;
}

void FollowAudioDevices(bool removed, unsigned which) {
  // A removal matters only for the device in use, an arrival only while none is open.
  if (wantsDevice && (removed ? which == device : device == 0)) OpenAgain();
}

void PauseAudio(bool paused) { TheMix().appPaused = paused; }

}  // namespace engine
