#pragma once
// Reads a configuration asset as its author wrote it, without packing the content.
#include <string>

#include "engine/scene/Asset.h"

namespace author {

// Throws std::runtime_error with all that is wrong, a line each. Other files can be referred to only below
// the folder, and read as none.
engine::Ref<engine::Asset> ReadAsset(const std::string& folder, const std::string& path);

}  // namespace author
