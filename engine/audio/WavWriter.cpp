/*
 * Writes a header with size 0, appends the samples packed to 16 bits, and on destruction writes
 * the header again over the first one, now that `bytes_` is known. Until then the file on disk
 * claims to be empty.
 */
#include "engine/audio/WavWriter.h"

#include <cerrno>
#include <cstring>
#include <stdexcept>
#include <vector>

#include "engine/audio/SampleFormat.h"

namespace engine {

WavWriter::WavWriter(const std::string& path, int rate) : file_(std::fopen(path.c_str(), "wb")), rate_(rate) {
  if (!file_) throw std::runtime_error(path + " can't be written: " + std::strerror(errno));
  WriteHeader();
}

// `file_` is closed only after this body, when the members are destroyed, so it can still be
// written here.
WavWriter::~WavWriter() {
  std::rewind(file_.get());
  WriteHeader();  // now with the size
}

void WavWriter::WriteHeader() {
  constexpr uint32_t kFrameBytes = 4;
  auto rate = static_cast<uint32_t>(rate_);
  struct {
    char riff[4] = {'R', 'I', 'F', 'F'};
    uint32_t size;
    char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    uint32_t formatSize = 16;
    uint16_t format = 1, channels = 2;
    uint32_t rate, bytesPerSecond;
    uint16_t frameBytes = kFrameBytes, bits = 16;
    char data[4] = {'d', 'a', 't', 'a'};
    // The header has 44 bytes without gaps, and `size` leaves out the first 8, hence 36 + the
    // samples. At a rate of 48000 there are 192000 bytes a second.
    uint32_t bytes;
  } header{.size = 36 + bytes_, .rate = rate, .bytesPerSecond = rate * kFrameBytes, .bytes = bytes_};
  std::fwrite(&header, sizeof(header), 1, file_.get());
}

void WavWriter::Write(const float* samples, int frames) {
  std::vector<int16_t> packed(static_cast<size_t>(frames) * 2);
  PackSamples(samples, frames * 2, 1, packed.data());
  // Counts what was really written: 100 frames are 200 values, thus 400 bytes.
  bytes_ +=
      static_cast<uint32_t>(std::fwrite(packed.data(), 1, packed.size() * sizeof(int16_t), file_.get()));
}

}  // namespace engine
