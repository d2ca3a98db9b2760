#pragma once
// A moving picture with or without sound, as its file: WebM, MP4 and whatever else the video library reads.
#include <memory>
#include <string>

#include "engine/scene/Asset.h"
#include "engine/video/VideoFile.h"

namespace engine {

class VideoClip : public Asset {
 public:
  VideoClip() = default;
  // Throws std::runtime_error when the bytes are no such video.
  static Ref<VideoClip> FromBytes(std::string bytes);

  int Width() const { return form_.width; }
  int Height() const { return form_.height; }
  int64_t FrameCount() const { return form_.frames; }
  float FrameRate() const { return static_cast<float>(form_.frameRate); }
  float Length() const {
    return form_.frameRate > 0 ? static_cast<float>(static_cast<double>(form_.frames) / form_.frameRate) : 0;
  }
  const std::shared_ptr<const std::string>& File() const { return file_; }

 private:
  std::shared_ptr<const std::string> file_;
  VideoForm form_;
};

}  // namespace engine
