#pragma once
// Everything that lives and everything that is drawn, as text.
#include <string>

namespace engine {

// A line an object, indented under its parent, with its place and its components; then the draws of the last
// frame.
std::string WorldText();

}  // namespace engine
