#pragma once
#include <string>

namespace synth {

// Renders a written score (*.tune, see README.md) and returns it as an Ogg Vorbis file. The same score always
// gives the same bytes. A fault in the score throws std::runtime_error: "file:line: what is wrong".
std::string RenderTune(const std::string& path);

}  // namespace synth
