#pragma once
// Pictures as the app reads them.
#include <string>

#include "tools/author/PictureSettings.h"

namespace author {

struct Picture {
  std::string file;
  float scale = 1;  // pixels a unit
};

Picture ReadPicture(const std::string& path, const PictureSettings& settings);

}  // namespace author
