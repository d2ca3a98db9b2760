#pragma once
// Reads an Ogg Vorbis file that lies in memory, from any frame on.
#include <cstdint>
#include <memory>

#include "engine/core/SharedBytes.h"

struct OggVorbis_File;

namespace engine {

class VorbisDecoder {
 public:
  // Throws std::runtime_error when it is no such file.
  explicit VorbisDecoder(SharedBytes file);
  ~VorbisDecoder();
  VorbisDecoder(const VorbisDecoder&) = delete;
  VorbisDecoder& operator=(const VorbisDecoder&) = delete;

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }
  int64_t Frames() const { return frames_; }

  void Seek(int64_t frame);
  // One run of samples for each channel, as long as the decoder likes but not longer than `most`. 0 at the
  // end, or where the file is damaged. The samples stay until the next call.
  int Read(int most, float**& channels);

 private:
  SharedBytes file_;
  size_t place_ = 0;
  std::unique_ptr<OggVorbis_File> decoder_;
  int64_t next_ = 0, frames_ = 0;
  int channels_ = 0, rate_ = 0;
  friend struct MemoryFile;
};

}  // namespace engine
