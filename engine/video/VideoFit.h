#pragma once
#include "engine/core/Fields.h"

namespace engine {

// How a video fills a picture of another shape. What is too much is cut off, what is missing stays black.
enum class VideoFit : int32_t { kStretch, kHeight, kWidth };
inline std::span<const EnumName> EnumNames(VideoFit) {
  static constexpr EnumName names[] = {{"Stretch", 0}, {"Height", 1}, {"Width", 2}};
  return names;
}

}  // namespace engine
