#pragma once
// Times of clips that play on and on: they count every lap, also backwards.
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

// Where in the clip that is, 0..length.
float ClipTimeAt(double time, float length, ClipWrap wrap);

// The events that lie between two such times, in the order in which they are passed. Going on from `to` gives
// each event once: none is lost or doubled at a frame's border, at a lap's border, at the clip's ends or on
// the way back.
void FindEvents(const AnimationClip& clip, double from, double to, ClipWrap wrap,
                std::vector<const ClipEvent*>& found);

}  // namespace engine
