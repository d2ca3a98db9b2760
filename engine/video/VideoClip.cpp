/*
 * Keeps a video's bytes as an asset, and opens them once to read their form.
 */
#include "engine/video/VideoClip.h"

namespace engine {

Ref<VideoClip> VideoClip::FromBytes(std::string bytes) {
  Ref<VideoClip> clip = MakeAsset<VideoClip>();
  clip->file_ = std::make_shared<const std::string>(std::move(bytes));
  clip->form_ = VideoFile::Open(clip->file_, {})->Form();
  return clip;
}

}  // namespace engine
