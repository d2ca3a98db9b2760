#include "engine/core/Type.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/touch/STColliderButton.h"
#include "toolkit/touch/Touchable.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<RoradeVoriz>("Toolkit.RoradeVoriz");
  Types::Add<GreenvatRouter>("Toolkit.GreenvatRouter");
  Types::Add<SimmerlyRouter>("Toolkit.SimmerlyRouter");
  Types::Add<WildmereRouter>("Toolkit.WildmereRouter");
  Types::Add<Touchable>("Toolkit.Touchable");
  Types::Add<STColliderButton>("Toolkit.STColliderButton");
}

}  // namespace Toolkit
