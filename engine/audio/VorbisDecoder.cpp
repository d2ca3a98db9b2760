/*
 * Lets libvorbisfile decode a sound from bytes in memory. The constructor hands the library three
 * callbacks that read, seek and tell within `file_`, with `place_` as their shared position. From
 * then on Seek and Read work in frames and share `next_`, the frame that the next Read will
 * deliver.
 */
#include "engine/audio/VorbisDecoder.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine {

struct MemoryFile {
  static size_t Read(void* to, size_t size, size_t count, void* decoder) {
    auto& d = *static_cast<VorbisDecoder*>(decoder);
    // Seek keeps `place_` within 0..size, so the subtraction can't wrap; at the end 0 bytes are
    // copied, which the library takes as the end of the file.
    size_t bytes = std::min(size * count, d.file_.size() - d.place_);
    std::memcpy(to, d.file_.data() + d.place_, bytes);
    d.place_ += bytes;
    return size ? bytes / size : 0;
  }
  static int Seek(void* decoder, ogg_int64_t offset, int from) {
    auto& d = *static_cast<VorbisDecoder*>(decoder);
    int64_t size = static_cast<int64_t>(d.file_.size());
    // With a file of 100 bytes, an offset of -20 from the end gives place 80; place 100 is still
    // allowed, 101 isn't.
    int64_t place = offset + (from == SEEK_SET   ? 0
                              : from == SEEK_CUR ? static_cast<int64_t>(d.place_)
                                                 : size);
    if (place < 0 || place > size) return -1;
    d.place_ = static_cast<size_t>(place);
    return 0;
  }
  static long Tell(void* decoder) { return static_cast<long>(static_cast<VorbisDecoder*>(decoder)->place_); }
};

VorbisDecoder::VorbisDecoder(SharedBytes file)
    : file_(std::move(file)), decoder_(std::make_unique<OggVorbis_File>()) {
  // No close callback: the bytes belong to `file_`, which goes with the decoder.
  ov_callbacks callbacks{&MemoryFile::Read, &MemoryFile::Seek, nullptr, &MemoryFile::Tell};
  if (ov_open_callbacks(this, decoder_.get(), nullptr, 0, callbacks) != 0)
    throw std::runtime_error("This is no Ogg Vorbis file, or a damaged one.");
  if (ov_streams(decoder_.get()) != 1) {
    // The destructor doesn't run when the constructor throws, so the library's state has to be
    // cleared here.
    ov_clear(decoder_.get());
    throw std::runtime_error("This file holds several sounds one after the other.");
  }
  const vorbis_info* info = ov_info(decoder_.get(), -1);
  channels_ = info->channels;
  rate_ = static_cast<int>(info->rate);
  // The library answers with a negative number when it can't tell the length; that counts as 0
  // frames.
  frames_ = std::max<int64_t>(0, ov_pcm_total(decoder_.get(), -1));
}

VorbisDecoder::~VorbisDecoder() { ov_clear(decoder_.get()); }

void VorbisDecoder::Seek(int64_t frame) {
  // Reading on from where the last Read ended needs no seek, which would make the library search
  // the file and decode anew.
  if (frame != next_) ov_pcm_seek(decoder_.get(), frame);
  next_ = frame;
}

int VorbisDecoder::Read(int most, float**& channels) {
  long count = OV_HOLE;
  while (count == OV_HOLE)
    count = ov_read_float(decoder_.get(), &channels, most, nullptr);  // a hole is skipped
  // 0 is the end and below 0 an error; either way `next_` stays where it is.
  if (count <= 0) return 0;
  next_ += count;
  return static_cast<int>(count);
}

}  // namespace engine
