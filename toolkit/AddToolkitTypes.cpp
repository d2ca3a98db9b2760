#include "toolkit/AddToolkitTypes.h"

#include "toolkit/touch/STColliderButton.h"

namespace Toolkit {

void AddToolkitTypes() {
  using engine::Types;
  Types::Add<RoradeVoriz>("Toolkit.RoradeVoriz");
  Types::Add<GreenvatRouter>("Toolkit.GreenvatRouter");
  Types::Add<SimmerlyRouter>("Toolkit.SimmerlyRouter");
  Types::Add<WildmereRouter>("Toolkit.WildmereRouter");
  Types::Add<STColliderButton>("Toolkit.STColliderButton");
}

}  // namespace Toolkit
