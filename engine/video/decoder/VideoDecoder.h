#pragma once
// Decodes videos with FFmpeg. It is a library of its own, opened at the first video: FFmpeg brings fifty
// others along, which would cost every start their memory.
#include <utility>

#include "engine/video/VideoFile.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct AVStream;
struct SwrContext;
struct SwsContext;

namespace engine {

class VideoDecoder : public VideoFile {
 public:
  VideoDecoder(std::shared_ptr<const std::string> bytes, const std::string& path);
  ~VideoDecoder() override;

  const VideoForm& Form() const override { return form_; }
  void Seek(int64_t frame) override;
  bool Next() override;
  int64_t Frame() const override { return frame_; }
  void Draw(VideoPicture& picture) override;
  std::vector<Sound> TakeSound() override { return std::exchange(sound_, {}); }

 private:
  struct Freer {
    void operator()(AVCodecContext* decoder) const;
    void operator()(AVFormatContext* file) const;
    void operator()(AVFrame* frame) const;
    void operator()(AVIOContext* input) const;
    void operator()(AVPacket* packet) const;
    void operator()(SwrContext* converter) const;
    void operator()(SwsContext* scaler) const;
  };
  template <class T>
  using Owned = std::unique_ptr<T, Freer>;
  struct Track {
    AVStream* stream = nullptr;
    Owned<AVCodecContext> decoder;
  };
  static int ReadBytes(void* self, uint8_t* to, int size);
  static int64_t SeekBytes(void* self, int64_t offset, int from);
  void Open(const std::string& path);
  Track OpenTrack(int kind);
  void ReadForm();
  double SecondsOf(const AVFrame& frame, const AVStream& stream) const;
  bool Feed();
  bool SuitConverter(const AVFrame& samples) const;
  void TakeSamples();

  std::shared_ptr<const std::string> bytes_;
  int64_t place_ = 0;
  Owned<AVIOContext> input_;
  Owned<AVFormatContext> file_;
  Track video_, audio_;
  Owned<SwrContext> converter_;
  Owned<SwsContext> scaler_;
  Owned<AVPacket> packet_;
  Owned<AVFrame> picture_, samples_;
  Owned<AVFrame> drawn_;  // has room behind each row: pixels are written in whole blocks
  VideoForm form_;
  int soundFormat_ = -1, soundChannels_ = 0;  // what the converter takes
  std::vector<Sound> sound_;
  double start_ = 0;               // what the file's clock shows at the first picture
  int64_t frame_ = -1, from_ = 0;  // what comes before is skipped
};

}  // namespace engine
