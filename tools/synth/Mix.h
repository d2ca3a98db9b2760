#pragma once
#include <vector>

namespace synth {

struct Score;

// One list of samples a channel, in -1..1.
using Recording = std::vector<std::vector<float>>;

// Plays a score and levels it. What still rings when a loop ends sounds on into its start.
Recording Mix(const Score& score);

}  // namespace synth
