#pragma once
// A figure straight from its file, without packing the content.
#include <string>

#include "toolkit/bodies/build/BodyText.h"

// With what its bases say. Throws std::runtime_error.
Toolkit::BodyBuild::BodyText ReadBody(const std::string& file);
