/*
 * Turns a recording into the bytes of an Ogg Vorbis stream.
 */
#pragma once
#include <string>

#include "tools/synth/Mix.h"

namespace synth {

std::string EncodeOgg(const Recording& recording);

}  // namespace synth
