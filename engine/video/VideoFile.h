#pragma once
// Decodes one video, picture by picture.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/video/VideoClip.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct AVStream;
struct SwrContext;
struct SwsContext;

namespace engine {

struct VideoPicture {
  int64_t frame = -1;
  std::vector<Color32> pixels;  // of the video's size, from the bottom up
};

class VideoFile {
 public:
  // From memory, or from a file on the disk. Throws std::runtime_error, saying what is wrong.
  VideoFile(std::shared_ptr<const std::string> bytes, const std::string& path);
  ~VideoFile();

  const VideoForm& Form() const { return form_; }
  void Seek(int64_t frame);
  // The next picture; false at the end.
  bool Next();
  int64_t Frame() const { return frame_; }
  void Draw(VideoPicture& picture);

  // The sound that came along with the last picture: one list of samples a channel, from this one of the
  // video on.
  struct Sound {
    int64_t first = 0;
    std::vector<float> channels[2];
  };
  std::vector<Sound> TakeSound() { return std::exchange(sound_, {}); }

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
  VideoForm form_;
  std::vector<Sound> sound_;
  double start_ = 0;               // what the file's clock shows at the first picture
  int64_t frame_ = -1, from_ = 0;  // what comes before is skipped
};

}  // namespace engine
