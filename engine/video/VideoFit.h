#pragma once
#include <cstdint>

namespace engine {

// How a video fills a picture of another shape. What is too much is cut off, what is missing stays black.
enum class VideoFit : int32_t { kStretch, kHeight, kWidth };

}  // namespace engine
