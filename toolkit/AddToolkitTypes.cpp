#include "toolkit/AddToolkitTypes.h"

#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/VezaraVeved.h"
#include "toolkit/splines/PopulateOverPath.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"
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

  Types::Add<RudizazevaSpline>("Toolkit.RudizazevaSpline");
  Types::Add<SplineExtensionValueCurve>("Toolkit.SplineExtensionValueCurve");
  Types::Add<SplineExtensionTriggerArea>("Toolkit.SplineExtensionTriggerArea");
  Types::Add<SplineExtensionEventArea>("Toolkit.SplineExtensionEventArea");
  Types::Add<SplineExtensionDirectionVector>("Toolkit.SplineExtensionDirectionVector");
  Types::Add<PopulateOverPath>("Toolkit.PopulateOverPath");
}

}  // namespace Toolkit
