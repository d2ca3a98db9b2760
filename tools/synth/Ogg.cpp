/*
 * Packs a recording into one Ogg Vorbis stream held in a string. An Encoder owns the libvorbis and
 * libogg states for a single run: WriteHeader comes first, then the samples go in block by block,
 * and WriteBlocks drains what is ready after each. Finished pages gather in out_, which Encode
 * moves out at the end, so an Encoder can't be used twice.
 */
#include "tools/synth/Ogg.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

#include "tools/synth/Curve.h"

namespace synth {
namespace {

constexpr float kQuality = 0.3f;
constexpr int kBlock = 4096;

class Encoder {
 public:
  explicit Encoder(int channels) {
    vorbis_info_init(&info_);
    if (vorbis_encode_init_vbr(&info_, channels, kSampleRate, kQuality)) {
      // The destructor doesn't run when a constructor throws, so info_ has to be cleared here.
      vorbis_info_clear(&info_);
      throw std::runtime_error("the Vorbis encoder does not start");
    }
    vorbis_comment_init(&comment_);
    vorbis_analysis_init(&dsp_, &info_);
    vorbis_block_init(&dsp_, &block_);
    ogg_stream_init(&stream_, 1);  // a fixed number keeps the bytes the same
  }

  ~Encoder() {
    ogg_stream_clear(&stream_);
    vorbis_block_clear(&block_);
    vorbis_dsp_clear(&dsp_);
    vorbis_comment_clear(&comment_);
    vorbis_info_clear(&info_);
  }

  Encoder(const Encoder&) = delete;

  std::string Encode(const Recording& recording) {
    WriteHeader();
    // The first channel sets the length: there must be at least one, and the others must not be
    // shorter.
    size_t size = recording[0].size();
    for (size_t at = 0; at < size; at += kBlock) {
      // 10000 samples go in as 4096, 4096 and 1808.
      int count = int(std::min<size_t>(kBlock, size - at));
      float** buffer = vorbis_analysis_buffer(&dsp_, count);
      for (size_t channel = 0; channel < recording.size(); channel++)
        std::copy_n(recording[channel].begin() + at, count, buffer[channel]);
      vorbis_analysis_wrote(&dsp_, count);
      WriteBlocks();
    }
    // Zero samples tell libvorbis that the input has ended, so that it gives out the rest and
    // marks the last packet.
    vorbis_analysis_wrote(&dsp_, 0);
    WriteBlocks();
    return std::move(out_);
  }

 private:
  void WriteHeader() {
    ogg_packet packets[3];
    vorbis_analysis_headerout(&dsp_, &comment_, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream_, &packet);
    // Flushing closes the page, because audio must begin on a fresh page after the headers.
    WritePages(ogg_stream_flush);
  }

  void WriteBlocks() {
    while (vorbis_analysis_blockout(&dsp_, &block_) == 1) {
      vorbis_analysis(&block_, nullptr);
      vorbis_bitrate_addblock(&block_);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&dsp_, &packet);) {
        ogg_stream_packetin(&stream_, &packet);
        WritePages(ogg_stream_pageout);
      }
    }
  }

  void WritePages(int (*next)(ogg_stream_state*, ogg_page*)) {
    for (ogg_page page; next(&stream_, &page);) {
      out_.append(reinterpret_cast<char*>(page.header), page.header_len);
      out_.append(reinterpret_cast<char*>(page.body), page.body_len);
    }
  }

  vorbis_info info_;
  vorbis_comment comment_;
  vorbis_dsp_state dsp_;
  vorbis_block block_;
  ogg_stream_state stream_;
  std::string out_;
};

}  // namespace

std::string EncodeOgg(const Recording& recording) { return Encoder(int(recording.size())).Encode(recording); }

}  // namespace synth
