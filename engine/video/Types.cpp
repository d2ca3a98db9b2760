/*
 * Registers the video types without explicit names, and the clip's loader for both endings.
 */
#include "engine/content/AssetKinds.h"
#include "engine/core/Type.h"
#include "engine/video/VideoPlayer.h"

namespace engine {

TYPES {
  Types::Add<VideoClip, VideoPlayer>();
  for (const char* ending : {".webm", ".mp4"}) AssetKinds::Add<&VideoClip::FromBytes>(ending);
}

}  // namespace engine
