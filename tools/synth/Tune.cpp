/*
 * Reads the score, mixes it and encodes the mix, passing each result straight on.
 */
#include "tools/synth/Tune.h"

#include "tools/synth/Mix.h"
#include "tools/synth/Ogg.h"
#include "tools/synth/Score.h"

namespace synth {

std::string RenderTune(const std::string& path) { return EncodeOgg(Mix(ReadScore(path))); }

}  // namespace synth
