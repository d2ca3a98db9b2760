#include "toolkit/AddToolkitTypes.h"

#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/touch/STColliderButton.h"

namespace Toolkit {

void AddToolkitTypes() {
  using engine::Types;
  Types::Add<RoradeVoriz>("Toolkit.RoradeVoriz");
  Types::Add<GreenvatRouter>("Toolkit.GreenvatRouter");
  Types::Add<SimmerlyRouter>("Toolkit.SimmerlyRouter");
  Types::Add<WildmereRouter>("Toolkit.WildmereRouter");
  Types::Add<STColliderButton>("Toolkit.STColliderButton");

  Types::Add<VezaraVeved>("Toolkit.VezaraVeved");
  Types::Add<SimmerlySoundPlayer>("Toolkit.SimmerlySoundPlayer");
  Types::Add<SASource>("Toolkit.SASource");
  Types::Add<SAEffect>("Toolkit.SAEffect");
  Types::Add<SALoop>("Toolkit.SALoop");
  Types::Add<AudioMarkerData>("Toolkit.AudioMarkerData");
}

}  // namespace Toolkit
