#pragma once
#include "tools/synth/Curve.h"
#include "tools/synth/Mix.h"

namespace synth {

// The loudness of a recording as people hear it (ITU-R BS.1770, gated), in LUFS; -100 for silence.
double Loudness(const Recording& recording, int rate = kSampleRate);

// The same of its loudest tenth of a second.
double LoudestMoment(const Recording& recording);

}  // namespace synth
