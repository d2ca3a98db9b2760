#pragma once
#include "toolkit/bodies/build/BodyPart.h"
#include "toolkit/nets/Net.h"

namespace Toolkit::BodyBuild {

// Rings around the ball's outward axis.
Net NetOfBall(const BodyPart& ball, float error);

}  // namespace Toolkit::BodyBuild
