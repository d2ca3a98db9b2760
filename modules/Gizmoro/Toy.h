#pragma once
// The way into the blocks and out of them: the scene of the app leads on to the worlds (MenuScene), these lead
// into one (MainScene) and home.
#include "toolkit/visit/ToyInfo.h"

namespace Gizmoro {

class ContentInfo final : public Toolkit::ToyInfo {};

}  // namespace Gizmoro
