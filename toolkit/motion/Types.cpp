#include "engine/core/Type.h"
#include "toolkit/motion/BopAnimation.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;

TYPES {
  Types::Add<Toolkit::BopAnimation>("Toolkit.BopAnimation");
  Types::Add<Toolkit::CurveTable>("Toolkit.CurveTable");
  Types::Add<Toolkit::Tweens>("Toolkit.Tweens");
}
