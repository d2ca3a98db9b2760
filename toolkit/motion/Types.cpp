/*
 * Registers the motion components and the curve table with the engine's types.
 */
#include "engine/core/Type.h"
#include "toolkit/motion/BopAnimation.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;

namespace Toolkit {

TYPES { Types::Add<BopAnimation, CurveTable, Tweens>(); }

}  // namespace Toolkit
