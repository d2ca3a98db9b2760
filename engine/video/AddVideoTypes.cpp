/*
 * Registers the video clip and player under explicit names, and the clip's loader for two file
 * endings.
 */
#include "engine/video/AddVideoTypes.h"

#include "engine/content/AssetKinds.h"
#include "engine/video/VideoPlayer.h"

namespace engine {

void AddVideoTypes() {
  Types::Add<VideoClip>("VideoClip");
  Types::Add<VideoPlayer>("VideoPlayer");
  for (const char* ending : {".webm", ".mp4"}) AssetKinds::Add<&VideoClip::FromBytes>(ending);
}

}  // namespace engine
