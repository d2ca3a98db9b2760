#pragma once
// One video, read picture by picture.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct VideoForm {
  int width = 0, height = 0;
  double frameRate = 0;
  int64_t frames = 0;          // as the file says; some only know about how many they have
  int channels = 0, rate = 0;  // of the sound; 0 without one
};

struct VideoPicture {
  int64_t frame = -1;
  std::vector<Color32> pixels;  // of the video's size, from the bottom up
};

class VideoFile {
 public:
  // From memory, or from a file on the disk. Throws std::runtime_error, saying what is wrong.
  static std::unique_ptr<VideoFile> Open(std::shared_ptr<const std::string> bytes, const std::string& path);
  virtual ~VideoFile() = default;

  virtual const VideoForm& Form() const = 0;
  virtual void Seek(int64_t frame) = 0;
  // The next picture; false at the end.
  virtual bool Next() = 0;
  virtual int64_t Frame() const = 0;
  virtual void Draw(VideoPicture& picture) = 0;

  // The sound that came along with the last picture: one list of samples a channel, from this one of the
  // video on.
  struct Sound {
    int64_t first = 0;
    std::vector<float> channels[2];
  };
  virtual std::vector<Sound> TakeSound() = 0;
};

}  // namespace engine
